// What an application for a trip must bring.
import { validateAmount } from '@/shared/business/validators'
import { TripLoan } from '@/shared/codes/trips'

interface Application {
  purpose: string
  hasLoan: TripLoan
  loan: string
  trips: number
  /** the company wants to know who bears the cost, and nobody is named */
  needsDepartment?: boolean
}

/** The first thing that is missing or wrong, in the words of the form. */
export function validateApplication(application: Application): string | undefined {
  const { purpose, hasLoan, loan, trips, needsDepartment } = application
  if (!purpose.trim()) return '请输入申请事由'
  const error = hasLoan === TripLoan.wanted ? validateAmount(loan, '请输入借款金额') : undefined
  if (error) return error
  if (!trips) return '请先添加出差行程'
  return needsDepartment ? '请选择费用部门' : undefined
}
