// The fields of the loan form, and their validation.
import { LoanUse } from '#domain/codes/loans'
import { readDate } from '#domain/dates'
import type { ColleagueRecord } from '#domain/records/shared'
import { validateAmount } from '@/shared/business/validators'

/** The fields that only a loan for a business trip has. In other loans they are empty. */
interface TripFields {
  /** undefined for today, "" if a rejected loan has no date; likewise `returnTime` */
  goTime?: string
  returnTime?: string
  startCity: string
  destCity: string
  retinues: ColleagueRecord[]
}

export interface LoanForm extends TripFields {
  loanType: LoanUse | ''
  purpose: string
  /** the amount of the loan, as typed */
  amount: string
  planRepayDate: string
}

export const isForTrip = (loanType: LoanUse | ''): boolean => loanType === LoanUse.travel

export const emptyTripFields = (): TripFields => ({
  goTime: undefined,
  returnTime: undefined,
  startCity: '',
  destCity: '',
  retinues: [],
})

/**
 * Returns the first validation error of the loan form. The repayment date and the dates of the trip may be missing.
 * `today` has the format yyyy-MM-dd.
 */
export function validateLoan(loan: LoanForm, today: string): string | undefined {
  if (!loan.loanType) return '请选择借款类型'
  if (readDate(loan.planRepayDate) < readDate(today)) return '还款日期不能早于当前日期'
  if (!loan.purpose.trim()) return '请输入申请事由'
  const error = validateAmount(loan.amount, '请输入借款金额')
  if (error || !isForTrip(loan.loanType)) return error
  if (!loan.startCity.trim()) return '请输入出发地'
  if (!loan.destCity.trim()) return '请输入目的地'
  return readDate(loan.returnTime) < readDate(loan.goTime) ? '返程时间不能早于去程时间' : undefined
}
