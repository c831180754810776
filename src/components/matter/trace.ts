import type { ApprovalHistoryRecord, Business } from '@/shared'
import { StepState } from '@/shared/codes/approvals'

/**
 * Returns a matter's approval steps as props of `vertical-progress`, in the order of `nodes`: the newest step first,
 * and last the submission. `formatHistory` is the function of `business`.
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
      // A step that ended without a result is described by its name, for example if the applicant has withdrawn the
      // matter.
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
