// The validation of the application form for a business trip.
import { validateAmount } from '@/shared/business/validators'
import { TripLoan } from '@/shared/codes/trips'

interface Application {
  purpose: string
  hasLoan: TripLoan
  /** the amount of the loan, as typed */
  loan: string
  /** the number of journeys */
  trips: number
  /** whether the user still has to choose the department that bears the cost, because the company requires one */
  needsDepartment?: boolean
}

/**
 * Returns the first validation error of a trip application, or `undefined`. An application needs a purpose and at least
 * one journey, and an amount if the user wants a loan. If `needsDepartment` is set, the department is missing. The
 * journeys aren't validated here: their editor `add-trip` does that.
 */
export function validateApplication(application: Application): string | undefined {
  const { purpose, hasLoan, loan, trips, needsDepartment } = application
  if (!purpose.trim()) return '请输入申请事由'
  const error = hasLoan === TripLoan.wanted ? validateAmount(loan, '请输入借款金额') : undefined
  if (error) return error
  if (!trips) return '请先添加出差行程'
  return needsDepartment ? '请选择费用部门' : undefined
}
