// The company's settings that the client requests with `configQuery`.
import type { CodeOf } from './code'

export const CompanySetting = {
  /** the number of days in which a loan has to be repaid */
  loanTerm: 'ORG_LOAN_LIMIT_TERM',
  /** whether the company has natures of claims (报销性质). No page uses the value. */
  natures: 'ORG_TRAVEL_NATURE_OPEN',
} as const
export type CompanySetting = CodeOf<typeof CompanySetting>
