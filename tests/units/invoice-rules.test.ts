// Invoices: the texts of a checked one and the record made from it, the rules for a typed one, and the list by month.
import { expect, test } from 'vitest'
import { dayOf } from '#domain/dates'
import { invoiceData } from '../../server/claims/invoices'
import {
  invoiceAmountText,
  invoiceLayout,
  isUsed,
  prefillOf,
  rateText,
} from '../../src/components/bill/invoice'
import { invoicesByMonth } from '../../src/components/bill/months'
import { validateTypedInvoice } from '../../src/components/bill/typed-invoice'
import { limitAmount } from '../../src/widgets/claims/amount-limit'

test.for<[category: number, picture: string, hasCheckCode: boolean]>([
  [10, 'bill_zy_header', false],
  [20, 'bill_header', true],
  [30, 'bill_digital_header', true],
  [40, 'bill_header', true],
])('the heading of an invoice of kind %i', ([category, picture, hasCheckCode]) => {
  expect(invoiceLayout(category)).toEqual({ picture: `assets:${picture}.png`, hasCheckCode })
})

test('amounts have two decimals, except 0; dates have no time', () => {
  expect([12.5, 113, 0.05, 0, undefined].map(invoiceAmountText)).toEqual(['12.50', '113.00', '0.05', '0', ''])
  expect([6, '6%', '免税', '', undefined].map(rateText)).toEqual(['6%', '6%', '免税', '', ''])
  expect(['2018-03-07T10:20:00', '2018-3-7 10:20', ''].map(dayOf)).toEqual(['2018-03-07', '2018-03-07', ''])
})

test.for<[record: object, params: object, used: boolean]>([
  [{}, {}, false],
  [{ reimNo: '0', lineNo: '0' }, {}, false],
  [{ reimNo: '', lineNo: '' }, { reimno: '0', lineno: 'X1' }, true],
  [{ reimNo: 'R1', lineNo: '0' }, { reimno: '0', lineno: '0' }, true],
  [{ reimNo: '0', lineNo: 'X1' }, {}, true],
  [{ reimNo: '0', lineNo: '0' }, { reimno: 'R1', lineno: 'X1' }, false],
])('an invoice %o, opened with %o, is used: %s', ([record, params, used]) => {
  expect(isUsed(record, { reimno: '', lineno: '', ...params })).toBe(used)
})

test('an invoice fills in a record, also without a date or a picture', () => {
  const typed = { code: '900000000001', no: '00000031', vcode: '', date: '', amount: 100 }
  const data = invoiceData('示例科技有限公司', typed)
  const invoice = { fileId: 'I1', invoiceId: 'I1', category: 20 as const, reimNo: '0', lineNo: '0', data }
  expect(prefillOf(invoice)).toMatchObject({
    fileId: 'I1',
    fileKey: '',
    amount: '106.00',
    date: '',
    salername: '示例酒店',
    items: [{ name: '住宿服务', amount: '100.00', taxAmount: '6.00' }],
  })
  expect(prefillOf({ ...invoice, fileId: '' }, '[{}]')).toMatchObject({ fileId: 'I1', fileKey: '[{}]' })
})

const typed = {
  code: '1',
  no: '00000031',
  amount: '0.50',
  date: '2024-05-01',
  vCode: '',
  captchaCode: 'ABCD',
}
const missing = { code: '', no: '', amount: '', date: '', captchaCode: '' }
test.for<[object, string | undefined]>([
  [{}, undefined],
  [{ vCode: '123456' }, undefined],
  [missing, '请输入发票代码'],
  [{ ...missing, code: '1' }, '请输入发票号码'],
  [{ amount: '', date: '' }, '请输入发票金额'],
  [{ amount: '0.00' }, '金额不能为0'],
  [{ amount: '1,000' }, '请输入正确的金额(保留小数点后面两位)'],
  [{ date: '', captchaCode: '' }, '请输入发票日期'],
  [{ captchaCode: '', no: '1' }, '请输入验证码'],
  [{ no: '0000003', vCode: '1' }, '发票号码的长度必须是8位'],
  [{ vCode: '12345' }, '校验码的长度必须是6位'],
])('a typed invoice with %o', ([change, error]) => {
  expect(validateTypedInvoice({ ...typed, ...change })).toBe(error)
})

test('an amount above the limit is cut while it is typed', () => {
  expect(['', '0', '0.', '999999999.00', '1000000000'].map((text) => limitAmount(text).amount)).toEqual([
    '',
    '0',
    '0.',
    '999999999.00',
    '100000000',
  ])
  expect(limitAmount('1000000000').error).toBe('金额不能大于999,999,999.00')
})

test('invoices are grouped by month, wherever they are in the list', () => {
  const rows = ['2018-03-05 10:00', '2018-02-28', '2017-03-01', '2018-03-01'].map((invoiceCreateTime) => ({
    invoiceCreateTime,
  }))
  expect(invoicesByMonth(rows)).toEqual([
    { title: '2018年3月', rows: [rows[0], rows[3]] },
    { title: '2018年2月', rows: [rows[1]] },
    { title: '2017年3月', rows: [rows[2]] },
  ])
})
