import { StepState } from '#domain/codes/approvals'
import type { ApprovalHistoryRecord } from '#domain/records/shared'
import type { Business } from '@/shared'

/**
 * Returns the props of the widget `vertical-progress` for the approval steps of a matter. `nodes` are the steps, newest
 * first: the last one is the submission.
 */
export function traceOf(nodes: ApprovalHistoryRecord[], formatHistory: Business['formatHistory']) {
  const isLast = (index: number) => index === nodes.length - 1
  return {
    images: nodes.map(({ deleteReason }, index) => ({
      circle: deleteReason === StepState.waiting ? 'assets:empty.png' : 'assets:full.png',
      line: isLast(index) ? '' : 'assets:vertical.png',
    })),
    datas: nodes.map((node, index) => {
      if (isLast(index)) return { content: `提交${node.name ?? ''}` }
      const { deleteReason, assigneeAdminLvlName, assigneeName, name, approveRet, approveDesc } = node
      // If a step ended without a decision, `formatHistory` returns only the approver. Append the step's name.
      const hasResult = approveRet || deleteReason === StepState.waiting
      return {
        content:
          formatHistory(deleteReason, assigneeAdminLvlName, assigneeName, name, approveRet) +
          (hasResult ? '' : (name ?? '')),
        desc: approveDesc && `【审批意见】${approveDesc}`,
      }
    }),
  }
}
