// The kinds of application that have their own lists. `detail` is the page of one application. `decided` is the channel
// on which that page reports an approver's decision to their list.
import type { PagePath } from '.'
import type { DecisionChannel } from './approvals'

export const applicationKinds = {
  loan: { detail: 'components/main/loan-detail', decided: 'loanapproval' },
  claim: { detail: 'components/expense/expense-detail', decided: 'expapproval' },
  trip: { detail: 'components/travel/travel-detail', decided: 'travelapproval' },
} as const satisfies Record<string, { detail: PagePath; decided: DecisionChannel }>
