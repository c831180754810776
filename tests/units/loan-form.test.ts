// The validation errors of the loan form, in their order.
import { expect, test } from 'vitest'
import { emptyTripFields, validateLoan, type LoanForm } from '../../src/components/main/loan-form'

const today = '2024-05-20'
const loan = {
  loanType: '20',
  purpose: '备用金',
  amount: '800',
  planRepayDate: '2024-06-19',
  ...emptyTripFields(),
}
const journey = {
  ...loan,
  loanType: '10',
  goTime: today,
  returnTime: today,
  startCity: '北京',
  destCity: '上海',
}
const amount = '请输入正确的金额(保留小数点后面两位)'

test.for<[string, object, string | undefined]>([
  ['that is not for a trip', loan, undefined],
  ['for a trip', journey, undefined],
  ['empty', { ...loan, loanType: '', purpose: '', amount: '' }, '请选择借款类型'],
  ['due today', { ...loan, planRepayDate: today }, undefined],
  ['due yesterday', { ...loan, planRepayDate: '2024-05-19', purpose: '' }, '还款日期不能早于当前日期'],
  ['with only spaces as its purpose', { ...loan, purpose: ' 　', amount: '' }, '请输入申请事由'],
  ['without an amount', { ...loan, amount: '' }, '请输入借款金额'],
  ['of 0', { ...loan, amount: '0' }, amount],
  ['with three decimals', { ...loan, amount: '12.345' }, amount],
  ['of the largest sum', { ...loan, amount: '9999999999.98' }, undefined],
  ['above the largest sum', { ...loan, amount: '9999999999.99' }, '金额过大'],
  ['for a trip without a start', { ...journey, startCity: ' ', returnTime: '2024-05-01' }, '请输入出发地'],
  ['for a trip without a destination', { ...journey, destCity: '' }, '请输入目的地'],
  [
    'for a trip with the return on the same day',
    { ...journey, goTime: '2024-05-21', returnTime: '2024-05-21' },
    undefined,
  ],
  [
    'for a trip with the return a day before the start',
    { ...journey, goTime: '2024-05-21' },
    '返程时间不能早于去程时间',
  ],
])('a loan %s', ([, form, error]) => {
  expect(validateLoan(form as LoanForm, today)).toBe(error)
})
