// Storage keys, channels and page parameters for company loans and their repayments.
import type { ApplicationTab } from '../codes/approvals'
import type { RepayTab } from '../codes/loans'
import type { Loan } from '../records/loan'
import type { OrderCountRecord } from '../records/shared'
import type { ApplicationParams, FirstTab, FormParams, ParamValue } from './page-params'

/** Stored records, by their storage key. */
export interface LoanStorage {
  /** the rejected loan that the loan form resubmits */
  loan: Loan
}

/** Messages, by their channel. */
export interface LoanChannels {
  /** A loan was withdrawn, or the rejected loan `no` was resubmitted. Lists reload, and the page of `no` closes. */
  deleteloan: { result: 'deleteloan'; no?: string }
  loancount: OrderCountRecord
}

/** The parameters of each page. */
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
   * The number of applications in progress: loans (`lc`), claims (`rc`), trips (`tc`), and those in the tab that is
   * shown first (`count`).
   */
  'components/main/search': {
    selected?: FirstTab<'applications'>
    count?: ParamValue
    lc?: ParamValue
    rc?: ParamValue
    tc?: ParamValue
  }
}
