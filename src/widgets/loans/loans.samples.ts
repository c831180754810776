import { family } from '@/widgets/gallery/samples'
import RepaymentRow from './repayment-row.vue'

const repayment = { repayNo: 'P20240101', repayAmount: 2500, repayDate: '2026-12-28' }

export default family('借款', [
  [RepaymentRow, { repayment, state: '待还款' }],
  [RepaymentRow, { repayment: { ...repayment, repayAmount: 1234567.5 }, state: '已结清' }, '大额'],
])
