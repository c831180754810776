// The approval history of an application as texts, steps and pictures.
import { assign } from '../assign'
import { StepExecutor, StepResult, StepState } from '../codes/approvals'
import type { ApprovalHistoryRecord, FlowStepRecord } from '../records/shared'
import { tones, upcomingTones, type UpcomingTone } from '../tones'

const executors: Record<string, string> = {
  [StepExecutor.costs]: '费用归属部门',
  [StepExecutor.superior]: '上级岗位',
  [StepExecutor.person]: '指定人员',
  [StepExecutor.department]: '指定部门',
} satisfies Record<StepExecutor, string>

/** How the end of a step is told, and the colour of its point. */
const results: Record<string, { said: string; color: string } | undefined> = {
  [StepResult.rejected]: { said: '已审批驳回', color: tones.danger },
  [StepResult.passed]: { said: '已审批通过', color: tones.done },
  [StepResult.submitted]: { said: '提交申请', color: tones.done },
} satisfies Record<Exclude<StepResult, typeof StepResult.none>, object>

const pictures = (kind: 'normal' | 'focus', bgcolor?: string) =>
  ['apply', 'approval', 'approval', 'finance'].map((name, place) => ({
    circle: `assets:${name}_${kind}.png`,
    line: place === 3 ? '' : kind === 'focus' ? 'assets:line.png' : 'assets:line_grey.png',
    bgcolor,
  }))

function formatHistory(
  deleteReason: StepState | undefined,
  level: string | undefined,
  assignee: string | undefined,
  _name: string | undefined,
  approveRet: StepResult | undefined,
): string {
  const who = level && assignee ? `${level}（${assignee}）` : level || assignee || ''
  if (deleteReason === StepState.waiting) return `${who} 待审批`
  const decided = deleteReason === StepState.finished && approveRet
  return decided ? who + (results[approveRet]?.said ?? '提交申请') : who
}

const getNodeExecutorId = (code: string) => executors[code] ?? ''

/** Lets the line begin at the first step's point and end at the last one's. */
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
 * The steps of a whole history. `grey` is the page's colour of undecided steps; behind a re-submission
 * the earlier application's history goes on.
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

  // No page calls these.
  getOriginalTrace: () => ['员工申请', '领导审批', '财务审批', '财务支付'].map((taskName) => ({ taskName })),
  getOriginalImages: () => pictures('normal'),
  getFocusImages: () => pictures('focus', tones.active),
  getRefusedImages: () => pictures('focus', tones.danger),
}
