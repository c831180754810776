// The form of a consumption record: its errors in their order, its fields for each cost kind, and what it sends.
import { expect, test } from 'vitest'
import type { CostKind } from '#domain/codes/lines'
import type { PassedLine } from '#domain/records/line'
import type { CodeTableRecord } from '#domain/records/shared'
import { hasField } from '#domain/rules/claims/fields'
import {
  changeKind,
  formOf,
  formOfInvoice,
  inputOf,
  newForm,
  validateRecord,
  type RecordForm,
} from '../../src/components/consume/record-form'
import { recordTexts } from '../../src/components/consume/record-texts'

const own = [{ userId: 'u-1001', userName: '张三' }]
const form = (values: Partial<RecordForm>): RecordForm => ({
  ...newForm(),
  retinues: own,
  reimAmount: '100',
  ...values,
})
const journey = { lineDate: '2024-05-06', lineTime: '08:30', startPoint: '北京', endPoint: '上海' }
const stay = { reimItem: '30', invoiceKind: '2', travelCity: '上海', hotelName: '示例酒店' } as const
const special = { ...stay, invoiceKind: '1' } as const
const day = { lineDate: '2024-05-06' }

// Most invalid forms have errors after the expected one too: only the first is reported.
test.for<[error: string | undefined, values: Partial<RecordForm>, accounting?: string]>([
  ['请选择消费类型', { retinues: [], reimAmount: '' }],
  ['请添加消费者', { reimItem: '20', retinues: [], reimAmount: '' }],
  ['请输入金额', { reimItem: '20', reimAmount: '' }],
  ['请输入正确的金额(保留小数点后面两位)', { reimItem: '20', reimAmount: '0' }],
  ['请输入正确的金额(保留小数点后面两位)', { reimItem: '11', reimAmount: '12.345' }],
  ['请输入正确的金额(保留小数点后面两位)', { reimItem: '11', reimAmount: '-5' }],
  ['请输入正确的金额(保留小数点后面两位)', { reimItem: '11', reimAmount: '一百' }],
  ['请输入正确的金额(保留小数点后面两位)', { reimItem: '11', reimAmount: '1e3' }],
  ['请输入办事单位', { reimItem: '19' }],
  ['请选择日期', { reimItem: '12' }],
  ['请选择日期', { reimItem: '99' }],
  ['请选择时间', { reimItem: '12', ...journey, lineTime: '', startPoint: '' }],
  ['请输入出发地', { reimItem: '12', ...journey, startPoint: '', endPoint: '' }],
  ['请输入目的地', { reimItem: '19', wentPlace: '客户', ...day, startPoint: '公司' }],
  ['发票性质不能为空', { reimItem: '30' }],
  ['请输入专票税额', { reimItem: '30', invoiceKind: '1' }],
  ['请输入正确的专票税额(保留小数点后面两位)', { ...special, invoiceTax: '0' }],
  ['税额填写有误，无法提交', { ...special, invoiceTax: '17.01' }],
  [undefined, { ...special, invoiceTax: '17' }],
  ['离店日期不能早于入住日期', { ...stay, travelCity: '', startDate: '2024-05-06', endDate: '2024-05-05' }],
  ['请输入酒店城市', { reimItem: '30', invoiceKind: '2' }],
  ['请输入酒店名称', { ...stay, hotelName: ' ' }],
  [undefined, stay],
  ['请选择险种', { reimItem: '21', ...day, lineType: '0' }],
  ['请填写关联航程', { reimItem: '21', ...day, insuranceType: '1', lineType: '0' }],
  [undefined, { reimItem: '21', ...day, insuranceType: '1' }],
  ['请填写关联航程', { reimItem: '22', ...day, flightRoute: ' ' }],
  ['请选择核算信息', { reimItem: '20', ...day }, '请选择核算信息'],
  [undefined, { reimItem: '11', ...journey, reimAmount: '0' }],
  [undefined, { reimItem: '14', ...day, reimAmount: 0 }],
])('%s', ([error, values, accounting]) => {
  expect(validateRecord(form(values), accounting)).toBe(error)
})

test('each cost kind has its own fields', () => {
  const fields = [
    'tripDir',
    'wentPlace',
    'lineDate',
    'lineTime',
    'insuranceType',
    'flightRoute',
    'flightNo',
    'merchantName',
    'startPoint',
    'hotelName',
    'invoiceTax',
  ] as const
  const rows = (reimItem: CostKind | '', invoiceKind: RecordForm['invoiceKind'] = '') =>
    fields.filter((field) => hasField({ reimItem, invoiceKind }, field)).join(' ')
  expect(
    Object.fromEntries((['13', '19', '20', '21', '22', '99', ''] as const).map((item) => [item, rows(item)])),
  ).toEqual({
    '13': 'tripDir lineDate lineTime startPoint',
    '19': 'wentPlace lineDate startPoint',
    '20': 'lineDate merchantName',
    '21': 'lineDate insuranceType flightRoute',
    '22': 'lineDate flightRoute flightNo',
    '99': 'lineDate',
    '': 'lineDate',
  })
  expect([rows('30', '1'), rows('30', '2'), rows('20', '1')]).toEqual([
    'hotelName invoiceTax',
    'hotelName',
    'lineDate merchantName',
  ])
})

test('another cost kind clears the fields that it does not have, the same one clears nothing', () => {
  const record = form({ reimItem: '11', ...journey, tripDir: '2', merchantName: '示例餐厅' })
  changeKind(record, '11')
  expect(record).toMatchObject(journey)
  changeKind(record, '12')
  expect(record).toMatchObject({ lineDate: '', lineTime: '', tripDir: '2', startPoint: '北京' })
  changeKind(record, '20')
  expect(record).toMatchObject({
    tripDir: '',
    startPoint: '北京',
    merchantName: '示例餐厅',
    reimAmount: '100',
  })
})

test('the form keeps the values of a stored record; a copy has no date', () => {
  const stored = {
    lineId: 'X1',
    reimItem: '12',
    reimAmount: 12.5,
    lineDate: '2024-05-06 9:05:00',
    startPoint: '北京',
    endPoint: '上海',
    lineType: '0',
    invoiceTax: 6,
    retinues: [{ ...own[0]!, relatedNo: 'X1' }],
    fileIds: [{ fileId: 'F1', resourcePath: 'key' }],
  } satisfies Partial<PassedLine>
  expect(inputOf(formOf(stored))).toMatchObject({
    reimAmount: 12.5,
    lineDate: '2024-05-06 09:05:00',
    invoiceTax: '6.00',
    lineType: '0',
    retinues: own,
    fileIds: [{ fileId: 'F1', resourcePath: 'key' }],
    purpose: '',
  })
  // A date without a time doesn't mean a departure at midnight.
  const untimed = { ...stored, lineDate: '2024-05-06' }
  expect(validateRecord(formOf(untimed))).toBe('请选择时间')
  expect(recordTexts(untimed, {})).toContainEqual(
    expect.objectContaining({ label: '时间', value: '2024-05-06' }),
  )
  expect(formOf(stored, true)).toMatchObject({ lineDate: '', lineTime: '', startPoint: '北京' })
  // As a number, the 0 wasn't typed by the user: the field is shown empty, and the record keeps its 0.
  expect(formOf({ reimItem: '14', reimAmount: 0 }).reimAmount).toBe(0)
  expect(inputOf(form({ ...special, reimAmount: '12.50', invoiceTax: '1.5' }))).toMatchObject({
    reimAmount: 12.5,
    lineDate: '',
    invoiceTax: '1.50',
  })
})

test('an invoice fills in the fields of its cost kind', () => {
  const invoice = {
    amount: '106.00',
    fileId: 'I1',
    fileKey: '',
    salername: '示例',
    area: '北京',
    date: '2024-05-06',
    category: '',
    items: [],
  }
  expect(formOfInvoice(invoice, '20')).toMatchObject({
    lineDate: '2024-05-06',
    invoiceId: 'I1',
    hotelName: '',
  })
  expect(formOfInvoice(invoice, '30')).toMatchObject({ lineDate: '', travelCity: '北京', hotelName: '示例' })
  expect(formOfInvoice(invoice, '')).toMatchObject({ reimItem: '', lineDate: '', merchantName: '示例' })
  // Some train and taxi tickets have no total: the user types the amount.
  expect(formOfInvoice({ ...invoice, amount: '0' }, '').reimAmount).toBe('')
})

test('a record that the system created without an amount needs a typed one, which may be 0', () => {
  const created = { reimItem: '11', reimAmount: 0, autoStatus: '1', retinues: own, ...journey } as const
  const opened = { ...formOf(created), ...journey }
  expect(validateRecord(opened)).toBe('请输入金额')
  expect(validateRecord({ ...formOf({ ...created, autoStatus: '2' }), ...journey })).toBeUndefined()
  expect(validateRecord({ ...opened, reimAmount: '0' })).toBeUndefined()
})

test('a field whose code has no name is empty; without a code it shows a prompt', () => {
  const shown = (line: Partial<PassedLine>, code?: CodeTableRecord) =>
    recordTexts(line, code)
      .filter(({ field }) => ['reimItem', 'tripDir'].includes(field))
      .map(({ value, prompt }) => value || prompt)
  const code = { REIM_ITEM: { 12: '火车票' }, TRIP_DIR: {} }
  expect(shown({ reimItem: '12', tripDir: '3' }, code)).toEqual(['火车票', undefined])
  expect(shown({ reimItem: '13' }, code)).toEqual([undefined, '请选择行程'])
  expect(shown({ reimItem: '12' })).toEqual(['请选择费用科目', '请选择行程'])
})
