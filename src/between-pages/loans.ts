// Storage keys, channels and page parameters for company loans and their repayments.
import type { ApplicationTab } from '#domain/codes/approvals'
import type { RepayTab } from '#domain/codes/loans'
import type { Loan } from '#domain/records/loan'
import type { ApplicationParams, BadgeCountRecord, FirstTab, FormParams, ParamValue } from './page-params'

export interface LoanStorage {
  /** the rejected loan that the user resubmits: the loan form opens with its data */
  loan: Loan
}

export interface LoanChannels {
  /** A loan was withdrawn or resubmitted. If `no` is set, the page of the loan with this number closes. */
  deleteloan: { result: 'deleteloan'; no?: string }
  loancount: BadgeCountRecord
}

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
  /**
   * How many applications are in progress: `lc` for loans, `rc` for claims, `tc` for trips. For the tab `selected`,
   * pass `count` instead.
   */
  'components/main/search': {
    selected?: FirstTab<'applications'>
    count?: ParamValue
    lc?: ParamValue
    rc?: ParamValue
    tc?: ParamValue
  }
}
