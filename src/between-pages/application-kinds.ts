import type { PagePath } from '.'
import type { DecisionChannel } from './approvals'

/** For each kind of application: its page, and the channel on which this page reports an approver's decision. */
export const applicationKinds = {
  loan: { detail: 'components/main/loan-detail', decided: 'loanapproval' },
  claim: { detail: 'components/expense/expense-detail', decided: 'expapproval' },
  trip: { detail: 'components/travel/travel-detail', decided: 'travelapproval' },
} as const satisfies Record<string, { detail: PagePath; decided: DecisionChannel }>
