// Storage keys, channels and page parameters for company loans and their repayments.
import type { ApplicationTab } from '../codes/approvals'
import type { RepayTab } from '../codes/loans'
import type { Loan } from '../records/loan'
import type { OrderCountRecord } from '../records/shared'
import type { ApplicationParams, FirstTab, FormParams, ParamValue } from './page-params'

/** The types of the stored data, by storage key. */
export interface LoanStorage {
  /** the rejected loan with whose data the loan form opens, so that the user can resubmit it */
  loan: Loan
}

/** The types of the messages between pages, by channel. */
export interface LoanChannels {
  /**
   * A loan application was withdrawn or resubmitted, so lists of loans reload. `no` is only set after a resubmission:
   * it is the number of the rejected application, whose page closes.
   */
  deleteloan: { result: 'deleteloan'; no?: string }
  loancount: OrderCountRecord
}

/** Page parameters, by the path of the page. */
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
   * The number of the user's applications in progress: `lc` for loans, `rc` for claims, `tc` for trips. `count` is the
   * number for the tab that is selected when the page opens.
   */
  'components/main/search': {
    selected?: FirstTab<'applications'>
    count?: ParamValue
    lc?: ParamValue
    rc?: ParamValue
    tc?: ParamValue
  }
}
