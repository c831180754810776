// The rows in the list of consumption records, and the form for one line of a claim.
import { expect, test } from 'vitest'
import type { CostKind } from '#domain/codes/lines'
import { readDate } from '#domain/dates'
import type { ConsumeLine } from '#domain/records/line'
import {
  recordRow,
  recordsByMonth,
  validateSelection,
  type MonthRow,
} from '../../src/components/consume/record-rows'
import { changeKind, newLine, readLine, sentLine, validateLine } from '../../src/widgets/claims/typed-line'

const line = (values: Partial<ConsumeLine>) =>
  ({
    lineId: 'X1',
    reimItem: '99',
    reimAmount: 12.5,
    lineType: '1',
    retinues: [{ userId: 'u-1', userName: '张三' }],
    ...values,
  }) as ConsumeLine

test.for<[record: Partial<ConsumeLine>, texts: object]>([
  [
    { reimItem: '12', lineDate: '2024-05-06 9:05:00', startPoint: '北京', endPoint: '上海', tripDir: '3' },
    { date: '2024-05-06 09:05', title: '北京-上海', itemfly: 'assets:transfer_b.png', money: '12.50' },
  ],
  [{ reimItem: '12', lineDate: '2024-05-06' }, { date: '2024-05-06' }],
  [
    { reimItem: '19', lineDate: '2024-05-06 09:05:00', startPoint: '公司' },
    { date: '2024-05-06', title: '' },
  ],
  [
    { reimItem: '30', startDate: '2024-04-30', endDate: '2024-05-02', hotelName: '示例酒店' },
    { date: '2024-04-30 至 2024-05-02', count: 2, title: '示例酒店', itemfly: 'assets:live_b.png' },
  ],
  [
    { reimItem: '30', startDate: '2024-04-30' },
    { date: '2024-04-30 至 ', count: undefined },
  ],
  [
    { autoStatus: '1', reimAmount: 0, lineDate: '2024-05-06' },
    { date: '— - — - —', money: '-', borderwidth: 4 },
  ],
  [
    { autoStatus: '1', lineDate: '2024-05-06' },
    { date: '2024-05-06', money: '12.50' },
  ],
  [{ retinues: undefined }, { name: '', money: '12.50' }],
  [{ acntDeptIdName: '华东销售一部二组' }, { departmentname: '···售一部二组', showdepart: true }],
  [
    { lineType: '0', delegateStatus: '1' },
    { paytypename: '公司支付', itembackground: '#FFFBDA' },
  ],
  [
    { reimItem: '77' as string as CostKind, lineDate: '2024-05-06' },
    { date: '', itemicon: undefined, title: '' },
  ],
])('row %#', ([record, texts]) => {
  expect(recordRow(line(record))).toMatchObject(texts)
})

test('records of one month stay together, also on different pages of the list', () => {
  const rows = ['05', '04', '05'].map((month, index) => ({
    month,
    line: line({ lineId: `X${index}` }),
  })) as MonthRow[]
  expect(recordsByMonth(rows).map((row) => row.line.lineId)).toEqual(['X0', 'X2', 'X1'])
})

test('of several reasons against a selection the first one is shown', () => {
  const [one, other] = [line({ acntDeptId: 'd-1' }), line({ acntDeptId: 'd-2' })]
  const alone = line({ retinues: [] })
  expect([
    validateSelection([alone, line({ fillState: '0' })]),
    validateSelection([alone, one, other]),
    validateSelection([one, other]),
    validateSelection([one]),
    validateSelection([]),
  ]).toEqual([
    '请先补填信息',
    '选择的消费记录，必须带有消费者',
    '请选择费用归属部门相同的消费记录',
    undefined,
    undefined,
  ])
})

test('the form for one line reports its errors in order, and reads stored lines', () => {
  const today = '2024-05-20'
  const now = readDate('2024-05-20 10:00')
  const typed = newLine(today, false)
  const steps: [values: object, error: string | undefined][] = [
    [{}, '请输入金额'],
    [{ reimAmount: '12.345' }, '请输入正确的金额(保留小数点后面两位)'],
    [{ reimAmount: '12.340' }, '请选择费用科目'],
    [{ kind: '12' }, '请选择时间'],
    [{ time: '10:01' }, '时间不能晚于当前时间'],
    [{ time: '9:05' }, '请选择行程'],
    [{ tripDir: '1', startPoint: '北京' }, '请输入到达地点'],
    [{ endPoint: '上海' }, undefined],
  ]
  for (const [{ kind, ...values }, error] of steps as [{ kind?: CostKind }, string | undefined][]) {
    if (kind) changeKind(typed, kind, today)
    Object.assign(typed, values)
    expect(validateLine(typed, now)).toBe(error)
  }
  expect(sentLine(typed)).toMatchObject({ reimAmount: 12.34, lineDate: '2024-05-20 9:05:00' })
  changeKind(typed, '30', today)
  expect(typed).toMatchObject({ lineDate: '', startDate: today, invoiceKind: '1', tripDir: '' })
  expect(validateLine(typed, now)).toBe('请输入专票税额')

  // The claim's type may follow the line after "|", which the line's remark may contain too.
  const stored = JSON.stringify({
    reimItem: '19',
    lineDate: '2024-05-06',
    remarks: '一|二',
    wentPlace: '客户',
  })
  for (const text of [stored, `${stored}|30`])
    expect(readLine(text, today)).toMatchObject({ remarks: '一|二', lineDate: '2024-05-06', isVisit: true })
  expect(readLine('|30', today)).toBeUndefined()
})
