// The rules of a trip application: the errors of its form, and the order of the dates of its trips.
import { expect, test } from 'vitest'
import type { TripDirection } from '#domain/codes/trips'
import type { TripDraft } from '#domain/records/trip'
import { validateApplication } from '../../src/components/travel/application'
import {
  containTrip,
  directionsOf,
  journeyRow,
  nextDirection,
  validateEditedJourney,
  validateJourney,
  validateJourneys,
} from '../../src/components/travel/trips'

const there: TripDraft = { tripDir: '1', startTime: '2024-05-10' }
const back: TripDraft = { tripDir: '2', startTime: '2024-05-14' }
const between: TripDraft = { tripDir: '3', startTime: '2024-05-12' }
const withDetails = (trip: TripDraft): TripDraft => ({
  startCity: '110100',
  destCity: '310100',
  tripMethod: '1',
  ...trip,
})

test.for<[string, TripDraft[], TripDirection, string, string | undefined]>([
  ['the way there after the way back', [back], '1', '2024-05-15', '返程时间不能早于去程时间'],
  ['the way there on the day of the way back', [back], '1', '2024-05-14', undefined],
  ['the way there after a trip in between', [between], '1', '2024-05-13', '中转时间不能早于去程时间'],
  ['the way back before the way there', [there], '2', '2024-05-09', '返程时间不能早于去程时间'],
  ['the way back before a trip in between', [there, between], '2', '2024-05-11', '返程时间不能早于中转时间'],
  ['a trip in between before the way there', [there, back], '3', '2024-05-09', '中转时间不能早于去程时间'],
  ['a trip in between after the way back', [there, back], '3', '2024-05-15', '中转时间不能晚于返程时间'],
  [
    'only the first of several trips in between is compared',
    [between, { ...between, startTime: '2024-05-02' }],
    '1',
    '2024-05-11',
    undefined,
  ],
  ['a trip without a date', [{ tripDir: '2' }], '1', '2099-01-01', undefined],
  ['a date with its time', [{ ...back, startTime: '2024-05-14 00:00:00' }], '1', '2024-05-14', undefined],
])('%s', ([, trips, direction, date, error]) => {
  expect(containTrip(trips, direction, date)).toBe(error)
})

test('the fields of a card are checked in their order, and a list needs the way there and back', () => {
  const card: TripDraft = { tripDir: '1' }
  const filled = { startCity: '110100', destCity: '310100', startTime: '2024-05-10', tripMethod: '1' }
  const errors = Object.entries(filled).map(([field, value]) => {
    const error = validateJourney([card], card)
    Object.assign(card, { [field]: value })
    return error
  })
  expect(errors).toEqual(['请选择出发地', '请选择目的地', '请选择出发日期', '请选择出行方式'])
  expect(
    [
      [],
      [withDetails(back)],
      [card],
      [card, withDetails(back)],
      [card, withDetails({ ...back, startTime: '2024-05-01' })],
    ].map(validateJourneys),
  ).toEqual([
    '请先添加对应的去返程信息',
    '请先添加对应的去程信息',
    '请先添加对应的返程信息',
    undefined,
    '返程时间不能早于去程时间',
  ])
  expect([[], [there], [back], [there, back], [between]].map(nextDirection)).toEqual([
    '1',
    '2',
    '1',
    '3',
    '1',
  ])
})

test('an edited trip is checked against the others, and the list keeps its directions', () => {
  const check = (trips: TripDraft[], change: Partial<TripDraft>) => {
    const directions = directionsOf(trips)
    const edited = { ...trips[0]!, ...change }
    return validateEditedJourney([edited, ...trips.slice(1)], edited, directions)
  }
  const both = [withDetails(there), withDetails(back)]
  expect(check(both, { startTime: '2024-05-14' })).toBeUndefined()
  expect(check(both, { startTime: '2024-05-15' })).toBe('返程时间不能早于去程时间')
  expect(check(both, { destCity: '' })).toBe('请选择目的地')
  expect(check(both, { tripDir: '3' })).toBe('请先添加对应的去程信息')
  expect(check([withDetails(back)], { startTime: '2024-05-01' })).toBeUndefined()
})

test('the texts of a trip; unknown codes give none', () => {
  const trip = {
    ...withDetails(there),
    startTime: '2024-05-10 00:00:00',
    startCityName: '北京',
    destCityName: '上海',
  }
  expect(journeyRow(trip)).toEqual({
    icon: 'assets:forth_s.png',
    date: '2024-05-10',
    type: '飞机',
    travel: '北京-上海',
  })
  expect(journeyRow({ tripDir: '9', tripMethod: '9' } as object as TripDraft)).toMatchObject({
    icon: undefined,
    date: '',
    type: undefined,
  })
})

const form = { purpose: '客户拜访', hasLoan: '0', loan: '', trips: 2 } as const
const amount = '请输入正确的金额(保留小数点后面两位)'
test.for<[object, string | undefined]>([
  [{}, undefined],
  [{ purpose: '', trips: 0 }, '请输入申请事由'],
  [{ purpose: ' 　' }, '请输入申请事由'],
  [{ trips: 0, needsDepartment: true }, '请先添加出差行程'],
  [{ needsDepartment: true }, '请选择费用部门'],
  [{ loan: 'not checked' }, undefined],
  [{ hasLoan: '1' }, '请输入借款金额'],
  ...['0', '012', '12.345', '12.', '.5', '-1', '1,000'].map((loan): [object, string] => [
    { hasLoan: '1', loan },
    amount,
  ]),
  [{ hasLoan: '1', loan: '9999999999.99' }, '金额过大'],
  [{ hasLoan: '1', loan: '9999999999.98' }, undefined],
  [{ hasLoan: '1', loan: '0.05' }, undefined],
])('a form with %o', ([change, error]) => {
  expect(validateApplication({ ...form, ...change })).toBe(error)
})
