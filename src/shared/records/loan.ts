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
  /** The loan is approved: its document can be sent by email. */
  flag: boolean
  /** email address of the signed-in user, who may not be the applicant */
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

/** A loan that a claim offsets. `loanAmount` is what was still to be repaid when the loan was chosen. */
export interface LoanOffset {
  loanNo: string
  /** two decimals */
  loanAmount: string
}
