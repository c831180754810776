import type { ApprovalHistoryRecord, Business } from '@/shared'
import { StepState } from '@/shared/codes/approvals'

/** Returns a matter's approval steps as props of `vertical-progress`: the newest first, the submission last. */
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
      // A step that ended without a result, as when the applicant withdrew the matter, is described by its name.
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
