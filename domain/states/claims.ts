// The states of a claim. Approvers see the names below, applicants see the names in the company's code table.
import { tones } from '../../src/shared/tones'
import { ApplicationTab } from '../codes/approvals'
import { ClaimState } from '../codes/claims'
import { looks, type Look } from './applications'
import type { Status } from './status'

interface State extends Status {
  /** the tab of the applicant's list that shows claims in this state */
  tab: ApplicationTab
  /** the state's icon and colour in the applicant's list, and at the top of the claim's page */
  look: Look
  /** true if no other claim can use the records, invoices and loan amounts of this claim */
  isActive: boolean
}

const { underWay, done, sentBack } = ApplicationTab
const { active: blue, danger: red, done: green } = tones

/** Read states with `?.`: a newer server may send unknown ones. */
export const claimStates: Record<ClaimState, State> = {
  [ClaimState.draft]: { name: '暂存', color: blue, tab: underWay, look: looks.approval, isActive: true },
  [ClaimState.open]: { name: '审核中', color: blue, tab: underWay, look: looks.approval, isActive: true },
  [ClaimState.passedOn]: { name: '审核中', color: blue, tab: underWay, look: looks.approval, isActive: true },
  [ClaimState.toPay]: { name: '待支付', color: blue, tab: underWay, look: looks.payment, isActive: true },
  [ClaimState.sentBack]: { name: '已拒绝', color: red, tab: sentBack, look: looks.rejected, isActive: false },
  [ClaimState.rejected]: { name: '已拒绝', color: red, tab: sentBack, look: looks.rejected, isActive: false },
  [ClaimState.paying]: { name: '支付中', color: blue, tab: underWay, look: looks.approval, isActive: true },
  [ClaimState.settled]: { name: '已结清', color: green, tab: done, look: looks.settled, isActive: true },
  [ClaimState.voided]: { name: '已作废', color: red, tab: sentBack, look: looks.rejected, isActive: false },
}
