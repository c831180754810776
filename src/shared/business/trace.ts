// The approval history of an application as texts, steps and pictures.
import { assign } from '#domain/assign'
import { StepExecutor, StepResult, StepState } from '#domain/codes/approvals'
import type { ApprovalHistoryRecord } from '#domain/records/shared'
import { tones, upcomingTones, type UpcomingTone } from '../tones'

const executors: Record<string, string> = {
  [StepExecutor.costs]: '费用归属部门',
  [StepExecutor.superior]: '上级岗位',
  [StepExecutor.person]: '指定人员',
  [StepExecutor.department]: '指定部门',
} satisfies Record<StepExecutor, string>

const results: Record<string, { text: string; color: string } | undefined> = {
  [StepResult.rejected]: { text: '已审批驳回', color: tones.danger },
  [StepResult.passed]: { text: '已审批通过', color: tones.done },
  [StepResult.submitted]: { text: '提交申请', color: tones.done },
} satisfies Record<Exclude<StepResult, typeof StepResult.none>, object>

const pictures = (kind: 'normal' | 'focus', bgcolor?: string) =>
  ['apply', 'approval', 'approval', 'finance'].map((name, index) => ({
    circle: `assets:${name}_${kind}.png`,
    line: index === 3 ? '' : kind === 'focus' ? 'assets:line.png' : 'assets:line_grey.png',
    bgcolor,
  }))

/**
 * Returns the approver of an approval step with their decision: 经理（张三）已审批通过. Before the decision, the text
 * is 经理（张三） 待审批. For a step that ended without a decision, the text is only 经理（张三）.
 */
function formatHistory(
  state: StepState | undefined,
  position: string | undefined,
  approver: string | undefined,
  _stepName: string | undefined,
  result: StepResult | undefined,
): string {
  const who = position && approver ? `${position}（${approver}）` : position || approver || ''
  if (state === StepState.waiting) return `${who} 待审批`
  const decided = state === StepState.finished && result
  return decided ? who + (results[result]?.text ?? '提交申请') : who
}

/** Returns the name of a kind of approver: 上级岗位 for `StepExecutor.superior`. "" for an unknown code. */
const getNodeExecutorId = (code: string) => executors[code] ?? ''

/**
 * Changes the steps of a timeline, so that the line beside them starts at the first dot and ends at the last dot. Steps
 * from `historySteps` don't need this call.
 */
function computeItems(steps: FlowStepRecord[]): void {
  const [first, last] = [steps[0], steps.at(-1)]
  if (first) first.top = 20
  if (last) assign(last, { pb: 0, width: 0, bottom: 20 })
}

const step = (title: string, bgcolor: string, more?: Partial<FlowStepRecord>): FlowStepRecord => ({
  title,
  desc: '',
  bgcolor,
  top: 0,
  bottom: 0,
  pb: 42,
  width: 1,
  ...more,
})

/**
 * Returns the steps of an approval history for a timeline. Steps without a decision have the colour `grey`.
 *
 * For a resubmitted application, pass the history of the rejected application as `earlier`. The timeline then continues
 * with the title 重新填报 and the steps of the rejected application.
 */
function historySteps(
  nodes: ApprovalHistoryRecord[],
  grey: (typeof upcomingTones)[UpcomingTone],
  earlier: ApprovalHistoryRecord[] = [],
): FlowStepRecord[] {
  const toStep = (node: ApprovalHistoryRecord, undecided: string) => {
    const { deleteReason, assigneeAdminLvlName, assigneeName, name, approveRet } = node
    const line = formatHistory(deleteReason, assigneeAdminLvlName, assigneeName, name, approveRet)
    return step(`【${name ?? ''}】${node.approveDesc ?? ''}`, results[approveRet ?? '']?.color ?? undecided, {
      desc: `${line} ${node.endTime || node.startTime || ''}`,
      nodeExecutorId: node.nodeExecutorId && getNodeExecutorId(node.nodeExecutorId),
    })
  }
  const steps = nodes.map((node) => toStep(node, grey))
  if (earlier.length)
    steps.push(step('重新填报', tones.done), ...earlier.map((node) => toStep(node, upcomingTones.light)))
  computeItems(steps)
  return steps
}

export const trace = {
  formatHistory,
  getNodeExecutorId,
  computeItems,
  historySteps,

  // No page calls the functions below.
  /** Returns the four usual steps of an approval, from 员工申请 to 财务支付. */
  getOriginalTrace: () => ['员工申请', '领导审批', '财务审批', '财务支付'].map((taskName) => ({ taskName })),
  /** Returns the picture for each step of `getOriginalTrace`, before the approval has reached this step. */
  getOriginalImages: () => pictures('normal'),
  /** Returns the picture for each step of `getOriginalTrace`, once the approval has reached this step. */
  getFocusImages: () => pictures('focus', tones.active),
  /** Returns the picture for each step of `getOriginalTrace`, if the application was rejected at this step. */
  getRefusedImages: () => pictures('focus', tones.danger),
}

/** A step in a timeline: a title with a dot, and details below. A vertical line connects all dots. */
export interface FlowStepRecord {
  title: string
  desc?: string
  date?: string
  bgcolor: string
  nodeExecutorId?: string
  /** space above the vertical line: 20 for the first step, where the line starts at the dot, otherwise 0 */
  top: number
  /** space below the vertical line: 20 for the last step, where the line ends at the dot, otherwise 0 */
  bottom: number
  /** padding below the details */
  pb: number
  /** 1 shows the vertical line beside the details, 0 hides the line */
  width: number
}
