// The prices of flight bookings, changes and refunds, and which tickets can be changed or refunded.
import { expect, test } from 'vitest'
import type { RechKind, RechState } from '#domain/codes/flights'
import type { FlightPassenger } from '#domain/records/flight'
import type { InsuranceChoice } from '#domain/records/insurance'
import type { PassengerRecord } from '#domain/records/shared'
import {
  matchCurrentCabin,
  policiesOf,
  priceRows,
  segmentOf,
  totalOf,
  type Booked,
} from '../../src/components/order/booking'
import { packagePrices } from '../../src/components/order/package-prices'
import { refundActionOf, validateChoice } from '../../src/components/order/rech-choice'
import {
  changePrices,
  feeOf,
  feeTotal,
  loadFees,
  refundPrices,
  type FeeQuery,
  type Fees,
} from '../../src/components/order/rech-fees'
import { changeForm } from '../../src/components/order/rech-forms'

const booked = (parPrice: number, discount = '8.5折经济舱') =>
  ({
    flight: { arf: 50, tof: 0, meal: false, stopsNum: 1 },
    cabin: { parPrice, discount },
  }) as unknown as Booked
const accident: InsuranceChoice = { type: '1', price: 30, label: '航空意外险', selected: true }
const textsOf = (rows: { label: string; des?: string; count?: string; money?: unknown }[]) =>
  rows.map(({ label, des, count, money }) => [label, des, count ?? money].join('|'))

test('the price of a booking is that of all passengers with the selected insurance, to the cent', () => {
  const rows = priceRows(booked(300), 2, [accident, { ...accident, selected: false }])
  expect(textsOf(rows)).toEqual([
    '价格详情|2 成人 |',
    '成人票|￥300 X 2|￥600',
    '机建+燃油费|(￥50 + ￥0) X 2|￥100',
    '航空意外险|￥30 X 2|￥ 60',
  ])
  expect(totalOf(rows)).toBe(760)
  expect(totalOf(priceRows(booked(815.1), 3, []))).toBe(2595.3)
})

test('an order has the discount as a number, and a policy for each passenger and product', () => {
  expect(segmentOf(booked(300), '经济舱')).toMatchObject({ seatDiscount: '8.5', stopNum: 1 })
  expect(segmentOf(booked(300, '经济舱'), '经济舱').seatDiscount).toBe('1')
  const people = [{ identityNo: 'a' }, { identityNo: 'b' }] as PassengerRecord[]
  const policies = policiesOf(booked(300).flight, people, [accident, { ...accident, type: '6' }])
  expect(policies.map((policy) => policy.identityNo + policy.insuranceType)).toEqual(['a1', 'a6', 'b1', 'b6'])
})

/** the price of a cabin, and its refund rule */
type Fare = [price: number, returnRule?: string]
const bothRules: Fare[] = [
  [1000, '不可退票'],
  [1000, '免费退票'],
]

test.for<{ name: string; before: Fare[]; now: Fare[]; fare?: Fare }>([
  { name: 'with another price', before: [[1000]], now: [[1390]], fare: [1390] },
  { name: 'with a second fare', before: [[1000]], now: [[1390], [1000]], fare: [1000] },
  { name: 'with the same two fares', before: [[1390], [1000]], now: [[1390], [1000]], fare: [1000] },
  { name: 'without the other fare', before: [[1390], [1000]], now: [[1000]], fare: [1000] },
  { name: 'with only the other fare', before: [[1390], [1000]], now: [[1390]] },
  { name: 'with two refund rules', before: bothRules, now: bothRules, fare: [1000, '免费退票'] },
  { name: 'with only the other refund rule', before: bothRules, now: [[1000, '不可退票']] },
])('the booked cabin in the current offer $name', ({ before, now, fare }) => {
  const cabins = (fares: Fare[]) =>
    fares.map(([parPrice, returnRule]) => ({ cabin: 'Y', parPrice, returnRule, discount: 1 }))
  const flightCabins = cabins(before)
  const chosen = { flight: { flightCabins }, cabin: flightCabins.at(-1) } as unknown as Booked
  const found = matchCurrentCabin(chosen, { flightCabins: cabins(now) } as never, {
    getCabinType: () => '经济舱',
  })
  expect([found?.cabin.parPrice, found?.cabin.returnRule]).toEqual([fare?.[0], fare?.[1]])
  expect(found?.flight.flightCabins[found.flight.index]).toBe(found?.cabin)
})

test('a booked flight that is moved past midnight takes over its new times, and keeps its names', () => {
  const flightCabins = [{ cabin: 'Y', parPrice: 1000, discount: '经济舱' }]
  const names = { carrier: '甲航空', planeType: '320(窄体客机)', startCity: '北京', destCity: '上海' }
  const times = { deptDate: '2024-05-31', dptTime: '22:40', arrDate: '2024-05-31', arrTime: '23:55' }
  const flight = { ...names, ...times, arf: 50, dptTerminal: 'T2', days: 0, index: 0, flightCabins }
  const later = { dptTime: '23:10', arrDate: '2024-06-01', arrTime: '00:25' }
  const codes = { carrier: 'XA', planeType: '中型机' }
  const found = matchCurrentCabin(
    { flight, cabin: flightCabins[0] } as unknown as Booked,
    { ...later, ...codes, flightCabins: [{ cabin: 'Y', parPrice: 1000, discount: 1 }] } as never,
    { getCabinType: () => '经济舱' },
  )
  expect(found?.flight).toMatchObject({ ...flight, ...later, days: 1 })
})

const today = '2024-05-20'
const flight = { flightId: 'x', depDate: today, depTime: '0600', arrTime: '0800', seatClass: 'Y' }
const changed = (changeState: RechState, more = {}) =>
  ({ ticketChanges: [{ changeState, flightInfo: { ...flight, ...more } }] }) as unknown as FlightPassenger
const refunded = (refundState: RechState) =>
  ({ ticketRefunds: [{ refundState }] }) as unknown as FlightPassenger
const untouched = {} as FlightPassenger

test.for<[RechKind, string, FlightPassenger, FlightPassenger[], string | undefined]>([
  ['change', 'a rejected refund', refunded('24'), [changed('23')], undefined],
  ['change', 'a refund under way', refunded('21'), [], '退款受理中，不能改签'],
  ['change', 'a refund', refunded('22'), [], '已经退款成功，不能改签'],
  ['change', 'a change under way', changed('20'), [], '改签受理中，不能改签'],
  ['change', 'a change', changed('22'), [], '每位乘客只能改签一次'],
  ['refund', 'a flight earlier today', changed('22'), [changed('22')], undefined],
  ['refund', 'a flight of yesterday', changed('22', { depDate: '2024-05-19' }), [], '航班已起飞，不能退款'],
  ['refund', 'a rejected change', changed('24', { depDate: '2024-05-19' }), [untouched], undefined],
  ['refund', 'a change that failed', untouched, [changed('23', { seatClass: 'Q' })], undefined],
  ['refund', 'a change under way', changed('18'), [], '改签受理中，不能退款'],
  ['refund', 'a refund under way', refunded('20'), [], '退款受理中'],
  ['refund', 'a refund', refunded('22'), [], '每位乘客只能退款一次'],
  ['refund', 'two as booked', untouched, [untouched], undefined],
  ['refund', 'one changed', changed('22'), [untouched], '存在不同的改签轨迹，需要分别提交申请'],
  [
    'refund',
    'another cabin',
    changed('22', { seatClass: 'Q' }),
    [changed('22')],
    '存在不同的改签轨迹，需要分别提交申请',
  ],
])('%s after %s', ([kind, , ticket, chosen, error]) => {
  expect(validateChoice(kind, ticket, chosen, today)).toBe(error)
})

test('the server has another code for refunds of changed tickets', () => {
  expect([refundActionOf([changed('22')]), refundActionOf([untouched]), refundActionOf([])]).toEqual([
    '6',
    '3',
    '3',
  ])
  expect(refundActionOf([changed('24')])).toBe('3')
})

const passenger = (no: string) =>
  ({ identityNo: no, ticketNo: `T${no}`, parPrice: 1000, airportTax: 50, fuelTax: 0 }) as FlightPassenger
const policy = (certCode: string) => ({
  certCode,
  insuranceType: '1',
  insState: '11',
  settlementPrice: 20,
})
const feeQuery = (insured: string[], target?: number) =>
  ({
    order: {
      orderNo: 'F1',
      flightInfos: [{ flightNo: 'XA1' }],
      insuranceInfo: { insuranceDetails: insured.map(policy) },
    },
    chosen: [passenger('1'), passenger('2')],
    target: target && { parPrice: target },
  }) as unknown as FeeQuery

const both = (fee: number, amount: number): Fees => ({ T1: { fee, amount }, T2: { fee, amount } })

test('a refund shows the amounts of the chosen tickets only', () => {
  const { lines, total } = refundPrices(feeQuery([]), both(100, 950))
  expect(textsOf(lines)).toEqual(['原机票价格(含机建+燃油)|￥1050X2|￥2100', '退票费|￥100X2|￥200'])
  expect(total).toBe('￥1900')
})

test('one request loads the fees of all tickets with the same price, another one those of a child', async () => {
  const adults = feeQuery([])
  const child = { ...passenger('3'), type: '1', parPrice: 500, airportTax: 0 } as FlightPassenger
  const family = { ...adults, chosen: [...adults.chosen, child] }
  const requests: unknown[] = []
  const request = async ({ ticketNum, flightInfo }: Parameters<Parameters<typeof loadFees>[2]>[0]) => {
    requests.push([ticketNum, flightInfo.parPrice])
    return {
      data: ticketNum === 'T3' ? { returnFee: 0, returnAmount: 500 } : { returnFee: 100, returnAmount: 950 },
    }
  }
  const fees = (await loadFees('refund', family, request))!
  expect(requests).toEqual([
    ['T1,T2', 1000],
    ['T3', 500],
  ])
  const { lines, total } = refundPrices(family, fees)
  expect(textsOf(lines)).toEqual([
    '原机票价格(含机建+燃油)|￥1050X2|￥2100',
    '原机票价格(含机建+燃油)|￥500X1|￥500',
    '退票费|￥100X2|￥200',
    '退票费|￥0X1|￥0',
  ])
  expect([total, feeTotal(fees)]).toEqual(['￥2400', 200])
  expect(await loadFees('refund', family, async () => undefined)).toBeUndefined()
})

test('insurance is refunded with its ticket, unless it was refunded before', async () => {
  const insured = feeQuery(['1', '2'])
  insured.order.insuranceInfo!.insuranceDetails![1]!.insState = '13'
  const amounts = { T1: 970, T2: 950 }
  const fees = (await loadFees('refund', insured, async ({ ticketNum }) => ({
    data: { returnFee: 100, returnAmount: amounts[ticketNum as keyof typeof amounts] },
  })))!
  const { lines, total } = refundPrices(insured, fees)
  expect(textsOf(lines)).toEqual([
    '原机票价格(含机建+燃油)|￥1050X2|￥2100',
    '原航空意外险|￥20X1|￥20',
    '退票费|￥100X2|￥200',
  ])
  expect(total).toBe('￥1920')
})

test('a change shows the paid and the due amounts, and reports a lower fare', () => {
  const fees = both(100, 300)
  const prices = changePrices(feeQuery(['1', '2', '3'], 1200), fees)
  expect(textsOf(prices.items)).toEqual([
    '机票价|￥1000X2|￥2000',
    '机建+燃油|￥(50+0)X2|￥100',
    '航空意外险|￥20X2|￥40',
  ])
  const amounts = { current: '￥2400', origial: '￥2140', change: '￥200', totalprice: '￥600' }
  expect(prices).toMatchObject({ ...amounts, isCheaper: false })
  expect(changePrices(feeQuery([], 800), fees)).toMatchObject({ isCheaper: true })
  expect(changePrices(feeQuery([], 1200), both(-1, 300))).toMatchObject({ totalprice: '￥0' })
})

test('a change is sent with times of four digits, also if the server leaves out a zero', () => {
  const query = feeQuery([], 1200)
  Object.assign(query.target!, { dptTime: '9:05', arrTime: '11:10' })
  expect(changeForm(query, {}).flights).toMatchObject([{ depTime: '0905', arrTime: '1110' }])
})

test('a fee of 0 is valid, as a text or as a number; incomplete data gives no fee', () => {
  const free = { fee: 0, amount: 0 }
  expect(feeOf('change', { changeFee: '0', payAmount: '0' })).toEqual(free)
  expect(feeOf('change', { changeFee: 0, payAmount: 0 })).toEqual(free)
  expect(feeOf('refund', { returnFee: 0, returnAmount: 950 })).toEqual({ fee: 0, amount: 950 })
  for (const unknown of [{}, { returnFee: 0 }, { returnFee: 84 }, { returnAmount: 950 }, undefined])
    expect(feeOf('refund', unknown)).toBeUndefined()
})

test('the totals before and after a change contain the insurance', () => {
  const ticket = { parPrice: 1200, newParPrice: 1500, airportTax: 50, fuelTax: 0, changeFee: 100 }
  const policies = [{ insuranceType: '1', settlementPrice: 30 } as const]
  expect(packagePrices([ticket], policies)).toMatchObject({
    before: { total: '￥1280' },
    after: { total: '￥1580' },
    fee: '￥100',
  })
  expect(packagePrices([ticket]).after.total).toBe('')
})

test('an adult and a child are changed at their own fares and fees', () => {
  const adult = { parPrice: 470, newParPrice: 520, airportTax: 50, fuelTax: 20, changeFee: 47 }
  const child = { ...adult, type: '1', parPrice: 235, newParPrice: 260, changeFee: 23.5 } as const
  const taxless = { ...child, airportTax: 0, fuelTax: 0 }
  const { before, after, fee } = packagePrices([adult, taxless], [], 'approver')
  expect(textsOf(after.lines)).toEqual([
    '成人票|￥520 X 1|￥520',
    '儿童票|￥260 X 1|￥260',
    '机建+燃油|(￥50 + ￥20) X 1|￥70',
    '机建+燃油|(￥0 + ￥0) X 1|￥0',
  ])
  expect([before.total, after.total, fee]).toEqual(['￥775', '￥850', '￥70.5'])
})
