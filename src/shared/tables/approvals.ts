// Storage keys, channels and page parameters for approvals and messages.
import type { Flag } from '../codes/flags'
import type { ApprovalFilter } from '../records/approval'
import type { SystemMessage } from '../records/message'
import type { FirstTab, ParamValue } from './page-params'

/** Reports a decision from an application's own page to the list that opened the page. */
interface DecisionMessage {
  /** index of the application's row in the list */
  index: string
  /** There was no decision, but the application may have changed: the list reloads. */
  isRefused?: boolean
}

/** Stored records, by their storage key. */
export interface ApprovalStorage {
  /** the message that `msg-detail` shows; `bizType` is the name of its kind */
  message: Omit<SystemMessage, 'bizType'> & { bizType: string }
}

/** The channels on which decisions are reported, one for each kind of application. */
export type DecisionChannel =
  | 'loanapproval'
  | 'expapproval'
  | 'travelapproval'
  | 'quotaapproval'
  | 'flyapproval'
  | 'changeapproval'
  | 'hotelapproval'

/** Messages, by their channel. */
export interface ApprovalChannels extends Record<DecisionChannel, DecisionMessage> {
  /** `result` is true if the lists show the newest first */
  approvalSortNotice: { result: boolean }
  approvalFilterNotice: ApprovalFilter
  /** clears the filter of the lists */
  refreshApprovaListNotice: ''
}

/** The parameters of each page. */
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
