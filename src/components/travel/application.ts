// What an application for a trip must bring.
import { refusalOfAmount } from '@/shared/business/validators'
import { TripLoan } from '@/shared/codes/trips'

interface Application {
  purpose: string
  hasLoan: TripLoan
  loan: string
  trips: number
  /** the company wants to know who bears the cost, and nobody is named */
  lacksDepartment?: boolean
}

/** The first thing that is missing or wrong, in the words of the form. */
export function checkApplication(application: Application): string | undefined {
  const { purpose, hasLoan, loan, trips, lacksDepartment } = application
  if (!purpose.trim()) return '请输入申请事由'
  const refusal = hasLoan === TripLoan.wanted ? refusalOfAmount(loan, '请输入借款金额') : undefined
  if (refusal) return refusal
  if (!trips) return '请先添加出差行程'
  return lacksDepartment ? '请选择费用部门' : undefined
}
