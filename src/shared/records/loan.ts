// Company loans and their repayments.
import type { LoanState, LoanUse, RepayState, RepayWay } from '../codes/loans'
import type { Application } from './approval'

interface Companion {
  userId: string
  userName: string
  orgMsg?: string
  relatedNo: string
}

export interface Loan extends Application {
  loanNo: string
  loanType: LoanUse
  purpose: string
  loanTotal: number
  /** the amount that is still to be repaid */
  loanBalance: number
  planRepayDate: string
  loanStatus: LoanState
  goTime: string
  returnTime: string
  startCity: string
  destCity: string
  retinues?: Companion[]
  acntUnitName: string
  acntDeptName: string
  /** whether the loan is approved; only then can it be sent by email as a document */
  flag: boolean
  /** email address of the signed-in user, even if somebody else is the applicant */
  mail: string
}

export interface Repay {
  repayNo: string
  loanNo: string
  applyBy: string
  repayStatus: RepayState
  repayType: RepayWay
  repayAmount: number
  repayDate: string
  reimNo?: string
}

/** A loan that a claim offsets. */
export interface LoanOffset {
  loanNo: string
  /** the amount that was still to be repaid when the loan was chosen, as a text with two decimals */
  loanAmount: string
}
