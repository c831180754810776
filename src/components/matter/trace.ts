// The way of a matter through its approval, the newest step first and its submission last.
import type { ApprovalHistoryRecord, Business } from '@/shared'
import { StepState } from '@/shared/codes/approvals'

export function traceOf(nodes: ApprovalHistoryRecord[], formatHistory: Business['formatHistory']) {
  const isLast = (place: number) => place === nodes.length - 1
  return {
    images: nodes.map(({ deleteReason }, place) => ({
      circle: deleteReason === StepState.waiting ? 'assets:empty.png' : 'assets:full.png',
      line: isLast(place) ? '' : 'assets:vertical.png',
    })),
    datas: nodes.map((node, place) => {
      if (isLast(place)) return { content: `提交${node.name ?? ''}` }
      const { deleteReason, assigneeAdminLvlName, assigneeName, name, approveRet, approveDesc } = node
      // What ended without a decision is known by its name alone, as when its applicant took it back.
      const isTold = approveRet || deleteReason === StepState.waiting
      return {
        content:
          formatHistory(deleteReason, assigneeAdminLvlName, assigneeName, name, approveRet) +
          (isTold ? '' : (name ?? '')),
        desc: approveDesc && `【审批意见】${approveDesc}`,
      }
    }),
  }
}
