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
  /** what is still to be repaid */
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
  /** approved, and so may be sent as a document */
  flag: boolean
  /** the reader's own address */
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

/** A loan that a claim offsets, with what was still to be repaid when it was chosen. */
export interface LoanOffset {
  loanNo: string
  /** two decimals */
  loanAmount: string
}
