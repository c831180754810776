// The kinds of application that have their own lists. `detail` is the page that shows one application. On the channel
// `decided`, this page reports an approver's decision to the approver's list of tasks.
import type { PagePath } from '.'
import type { DecisionChannel } from './approvals'

export const applicationKinds = {
  loan: { detail: 'components/main/loan-detail', decided: 'loanapproval' },
  claim: { detail: 'components/expense/expense-detail', decided: 'expapproval' },
  trip: { detail: 'components/travel/travel-detail', decided: 'travelapproval' },
} as const satisfies Record<string, { detail: PagePath; decided: DecisionChannel }>
