// Storage keys, channels and page parameters for approvals and messages.
import type { Flag } from '#domain/codes/flags'
import type { SystemMessage } from '#domain/records/message'
import type { FirstTab, ParamValue } from './page-params'

/** The message with which the page of an application updates the approver's list of tasks. */
interface DecisionMessage {
  /** The index of the application's row in the list. After a decision, the list removes this row. */
  index: string
  /** true if the task may have changed: the list then reloads instead of removing the row */
  mustReload?: boolean
}

export interface ApprovalStorage {
  /** the message that the page `msg-detail` shows; `bizType` is the page's title, such as 系统消息 */
  message: Omit<SystemMessage, 'bizType'> & { bizType: string }
}

/** The channels on which the pages of applications report an approver's decision, one for each kind of application. */
export type DecisionChannel =
  | 'loanapproval'
  | 'expapproval'
  | 'travelapproval'
  | 'quotaapproval'
  | 'flyapproval'
  | 'changeapproval'
  | 'hotelapproval'

export interface ApprovalChannels extends Record<DecisionChannel, DecisionMessage> {
  /** The user has changed the sorting of the approver's lists. `result` is true if the newest tasks come first. */
  approvalSortNotice: { result: boolean }
  approvalFilterNotice: ApprovalFilter
  /** The user has tapped a tab on the page `approval-main`. The approver's lists then clear their filter. */
  refreshApprovaListNotice: ''
}

export interface ApprovalPages {
  'components/approval/approval-all': Record<never, never>
  'components/approval/approval-detail': { status?: Flag }
  'components/approval/approval-done': { status?: ParamValue }
  'components/approval/approval-list': { status?: ParamValue }
  'components/approval/approval-main': { selected?: FirstTab<'approvals'> }
  'components/approval/test1': Record<never, never>
  'components/approval/test2': Record<never, never>
  'components/message/msg-approval': { from?: ParamValue }
  'components/message/msg-detail': { no: ParamValue }
  'components/message/msg-list': Record<never, never>
  'components/message/my-msg': Record<never, never>
}

/**
 * The filter of an approver's tasks. `start` and `end` apply to the day on which an application was submitted. In the
 * list of decided tasks, they apply to the day of the decision.
 */
export interface ApprovalFilter {
  /** leaves out tasks before this day; "" stands for no limit */
  start: string
  /** leaves out tasks after this day; "" stands for no limit */
  end: string
  /** whether the user has tapped 清空 since the filter was opened. No page reads this field. */
  clear: boolean
  /** the applicant's name or a part of it, "" for all applicants */
  query: string
  /** the applicants' department, "" for all departments */
  deptId: string
  /** the applicants' company, "" for all companies */
  orgId: string
}
