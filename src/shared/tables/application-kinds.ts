// The kinds of applications: loans, claims and trip applications. `detail` is the page that shows one. `decided` is the
// channel on which this page tells the approver's list of tasks about a decision.
import type { PagePath } from '.'
import type { DecisionChannel } from './approvals'

export const applicationKinds = {
  loan: { detail: 'components/main/loan-detail', decided: 'loanapproval' },
  claim: { detail: 'components/expense/expense-detail', decided: 'expapproval' },
  trip: { detail: 'components/travel/travel-detail', decided: 'travelapproval' },
} as const satisfies Record<string, { detail: PagePath; decided: DecisionChannel }>
