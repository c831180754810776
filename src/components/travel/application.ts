// The validation of the application form for a business trip.
import { TripLoan } from '#domain/codes/trips'
import { validateAmount } from '@/shared/business/validators'

interface Application {
  purpose: string
  hasLoan: TripLoan
  /** the amount of the loan, as the user has typed it */
  loan: string
  /** the number of journeys */
  trips: number
  /** whether the company requires a department that bears the cost, and the user hasn't chosen one yet */
  needsDepartment?: boolean
}

/** Returns the first validation error of the form. The page `add-trip` has validated the journeys themselves. */
export function validateApplication(application: Application): string | undefined {
  const { purpose, hasLoan, loan, trips, needsDepartment } = application
  if (!purpose.trim()) return '请输入申请事由'
  const error = hasLoan === TripLoan.wanted ? validateAmount(loan, '请输入借款金额') : undefined
  if (error) return error
  if (!trips) return '请先添加出差行程'
  return needsDepartment ? '请选择费用部门' : undefined
}
