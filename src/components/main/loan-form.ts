// The rules of the loan form, and the fields that only loans for a trip have.
import type { ColleagueRecord } from '@/shared'
import { validateAmount } from '@/shared/business/validators'
import { LoanUse } from '@/shared/codes/loans'
import { readDate } from '@/shared/utils/dates'

interface Journey {
  goTime: string
  returnTime: string
  startCity: string
  destCity: string
  retinues: ColleagueRecord[]
}

export interface LoanForm extends Journey {
  loanType: LoanUse | ''
  purpose: string
  /** as typed */
  amount: string
  planRepayDate: string
}

/** Whether the loan is for a business trip. Only such a loan has the fields of `Journey`. */
export const isForJourney = (loanType: LoanUse | ''): boolean => loanType === LoanUse.travel

/** Returns the trip fields of a loan, all empty. */
export const noJourney = (): Journey => ({
  goTime: '',
  returnTime: '',
  startCity: '',
  destCity: '',
  retinues: [],
})

/** Returns the first validation error of the loan form, or `undefined`. `today` is written yyyy-MM-dd. */
export function validateLoan(loan: LoanForm, today: string): string | undefined {
  if (!loan.loanType) return '请选择借款类型'
  if (readDate(loan.planRepayDate) < readDate(today)) return '还款日期不能早于当前日期'
  if (!loan.purpose.trim()) return '请输入申请事由'
  const error = validateAmount(loan.amount, '请输入借款金额')
  if (error || !isForJourney(loan.loanType)) return error
  if (!loan.startCity.trim()) return '请输入出发地'
  if (!loan.destCity.trim()) return '请输入目的地'
  return readDate(loan.returnTime) < readDate(loan.goTime) ? '返程时间不能早于去程时间' : undefined
}
