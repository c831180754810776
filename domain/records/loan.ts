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
  /** whether the loan is approved; only approved loans can be sent by email */
  flag: boolean
  /** email address of the signed-in user, not of the applicant */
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
