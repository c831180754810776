// Booking rooms: when a guarantee is needed, the price, and how the order can be cancelled.
import { expect, test } from 'vitest'
import { HotelOrderState } from '#domain/codes/hotels'
import { readDate } from '#domain/dates'
import type { GuaranteeRule, HotelOrder } from '#domain/records/hotel'
import { guaranteeAmount, guaranteeRuleOf, needsGuarantee } from '#domain/rules/hotels/guarantee'
import { needsReason } from '#domain/states/verdicts'
import type { HotelToBook } from '@/between-pages/hotels'
import { arrivalChoices, offerOf, priceDetail, type RoomOffer } from '@/components/hotel/booking'
import type { Business } from '@/shared'
import { createDates } from '@/shared/business/dates'
import { createHotels } from '@/shared/business/hotels'
import { nightLines, savedNotice, stayTexts } from '../../src/components/hotel/stays'

const now = () => readDate('2024-05-20 10:00')
const business = { ...createDates(now), ...createHotels(now) }
const arrival = '2024-05-21'

const night = (member: number, breakfastCount = 0) => ({ date: arrival, member, breakfastCount })
const plan = {
  ratePlanId: 'P',
  paymentType: 'SelfPay',
  guaranteeRuleIds: 'G',
  premethod: '到店付',
  nightlyRates: [night(388.4), night(466.3, 1), night(500, 2), night(500, 3)],
  totalRate: 1854.7,
} as unknown as RoomOffer['plan']

const first = { guaranteeType: 'FirstNightCost' } as const
const hours = (startTime: string, endTime: string, isTomorrow = false) => ({
  ...first,
  isTimeGuarantee: true,
  startTime,
  endTime,
  isTomorrow,
})
const rooms = (amount: number) => ({ ...first, isAmountGuarantee: true, amount })
const night1 = '担保金:388.4元'

/** The choices in the form: the latest arrival, and the number of rooms. */
type Chosen = [arrival?: string, rooms?: number]

test.for<[string, Partial<GuaranteeRule>, string[], Chosen[], Chosen[]]>([
  ['always', first, ['14:00', '次日06:00', night1], [[], ['14:00'], ['14:00', 9]], []],
  ['for all nights', { guaranteeType: 'FullNightCost' }, ['14:00', '次日06:00', '担保金:1854.7元'], [[]], []],
  [
    'from the evening on',
    hours('18:00', '06:00', true),
    ['18:00', '次日06:00', night1],
    [['18:00'], ['00:00'], ['次日06:00'], ['20:00', 9]],
    [[], ['17:00'], ['15:00', 1]],
  ],
  ['in the afternoon', hours('14:00', '18:00'), ['14:00', '18:00', night1], [['18:00']], [['19:00']]],
  // The notes are for whole hours, the check is exact.
  ['from half past six', hours('18:30', '23:00'), ['18:00', '23:00', night1], [['19:00']], [['18:00']]],
  ['up to two rooms', rooms(2), [], [['20:00'], [undefined, 2]], [['20:00', 3]]],
  [
    'for an hour and for a number of rooms',
    { ...hours('18:00', '23:00'), ...rooms(2), isTimeGuarantee: true },
    ['18:00', '23:00', night1],
    [
      ['20:00', 3],
      ['15:00', 2],
    ],
    [['15:00', 3]],
  ],
])('guaranteed %s', ([, values, [from, to, note], guaranteed, free]) => {
  const rules = [{ guranteeRuleId: 'other' }, { guranteeRuleId: 'G', ...values }] as GuaranteeRule[]
  const book = (paymentType: 'SelfPay' | 'Prepay') => {
    const booked = { ...plan, paymentType }
    const rule = guaranteeRuleOf(booked, rules)
    const choices = arrivalChoices(arrival, rule, guaranteeAmount(booked, rule), business)
    const needs = ([label, rooms = 1]: Chosen) => {
      const latestArrival = choices.find((choice) => choice.label === label)?.datetime
      return needsGuarantee(rule, { arrivalDate: arrival, latestArrival, rooms })
    }
    return { notes: choices.filter(({ guarantee }) => guarantee), needs }
  }

  const { notes, needs } = book('SelfPay')
  expect([notes[0]?.label, notes.at(-1)?.label, notes[0]?.guarantee]).toEqual([from, to, note])
  expect(guaranteed.filter((chosen) => !needs(chosen))).toEqual([])
  expect(free.filter(needs)).toEqual([])

  const prepaid = book('Prepay')
  expect([prepaid.notes, guaranteed.filter(prepaid.needs)]).toEqual([[], []])
})

test('the price is for all rooms, the guarantee for one', () => {
  expect(priceDetail(plan, 3, guaranteeAmount(plan, first as GuaranteeRule))).toEqual({
    details: [
      { label: arrival, des: '不含早', count: '￥388.40X3' },
      { label: arrival, des: '含早', count: '￥466.30X3' },
      { label: arrival, des: '含双早', count: '￥500.00X3' },
      { label: arrival, des: '', count: '￥500.00X3' },
    ],
    ordertype: '到店付',
    money: '5564.10',
    gmoney: '388.40',
    ordertxt: '到店支付',
  })
  const prepaid = { ...plan, paymentType: 'Prepay', nightlyRates: [] } as RoomOffer['plan']
  expect(priceDetail(prepaid, 0)).toMatchObject({
    details: [],
    money: '0.00',
    gmoney: '',
    ordertxt: '在线支付',
  })
  // A guarantee of 0 is shown too.
  expect(priceDetail(prepaid, 1, 0).gmoney).toBe('0.00')
  // A night without its own price costs the average.
  const unpriced = { ...plan, averageRate: 463.7, nightlyRates: [{ date: arrival }] } as RoomOffer['plan']
  expect(priceDetail(unpriced, 1, guaranteeAmount(unpriced, first as GuaranteeRule))).toMatchObject({
    details: [{ count: '￥463.70X1' }],
    gmoney: '463.70',
  })
})

test('only a rate plan of the chosen room can be booked', () => {
  const hotel = {
    rooms: [
      { roomId: 'a', ratePlans: [plan] },
      { roomId: 'b', ratePlans: [] },
    ],
  }
  const found = ['a P', 'a Q', 'b P', 'c P'].map((ids) => {
    const [room = '', rate = ''] = ids.split(' ')
    return offerOf(hotel as unknown as HotelToBook, room, rate)?.plan
  })
  expect(found).toEqual([plan, undefined, undefined, undefined])
})

test('a reason is needed only from people who exceed the standard and can still be booked', () => {
  const verdict = (overProf: unknown, needReason: boolean) =>
    needsReason({ overProf, needReason } as Parameters<typeof needsReason>[0])
  expect([verdict('1', true), verdict(1, true), verdict(1, false), verdict('0', true)]).toEqual([
    true,
    true,
    false,
    false,
  ])
})

test('an order shows until when it can be cancelled', () => {
  const texts = (
    guaranteeRule: Partial<GuaranteeRule> | '',
    showStatus: HotelOrderState = HotelOrderState.confirmed,
  ) => {
    const order = { showStatus, arrivalDate: arrival, departureDate: arrival, guaranteeRule } as HotelOrder
    const words = { ...business, getPayType: () => [] as unknown } as Partial<Business> as Business
    const { plangurand, planrule, changetype } = stayTexts(order, 2, words)
    return [plangurand, planrule, changetype]
  }
  expect([
    texts(''),
    texts({ changeRule: 'NoChange' }),
    texts({ changeRule: 'NeedSomeDay', day: '2024-05-20', time: '18:00' }),
    texts({ changeRule: 'NeedCheckinTime', hour: 6 }),
    texts({ changeRule: 'NeedCheckin24hour', hour: 6 }),
    texts({ changeRule: 'NeedCheckin24hour' }),
    texts({ changeRule: 'NeedCheckinTime', hour: 14 }),
    texts({ changeRule: 'NeedCheckinTime', hour: 14 }, HotelOrderState.cancelled),
  ]).toEqual([
    [undefined, undefined, undefined],
    ['有担保', '不可取消', '不可取消'],
    ['有担保', '免费取消', '需在05-20日18:00时之前通知变更/取消'],
    ['有担保', '免费取消', '需在最早到店时间之前6小时通知变更/取消'],
    ['有担保', '免费取消', '需在到店日期的24点之前6小时通知变更/取消'],
    ['有担保', '免费取消', '需在到店日期的24点之前通知变更/取消'],
    ['有担保', '不可取消', '需在最早到店时间之前14小时通知变更/取消'],
    ['有担保', '免费取消', '需在最早到店时间之前14小时通知变更/取消'],
  ])
})

test('an approver sees the price of each night', () => {
  const order = {
    arrivalDate: '2024-02-28',
    ratePlanName: '含早',
    numberOfRooms: 2,
    hotelPriceDetails: [{ time: 3, price: 388 }],
    nightlyRates: [night(388), night(466)],
  } as HotelOrder
  const line = (label: string, money: string) => ({ label, des: '含早', money })
  expect(nightLines(order)).toEqual([
    line('2024-02-28', '￥388X2'),
    line('2024-02-29', '￥466X2'),
    line('2024-03-01', '￥388X2'),
  ])
  expect(nightLines({ ...order, hotelPriceDetails: [] })).toEqual([])
})

test('the notice of an order is the one that was stored with it, or empty', () => {
  const notice = { dTitle: '含早', dRule: '免费取消' }
  expect(
    [JSON.stringify(notice), '', 'null', '{'].map((hotelRuleInfo) => savedNotice({ hotelRuleInfo })),
  ).toEqual([notice, {}, {}, {}])
})
