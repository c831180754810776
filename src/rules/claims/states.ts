// What each state of a claim is. The company's code table names them; the name and colour that its approver reads stand
// in the shared `getReimStatus`.
import { ApplicationTab } from '../../shared/codes/approvals'
import { ClaimState } from '../../shared/codes/claims'
import { looks, type Look } from '../applications'

interface State {
  /** the tab of its applicant's list */
  tab: ApplicationTab
  /** in that list, and at the head of its own page */
  look: Look
  /** Nobody else can claim its records and receipts meanwhile, nor what it takes from loans. */
  holds: boolean
}

const { underWay, done, sentBack } = ApplicationTab

export const claimStates: Record<ClaimState, State> = {
  [ClaimState.draft]: { tab: underWay, look: looks.approval, holds: true },
  [ClaimState.open]: { tab: underWay, look: looks.approval, holds: true },
  [ClaimState.passedOn]: { tab: underWay, look: looks.approval, holds: true },
  [ClaimState.toPay]: { tab: underWay, look: looks.payment, holds: true },
  [ClaimState.sentBack]: { tab: sentBack, look: looks.refusal, holds: false },
  [ClaimState.refused]: { tab: sentBack, look: looks.refusal, holds: false },
  [ClaimState.paying]: { tab: underWay, look: looks.approval, holds: true },
  [ClaimState.settled]: { tab: done, look: looks.settled, holds: true },
  [ClaimState.voided]: { tab: sentBack, look: looks.refusal, holds: false },
}
