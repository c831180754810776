// What crosses between pages for company loans and their repayments.
import type { ApplicationTab } from '../codes/approvals'
import type { RepayTab } from '../codes/loans'
import type { Loan } from '../records/loan'
import type { OrderCountRecord } from '../records/shared'
import type { ApplicationParams, FirstTab, FormParams, ParamValue } from './page-params'

/** Records under their storage key. */
export interface LoanStorage {
  /** the loan that is applied for anew */
  loan: Loan
}

/** Messages by their channel. */
export interface LoanChannels {
  /** a loan was applied for anew or withdrawn: lists load again, and the page of `no` closes */
  deleteloan: { result: 'deleteloan'; no?: string }
  loancount: OrderCountRecord
}

/** What each page is opened with. */
export interface LoanPages {
  'components/main/loan': Record<never, never>
  'components/main/loan-apply': FormParams
  'components/main/loan-detail': ApplicationParams & { loan?: ParamValue }
  'components/main/loan-main': { count?: ParamValue }
  'components/main/loan-repay': { status: RepayTab }
  'components/main/loan-search': { status: ApplicationTab }
  'components/main/repay-detail': Record<never, never>
  'components/main/repay-done': Record<never, never>
  'components/main/repay-list': Record<never, never>
  'components/main/repay-main': Record<never, never>
  'components/main/repay-undone': { no: ParamValue }
  /** `lc`, `rc` and `tc`: how many loans, claims and trips are under way */
  'components/main/search': {
    selected?: FirstTab<'applications'>
    count?: ParamValue
    lc?: ParamValue
    rc?: ParamValue
    tc?: ParamValue
  }
}
