// What a company has set for itself.
import type { CodeOf } from './code'

export const CompanySetting = {
  /** in how many days a loan has to be repaid */
  loanTerm: 'ORG_LOAN_LIMIT_TERM',
  /** whether the company gives natures to its claims */
  natures: 'ORG_TRAVEL_NATURE_OPEN',
} as const
export type CompanySetting = CodeOf<typeof CompanySetting>
