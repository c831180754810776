// What an application for a trip must bring.
import { checks } from '@/shared/business/validators'

interface Application {
  purpose: string
  hasLoan: string
  loan: string
  trips: number
  /** the company wants to know who bears the cost, and nobody is named */
  lacksDepartment?: boolean
}

/** The first thing that is missing or wrong, in the words of the form. */
export function checkApplication(application: Application): string | undefined {
  const { purpose, hasLoan, loan, trips, lacksDepartment } = application
  if (!purpose) return '请输入申请事由'
  if (hasLoan === '1') {
    if (!loan) return '请输入借款金额'
    if (!checks.isFloat(loan)) return '请输入正确的金额(保留小数点后面两位)'
    if (checks.verifyMax(loan)) return '金额过大'
  }
  if (!trips) return '请先添加出差行程'
  return lacksDepartment ? '请选择费用部门' : undefined
}
