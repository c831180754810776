// What an application for a loan must bring, and what belongs to a journey only.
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

/** Only this kind of loan has a journey. */
export const isForJourney = (loanType: LoanUse | ''): boolean => loanType === LoanUse.travel

export const noJourney = (): Journey => ({
  goTime: '',
  returnTime: '',
  startCity: '',
  destCity: '',
  retinues: [],
})

/** The first thing that is missing or wrong, in the words of the form. */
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
