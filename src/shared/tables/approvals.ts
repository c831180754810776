// What crosses between pages for approvals and messages.
import type { Flag } from '../codes/flags'
import type { ApprovalFilter } from '../records/approval'
import type { SystemMessage } from '../records/message'
import type { FirstTab, ParamValue } from './page-params'

/** The row of an application that was decided on its own page, by its place in the list. */
interface Decided {
  index: string
  /** nothing was decided: the server knows the task otherwise than the list does */
  isRefused?: boolean
}

/** Records under their storage key. */
export interface ApprovalStorage {
  /** the message that is read, its kind by name */
  message: Omit<SystemMessage, 'bizType'> & { bizType: string }
}

/** Where the list hears of a decision, by the kind of application. */
export type DecisionChannel =
  | 'loanapproval'
  | 'expapproval'
  | 'travelapproval'
  | 'quotaapproval'
  | 'flyapproval'
  | 'changeapproval'
  | 'hotelapproval'

/** Messages by their channel. */
export interface ApprovalChannels extends Record<DecisionChannel, Decided> {
  /** true for the newest first */
  approvalSortNotice: { result: boolean }
  approvalFilterNotice: ApprovalFilter
  /** the lists forget their filter */
  refreshApprovaListNotice: ''
}

/** What each page is opened with. */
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
