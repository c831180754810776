import type { ApprovalHistoryRecord, Business } from '@/shared'
import { StepState } from '@/shared/codes/approvals'

/**
 * Returns the props with which `vertical-progress` shows the approval steps of a matter. `nodes` are the steps, newest
 * first, and the last one is the submission. Pass the function `formatHistory` of `business`.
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
      // For a step that has ended without a result, `formatHistory` returns only the approver: add the step's name. A
      // step ends like this if the applicant withdraws the matter, for example.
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
