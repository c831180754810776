// The states of a claim. Approvers see the names below, applicants see the names in the company's code table.
import { ApplicationTab } from '../codes/approvals'
import { ClaimState } from '../codes/claims'
import { looks, type Look } from './looks'
import type { Status } from './status'

interface State extends Status {
  /** the tab of the applicant's list that shows claims in this state */
  tab: ApplicationTab
  /** the state's icon and colour in the applicant's list, and at the top of the claim's page */
  look: Look
  /** true if no other claim can use the records, invoices and loan amounts of this claim */
  isActive: boolean
}

const { approval, payment, rejected, settled } = looks
const { underWay, done, sentBack } = ApplicationTab

/** Read states with `?.`: a newer server may send unknown ones. */
export const claimStates: Record<ClaimState, State> = {
  [ClaimState.draft]: { name: '暂存', tone: 'active', tab: underWay, look: approval, isActive: true },
  [ClaimState.open]: { name: '审核中', tone: 'active', tab: underWay, look: approval, isActive: true },
  [ClaimState.passedOn]: { name: '审核中', tone: 'active', tab: underWay, look: approval, isActive: true },
  [ClaimState.toPay]: { name: '待支付', tone: 'active', tab: underWay, look: payment, isActive: true },
  [ClaimState.sentBack]: { name: '已拒绝', tone: 'danger', tab: sentBack, look: rejected, isActive: false },
  [ClaimState.rejected]: { name: '已拒绝', tone: 'danger', tab: sentBack, look: rejected, isActive: false },
  [ClaimState.paying]: { name: '支付中', tone: 'active', tab: underWay, look: approval, isActive: true },
  [ClaimState.settled]: { name: '已结清', tone: 'done', tab: done, look: settled, isActive: true },
  [ClaimState.voided]: { name: '已作废', tone: 'danger', tab: sentBack, look: rejected, isActive: false },
}
