// The kinds of applications: loans, claims and trip applications. `detail` is the page of one application. When an
// approver has decided there, this page sends a message on the channel `decided` to the approver's list of tasks.
import type { PagePath } from '.'
import type { DecisionChannel } from './approvals'

export const applicationKinds = {
  loan: { detail: 'components/main/loan-detail', decided: 'loanapproval' },
  claim: { detail: 'components/expense/expense-detail', decided: 'expapproval' },
  trip: { detail: 'components/travel/travel-detail', decided: 'travelapproval' },
} as const satisfies Record<string, { detail: PagePath; decided: DecisionChannel }>
