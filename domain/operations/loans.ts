// API operations for the user's loans and repayments, and for the claims that offset loans.
import type { ApplicationTab } from '../codes/approvals'
import type { LoanState, RepayTab, RepayWay } from '../codes/loans'
import type { Claim } from '../records/claim'
import type { Loan, Repay } from '../records/loan'
import type { Paged } from '../records/response'
import type { ColleagueRecord } from '../records/shared'
import { operation } from './operation'

export const loans = {
  loanAdd: operation<
    Pick<
      Loan,
      | 'loanNo'
      | 'loanType'
      | 'purpose'
      | 'planRepayDate'
      | 'acntUnitId'
      | 'acntDeptId'
      | 'goTime'
      | 'returnTime'
      | 'startCity'
      | 'destCity'
    > & {
      /** number of the rejected loan that is resubmitted, "" for a new loan */
      origApplyNo: string
      loanAmount: number
      remarks: string
      retinues: ColleagueRecord[]
    }
  >('/kvt-tem/tem/loan/add'),
  loanQuery: operation<{ page: number; limit: number; state: ApplicationTab }, Paged<Loan>>(
    '/kvt-tem/tem/loan/my',
  ),
  loanCount: operation<
    undefined,
    { count: number; loanAmount: number; repayingCount: number; repayingAmount: number }
  >('/kvt-tem/tem/loan/loancount'),
  loanGet: operation<{ loanNo: string }, Loan>('/kvt-tem/tem/loan/get'),
  loanWithdraw: operation<{ loanNo: string }>('/kvt-tem/tem/loan/withdraw'),
  /** sends the loan as a document to the mail address `email` */
  getLoanByApp: operation<{ email: string; loanNo: string }>('/kvt-tem/tem/loan/getLoanByApp'),
  /** returns the user's loans that a claim can offset. `loanBalance` is the amount that a new claim can offset. */
  myLoan: operation<
    { page: number; limit: number },
    Paged<{ loanNo: string; loanBalance: number; applyTime: string }>
  >('/kvt-tem/tem/loan/my_repay_loan'),
  /** returns the applicant's loans in progress, except the one with the number `loanApplyNo` */
  loanNotSettleQuery: operation<
    { applyBy: string; loanApplyNo?: string },
    {
      loanNo: string
      applyTime?: string
      amount: number
      planRepayDate: string
      status: LoanState
      name: string
    }[]
  >('/kvt-tem/pay/line/pending/settlement'),
  relationReimQuery: operation<
    { applyNo: string },
    { reimNo: string; status: Claim['reimStatus']; applyTime: string; amount: number }[]
  >('/kvt-tem/pay/line/correlation/reimburse'),
  repayQuery: operation<{ page: number; limit: number; state: RepayTab }, Paged<Repay>>(
    '/kvt-tem/tem/repay/my',
  ),
  repayGet: operation<
    { repayNo: string },
    Repay & {
      applyUser: { userId: string; realName: string }
      loanAmount: number
      reimAmount: number
    }
  >('/kvt-tem/tem/repay/get'),
  repayQueryRepay: operation<
    { loanNo: string; repayType: RepayWay | '' },
    { repayType: RepayWay; repayAmount: number; repayTime: string; reimNo: string }[]
  >('/kvt-tem/tem/repay/query_repay'),

  // The API also has the operations below. No page calls them.
  loanApproval: operation<undefined>('/kvt-tem/tem/loan/approve'),
  loanAssignment: operation<undefined>('/kvt-tem/tem/loan/assignment'),
}
