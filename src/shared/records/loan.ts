// Company loans and their repayments.
import type { Application } from './approval'
import type { Paged } from './response'

interface Companion {
  userId: string
  userName: string
  orgMsg?: string
  relatedNo: string
}

export interface Loan extends Application {
  loanNo: string
  loanType: string
  purpose: string
  loanTotal: number
  /** what is still to be repaid */
  loanBalance: number
  planRepayDate: string
  loanStatus: string
  goTime: string
  returnTime: string
  startCity: string
  destCity: string
  retinues: Companion[]
  acntUnitName: string
  acntDeptName: string
  /** approved, and so may be sent as a document */
  flag: boolean
  /** the reader's own address */
  mail: string
}

/** "32" to be repaid, "90" repaid; "0" in cash, "2" by a reimbursement */
export interface Repay {
  repayNo: string
  loanNo: string
  applyBy: string
  repayStatus: '32' | '90'
  repayType: '0' | '2'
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

export interface LoanAnswers {
  loanGet: Loan
  loanQuery: Paged<Loan>
  loanCount: { count: number; loanAmount: number; repayingCount: number; repayingAmount: number }
  loanNotSettleQuery: {
    loanNo: string
    applyTime: string
    amount: number
    planRepayDate: string
    status: string
    name: string
  }[]
  relationReimQuery: { reimNo: string; status: string; applyTime: string; amount: number }[]
  myLoan: Paged<{ loanNo: string; loanBalance: number; applyTime: string }>
  repayQuery: Paged<Repay>
  repayGet: Repay & {
    applyUser: { userId: string; realName: string }
    loanAmount: number
    reimAmount: number
  }
  repayQueryRepay: { repayType: string; repayAmount: number; repayTime: string; reimNo: string }[]
}
