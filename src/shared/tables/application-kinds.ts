// The kinds of application with lists of their own: the page of one, and where its approver's list hears of a decision.
import type { PagePath } from '.'
import type { DecisionChannel } from './approvals'

export const applicationKinds = {
  loan: { detail: 'components/main/loan-detail', decided: 'loanapproval' },
  claim: { detail: 'components/expense/expense-detail', decided: 'expapproval' },
  trip: { detail: 'components/travel/travel-detail', decided: 'travelapproval' },
} as const satisfies Record<string, { detail: PagePath; decided: DecisionChannel }>
