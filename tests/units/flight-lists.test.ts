// The flight lists: filters, order and texts, and the insurance that is offered with a flight.
import { expect, test } from 'vitest'
import type { ChangeSegment, Flight } from '#domain/records/flight'
import { cabinsOffered, flightsOffered } from '../../src/components/order/changes-offered'
import { aircraftText, discountText, mealText } from '../../src/shared/business/flights'
import { airportChoices, airportFilter, matchesFilter } from '../../src/widgets/flights/flight-filter'
import { sorted, useSorting } from '../../src/widgets/flights/flight-sorting'
import { insurancePrefix, tilesOf, toggleInsurance } from '../../src/widgets/flights/insurance-tiles'
import { lowestFares } from '../../src/widgets/flights/lowest-fares'
import type { FlightFilter } from '../../src/widgets/sheets/multi-list-select.vue'

const flight = (flightNum: string, dptTime: string, barePrice: number, more: Partial<Flight> = {}) =>
  ({ flightNum, dptTime, barePrice, deptDate: '2024-05-01', dpt: 'PEK', arr: 'SHA', ...more }) as Flight

const flights = [
  flight('XA1', '00:30', 900, { stopsNum: 1 }),
  // Some servers leave out the zero of 06:00.
  flight('XB2', '6:00', 700, { dpt: 'PKX', arr: 'PVG', seatItems: [{ param2: '3' }] }),
  flight('XA3', '11:59', 800, { codeShare: true, seatItems: [{ param2: '3' }, { param2: '1' }] }),
  flight('XC4', '18:00', 700, { arr: 'PVG' }),
  flight('XA5', '23:59', 1000),
]
const numbers = (list: Flight[]) => list.map(({ flightNum }) => flightNum.slice(-1)).join('')

test.for<{ name: string; filter: Partial<FlightFilter>; kept: string }>([
  { name: 'everything without a choice', filter: {}, kept: '12345' },
  { name: 'an airport of either city', filter: { port: { code: 'PVG' } }, kept: '24' },
  { name: '06:00 as the start of the second quarter of the day', filter: { hours: [2] }, kept: '23' },
  { name: 'several quarters of the day', filter: { hours: [1, 4] }, kept: '145' },
  { name: 'airlines by their whole code', filter: { flights: ['XB', 'XC', 'X'] }, kept: '24' },
  { name: 'a class, and flights without classes', filter: { seat: { code: '1' } }, kept: '1345' },
  { name: 'direct and not shared', filter: { notStopFlag: true, codeShare: true }, kept: '245' },
  {
    name: 'only flights that match all choices',
    filter: { hours: [4], flights: ['XA'], port: { code: 'PVG' } },
    kept: '',
  },
])('a filter keeps $name', ({ filter, kept }) =>
  expect(numbers(flights.filter(matchesFilter({ ...airportFilter(''), ...filter })))).toBe(kept),
)

test('repeated taps on time or price reverse its order, also with other taps in between', () => {
  const { sorting, recommend, sortBy } = useSorting()
  const after = (tap: () => void) => {
    tap()
    return numbers(sorted(flights, sorting.value))
  }
  const [time, price] = [() => sortBy('time'), () => sortBy('price')]
  expect([time, time, price, recommend, time, price].map(after)).toEqual([
    '12345',
    '54321',
    '24315',
    '24315',
    '12345',
    '51324',
  ])
})

const days = ['2024-04-30', '2024-05-01', '2024-05-02']
const fare = (depDate: string, ticketPrice: number) => ({ depDate, ticketPrice })

test.for([
  { name: 'three', response: days.map((day, index) => fare(`${day} 00:00`, index)), fares: [0, 1, 2] },
  { name: 'one', response: [fare(days[2]!, 500)], fares: [undefined, undefined, 500] },
  { name: 'none', response: [], fares: [undefined, undefined, undefined] },
])('the lowest fares around a day, if the server sends $name', ({ response, fares }) =>
  expect(lowestFares(days, response)).toEqual(fares),
)

test.for([
  [0.75, '7.5折'],
  [0.5, '5.0折'],
  [0.845, '8.5折'],
  [0.285, '2.9折'],
  [0.996, ''],
  [1, ''],
  [1.2, ''],
  [0, ''],
  [undefined, ''],
] as const)('%s of the full fare is shown as "%s"', ([share, text]) => expect(discountText(share)).toBe(text))

test('the short name of an aircraft comes before its type', () => {
  expect(aircraftText({ planeName: 'X', planeShort: 'Y' })).toBe('Y(X)')
  expect(aircraftText({ planeName: '其他机型', planeShort: 'ABC' })).toBe('其他机型ABC')
  expect(aircraftText({ planeShort: 'ABC' })).toBe('ABC')
})

test('a text about the meal is shown as the server sends it', () => {
  expect([true, false, undefined, '无餐食'].map(mealText)).toEqual(['有餐食', '', '', '无餐食'])
})

test('only cities with several airports offer a choice', () => {
  const airport = (airportCode: string) => ({ airportCode, airportShortName: airportCode }) as never
  const choices = airportChoices([[airport('PEK'), airport('PKX')], [airport('CAN')]])
  expect(choices.map(({ code }) => code)).toEqual(['PEK', 'PKX'])
})

test('a flight offered in several cabins is listed once, with the first fare', () => {
  const segment = (dptTime: string, cabin: string, parPrice: number) =>
    ({ ...flight('XA1', dptTime, 0), arrTime: '10:45', cabin, parPrice }) as unknown as ChangeSegment
  const changeFlightSegmentList = [
    segment('08:30', 'Y', 900),
    segment('08:30', 'Q', 700),
    segment('07:30', 'Y', 800),
  ]
  const offer = { passengers: [{ tgqReasons: [{ changeFlightSegmentList }] }] }
  const listed = flightsOffered(offer)
  expect(listed.map(({ dptTime, barePrice }) => [dptTime, barePrice])).toEqual([
    ['08:30', 900],
    ['07:30', 800],
  ])
  expect(cabinsOffered(offer, listed[0]).map(({ cabin }) => cabin)).toEqual(['Y', 'Q'])
  expect(flightsOffered({ passengers: [] })).toEqual([])
})

test('the price contains the insurance that is shown as selected', () => {
  const products = [
    { id: '6', amount: 20.5, name: '延误险', desc: '' },
    { id: '1', amount: 30, name: '意外险', desc: '' },
  ] as const
  const tiles = tilesOf([...products])
  expect(
    [tiles, toggleInsurance(tiles, 1), toggleInsurance(tiles, 0), tilesOf([])].map(insurancePrefix),
  ).toEqual(['￥20.5 + ', '￥30 + ', '', '￥30 + '])
})

test('a selected or declined insurance stays so when the products are loaded again', () => {
  const [accident, delay] = [
    { id: '1', amount: 30, name: '意外险', desc: '' } as const,
    { id: '6', amount: 20, name: '延误险', desc: '' } as const,
  ]
  const tiles = tilesOf([accident, delay])
  const afterReload = (index: number, products = [accident, delay]) =>
    insurancePrefix(tilesOf(products, toggleInsurance(tiles, index)))
  expect([afterReload(0), afterReload(1), afterReload(1, [accident])]).toEqual(['', '￥20 + ', ''])
})
