// What each state of a claim is. Its applicant reads the name that the company's code table gives it, its approver
// this one.
import { ApplicationTab } from '../codes/approvals'
import { ClaimState } from '../codes/claims'
import { tones } from '../tones'
import { looks, type Look } from './applications'
import type { Status } from './status'

interface State extends Status {
  /** the tab of its applicant's list */
  tab: ApplicationTab
  /** in that list, and at the head of its own page */
  look: Look
  /** Nobody else can claim its records and receipts meanwhile, nor what it takes from loans. */
  holds: boolean
}

const { underWay, done, sentBack } = ApplicationTab
const { active: blue, danger: red, done: green } = tones

export const claimStates: Record<ClaimState, State> = {
  [ClaimState.draft]: { name: '暂存', color: blue, tab: underWay, look: looks.approval, holds: true },
  [ClaimState.open]: { name: '审核中', color: blue, tab: underWay, look: looks.approval, holds: true },
  [ClaimState.passedOn]: { name: '审核中', color: blue, tab: underWay, look: looks.approval, holds: true },
  [ClaimState.toPay]: { name: '待支付', color: blue, tab: underWay, look: looks.payment, holds: true },
  [ClaimState.sentBack]: { name: '已拒绝', color: red, tab: sentBack, look: looks.refusal, holds: false },
  [ClaimState.refused]: { name: '已拒绝', color: red, tab: sentBack, look: looks.refusal, holds: false },
  [ClaimState.paying]: { name: '支付中', color: blue, tab: underWay, look: looks.approval, holds: true },
  [ClaimState.settled]: { name: '已结清', color: green, tab: done, look: looks.settled, holds: true },
  [ClaimState.voided]: { name: '已作废', color: red, tab: sentBack, look: looks.refusal, holds: false },
}
