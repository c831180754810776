/*
 * Checks the hotel rules: names of amenities and stars, cancellation deadlines and costs, choices
 * for the latest arrival, guarantees and distances. The hotels get a clock that stands still, so
 * results that depend on the present time are the same whenever the tests run. The arrival cases
 * build further hotels, each at its own time.
 */
import { describe, expect, test } from 'vitest'
import { readDate } from '#domain/dates'
import type { PrepayRule } from '#domain/records/hotel'
import { getFacility } from '@/shared/business/amenities'
import { createHotels } from '@/shared/business/hotels'

const at = (time: string) => createHotels(() => readDate(`2018-05-09 ${time}`))
const hotels = at('10:59:00')

test('amenities are sorted as in their lists, and unknown codes are left out', () => {
  const hotel = { serviceAmenities: '10,999', generalAmenities: '205', recreationAmenities: '163' }
  expect(hotels.getHotelFacilities(hotel)).toEqual(['叫醒服务', '免费wifi', '室内游泳池'])
  expect([hotels.getHotelFacilities(), hotels.getHotelFacilities({})]).toEqual([[], []])
})

test('each call returns new entries, which the caller may mark', () => {
  // The functions are taken off their object and called bare, so they must work without `this`.
  for (const list of [hotels.facilities, hotels.themes, hotels.getBedType, getFacility]) {
    Object.assign(list()[0]!, { selected: true })
    expect(list()[0]).not.toHaveProperty('selected')
  }
})

test.each([
  ['4', 'A', '四星级'],
  ['', 'A', '公寓型'],
  ['0', '3', ''],
  [undefined, undefined, ''],
])('stars %s, category %s: %s', (star, category, text) =>
  expect(hotels.getRateStar(star, category)).toBe(text),
)

// Kind 1 counts back from the end of the arrival day, kind 0 from its start, and the last minute
// before that moment is told. With 6 hours and kind 1, 24:00 less 6 hours is 18:00, hence 17:59.
test.each([
  [6, 0, '2018-05-09 17:59'],
  [6, 1, '2018-05-10 17:59'],
  [30, '1', '2018-05-09 17:59'],
])('a room with a guarantee of %i hours, kind %s, can be cancelled until %s', (hours, kind, until) =>
  expect(hotels.getGuardDate('2018-05-10', hours, kind)).toBe(until),
)

test('the costs of cancelling a prepaid room', () => {
  const costs = (rule: object) => hotels.getChangeDate('2018-05-10', { hour: 6, ...rule } as PrepayRule)
  const half = { cashScaleFirstAfter: 'Percent', deductNumAfter: 50 }
  expect(costs({ deductFeesBefore: 0, deductFeesAfter: 1, ...half })).toBe(
    '2018-05-10 17:59前免费变更/取消;之后至2018-05-10 23:59变更/取消,将收取房费的50%作为罚金,之后无法变更/取消,如未入住将扣除全额房费。',
  )
  expect(costs({ deductFeesBefore: '0', deductFeesAfter: '1' })).toBe('')
})

describe('the choices for the latest arrival', () => {
  // The first choice is the current hour plus four, minutes ignored, but not before 14:00: 10:59
  // gives 14:00, 11:00 gives 15:00, 20:30 gives 00:00. The list ends at 06:00 of the next day, so
  // a full one has 10 + 7 = 17 entries.
  test.each([
    ['2018-05-10', '23:10:00', 17, '14:00'],
    ['2018-05-09', '10:59:00', 17, '14:00'],
    ['2018-05-09', '11:00:00', 16, '15:00'],
    ['2018-05-09', '20:30:00', 7, '00:00'],
    ['2018-05-09', '23:10:00', 4, '次日03:00'],
    // The booking form is still open after midnight.
    ['2018-05-08', '00:10:00', 3, '次日04:00'],
  ])('for %s at %s', (arrival, time, count, first) => {
    const labels = at(time)
      .getLastTime(arrival, false, 18, 25, 100)
      .map((choice) => choice.label)
    expect([labels.length, labels[0], labels.at(-1)]).toEqual([count, first, '次日06:00'])
  })

  test('have their own date, and a guarantee within its hours', () => {
    const choices = hotels.getLastTime('2018-05-31', false, 18, 25, '100.50')
    expect(choices.find((choice) => choice.hour === 0)).toMatchObject({
      label: '00:00',
      datetime: '2018-06-01 00:00',
      earlytime: '2018-05-31 23:59',
      date: '2018-06-01',
      guarantee: '担保金:100.5元',
    })
    // Hours count on past midnight: 18 to 25 is 18:00 to 01:00, both included, which makes 6 + 2 =
    // 8 choices.
    const guaranteed = choices.filter((choice) => choice.guarantee).map((choice) => choice.label)
    expect([guaranteed[0], guaranteed.at(-1), guaranteed.length]).toEqual(['18:00', '次日01:00', 8])
    expect(hotels.getLastTime('2018-05-31', true, 18, 25, 1).every((choice) => choice.guarantee)).toBe(true)
  })

  // The end, 06:00, is earlier than the start and so falls on the next day. Both limits still need
  // a guarantee; a text that is no time doesn't.
  test.each([
    ['2018-05-10 17:59', false],
    ['2018-05-10 18:00', true],
    ['2018-05-11 06:00', true],
    ['2018-05-11 06:01', false],
    ['later', false],
  ])('an arrival at %s needs a guarantee: %s', (chosen, needed) =>
    expect(hotels.checkGuranteeTime('2018-05-10', chosen, true, '18:00', '06:00')).toBe(needed),
  )
})

test.each([
  [0, '0m'],
  [0.9999, '999m'],
  [1.0001, '1.0km'],
  [12.26, '12.3km'],
])('%f km away: %s', (distance, text) => {
  // Along one meridian the arc is radius times angle, so this turns kilometres into degrees of
  // latitude. Metres are cut off (999.9 gives 999), kilometres rounded.
  const degrees = (distance / 6371) * (180 / Math.PI)
  expect(hotels.getDistance({ lon: 116.4, lat: 39.9 }, 116.4, 39.9 + degrees)).toBe(text)
})
