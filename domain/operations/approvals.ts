// API operations for an approver's tasks and decisions, for the history of an approval, and for the user's messages.
import type { Attitude, StepResult } from '../codes/approvals'
import type { MessageKind } from '../codes/messages'
import type { ApprovalTask } from '../records/approval'
import type { Allowance } from '../records/claim'
import type { Message } from '../records/message'
import type { Paged } from '../records/response'
import type { ApprovalHistoryRecord } from '../records/shared'
import { operation } from './operation'

interface TaskQuery {
  page: number
  limit: number
  applyName?: string
  startDate?: string
  endDate?: string
  /** "desc" for the newest tasks first, "asc" for the oldest */
  orderBy?: string
  deptId?: string
  orgId?: string
}

export const approvals = {
  approvalQuery: operation<TaskQuery, Paged<ApprovalTask>>('/kvt-workflow/workflow/process/assignments'),
  approvalDone: operation<TaskQuery & { needFlag?: 1 }, Paged<ApprovalTask>>(
    '/kvt-workflow/workflow/process/assignments_done',
  ),
  workflowApproval: operation<{
    applyNo: string
    taskId: string
    /** The approver's decision. Pages send the code as a number (1); the server also accepts it as a text ("1"). */
    attitude: Attitude | `${Attitude}`
    attitudeDesc: string
    /** flights only: whether the approver decides on an order or on the change of a ticket */
    applyType?: 'order' | 'change'
    /** flights only: a fixed code that the server expects, from `settings.safeCode` */
    safeCode?: string
    /**
     * hotels and claims only: the amount that the approver has seen. If it has changed since, the server refuses the
     * decision.
     */
    checkAmount?: number
    /** hotels only: number of the order */
    affiliateConfirmationId?: string
    /** trips and loans only: always 0. The sample server ignores it. */
    isLastApprove?: 0
    /** claims only: the travel allowances, with the approver's corrections */
    temUserTravelRecords?: Allowance[]
  }>('/kvt-workflow/workflow/approve'),
  approvalHistory: operation<{ applyNo: string }, ApprovalHistoryRecord[]>(
    '/kvt-workflow/workflow/process/history',
  ),
  managerAssignCount: operation<
    undefined,
    {
      /** how many tasks wait for the user's decision */
      totalCount: number
      /** the time left to approve the most urgent flight or hotel order, in milliseconds; 0 without such an order */
      timeCount: number
    }
  >('/kvt-workflow/workflow/process/assignments_count'),
  msgUserQuery: operation<{ page: number; limit: number; bizTypes: MessageKind[] }, Paged<Message>>(
    '/kvt-msg/msg/user/query',
  ),
  msgRead: operation<{ msgId: string }>('/kvt-msg/msg/user/mark/read', { argument: 'query' }),
  msgUnRead: operation<
    undefined,
    {
      unReadCount: number
      types: Record<Exclude<MessageKind, typeof MessageKind.notice>, number>
    }
  >('/kvt-msg/msg/user/query/unreadcount', { argument: 'suffix' }),

  // The API also has the operations below. No page calls them.
  approvalTrack: operation<{ applyNo: string }, { taskName: string; state: StepResult }[]>(
    '/kvt-workflow/workflow/process/trace',
  ),
  /**
   * returns how many approval tasks and consumption records are new since `sinceDateTime`, a time in fourteen digits:
   * 20240102150405
   */
  queryUnreadCount: operation<{ sinceDateTime: string }, { unReadCount: number }>(
    '/kvt-workflow/workflow/process/queryunreadcount',
  ),
}
