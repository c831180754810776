// The approval history of an application as texts, steps and pictures.
import type { ApprovalHistoryRecord, FlowStepRecord } from '../records/shared'

const executors: Record<string, string> = {
  COST: '费用归属部门',
  APRL: '上级岗位',
  DESU: '指定人员',
  DESD: '指定部门',
}

const decisions: Record<string, string> = { '0': '已审批驳回', '1': '已审批通过' }

const pictures = (kind: 'normal' | 'focus', bgcolor?: string) =>
  ['apply', 'approval', 'approval', 'finance'].map((name, place) => ({
    circle: `assets:${name}_${kind}.png`,
    line: place === 3 ? '' : kind === 'focus' ? 'assets:line.png' : 'assets:line_grey.png',
    ...(bgcolor && { bgcolor }),
  }))

function formatHistory(
  deleteReason: unknown,
  level: string | undefined,
  assignee: string | undefined,
  _name: string | undefined,
  approveRet: unknown,
): string {
  const who = level && assignee ? `${level}（${assignee}）` : level || assignee || ''
  if (String(deleteReason) === '0') return `${who} 待审批`
  const decided = String(deleteReason) === '1' && (approveRet || approveRet === 0)
  return decided ? who + (decisions[String(approveRet)] ?? '提交申请') : who
}

const getNodeExecutorId = (code: string) => executors[code] ?? ''

/** Lets the line begin at the first step's point and end at the last one's. */
function computeItems(steps: FlowStepRecord[]): void {
  const [first, last] = [steps[0], steps.at(-1)]
  if (first) first.top = 20
  if (last) Object.assign(last, { pb: 0, width: 0, bottom: 20 })
}

const colors: Record<string, string> = { '0': '#fa4e4e', '1': '#3dc26c', '2': '#3dc26c' }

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
  grey: '#dcdcdc' | '#e0e0e0',
  earlier: ApprovalHistoryRecord[] = [],
): FlowStepRecord[] {
  const toStep = (node: ApprovalHistoryRecord, undecided: string) => {
    const { deleteReason, assigneeAdminLvlName, assigneeName, name, approveRet } = node
    const line = formatHistory(deleteReason, assigneeAdminLvlName, assigneeName, name, approveRet)
    return step(`【${name}】${node.approveDesc ?? ''}`, colors[String(approveRet)] ?? undecided, {
      desc: `${line} ${node.endTime || node.startTime || ''}`,
      ...(node.nodeExecutorId && { nodeExecutorId: getNodeExecutorId(node.nodeExecutorId) }),
    })
  }
  const steps = nodes.map((node) => toStep(node, grey))
  if (earlier.length)
    steps.push(step('重新填报', '#3dc26c'), ...earlier.map((node) => toStep(node, '#e0e0e0')))
  computeItems(steps)
  return steps
}

export const trace = {
  formatHistory,
  getNodeExecutorId,
  computeItems,
  historySteps,
  getOriginalTrace: () => ['员工申请', '领导审批', '财务审批', '财务支付'].map((taskName) => ({ taskName })),
  getOriginalImages: () => pictures('normal'),
  getFocusImages: () => pictures('focus', '#13b2ff'),
  getRefusedImages: () => pictures('focus', '#fa4e4e'),
}
