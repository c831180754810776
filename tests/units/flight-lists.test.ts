// Which flights a list shows, in which order, and what it says of them.
import { expect, test } from 'vitest'
import { cabinsOffered, flightsOffered } from '../../src/components/order/changes-offered'
import { aircraftText, discountText, mealText } from '../../src/shared/business/flights'
import type { ChangeSegment, Flight } from '../../src/shared/records/flight'
import { airportChoices, fits, onlyAirport } from '../../src/widgets/flights/flight-filter'
import { sorted, useSorting } from '../../src/widgets/flights/flight-sorting'
import { insurancePrefix, tilesOf, toggleInsurance } from '../../src/widgets/flights/insurance-tiles'
import { lowestFares } from '../../src/widgets/flights/lowest-fares'
import type { FlightFilter } from '../../src/widgets/sheets/multi-list-select.vue'

const flight = (flightNum: string, dptTime: string, barePrice: number, more: Partial<Flight> = {}) =>
  ({ flightNum, dptTime, barePrice, deptDate: '2024-05-01', dpt: 'PEK', arr: 'SHA', ...more }) as Flight

const flights = [
  flight('XA1', '00:30', 900, { stopsNum: 1 }),
  flight('XB2', '06:00', 700, { dpt: 'PKX', arr: 'PVG', seatItems: [{ param2: '3' }] }),
  flight('XA3', '11:59', 800, { codeShare: true, seatItems: [{ param2: '3' }, { param2: '1' }] }),
  flight('XC4', '18:00', 700, { arr: 'PVG' }),
  flight('XA5', '23:59', 1000),
]
const numbers = (list: Flight[]) => list.map(({ flightNum }) => flightNum.slice(-1)).join('')

test.for<{ name: string; filter: Partial<FlightFilter>; left: string }>([
  { name: 'nothing chosen', filter: {}, left: '12345' },
  { name: 'an airport of either city', filter: { port: { code: 'PVG' } }, left: '24' },
  { name: 'six in the morning begins the second quarter', filter: { hours: [2] }, left: '23' },
  { name: 'several quarters', filter: { hours: [1, 4] }, left: '145' },
  { name: 'airlines by their whole code', filter: { flights: ['XB', 'XC', 'X'] }, left: '24' },
  { name: 'a class, where classes are told', filter: { seat: { code: '1' } }, left: '1345' },
  { name: 'direct and not shared', filter: { notStopFlag: true, codeShare: true }, left: '245' },
  { name: 'all at once', filter: { hours: [4], flights: ['XA'], port: { code: 'PVG' } }, left: '' },
])('a filter keeps what fits: $name', ({ filter, left }) =>
  expect(numbers(flights.filter(fits({ ...onlyAirport(''), ...filter })))).toBe(left),
)

test('time and price turn round with their own taps only', () => {
  const { sorting, recommend, turn } = useSorting()
  const after = (tap: () => void) => {
    tap()
    return numbers(sorted(flights, sorting.value))
  }
  const [time, price] = [() => turn('time'), () => turn('price')]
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
  { name: 'three in their order', answer: days.map((day, at) => fare(`${day} 00:00`, at)), told: [0, 1, 2] },
  { name: 'fewer by their dates', answer: [fare(days[2]!, 500)], told: [undefined, undefined, 500] },
  { name: 'none', answer: [], told: [undefined, undefined, undefined] },
])('the lowest fares around a day: $name', ({ answer, told }) =>
  expect(lowestFares(days, answer)).toEqual(told),
)

test.for([
  [0.75, '7.5折'],
  [0.5, '5.0折'],
  [0.845, '8.5折'],
  [0.285, '2.9折'],
  [1, ''],
  [1.2, ''],
  [0, ''],
  [undefined, ''],
] as const)('%s of the full fare reads "%s"', ([share, text]) => expect(discountText(share)).toBe(text))

test('an aircraft has its short name before its type', () => {
  expect(aircraftText({ planeName: 'X', planeShort: 'Y' })).toBe('Y(X)')
  expect(aircraftText({ planeName: '其他机型', planeShort: 'ABC' })).toBe('其他机型ABC')
  expect(aircraftText({ planeShort: 'ABC' })).toBe('ABC')
})

test('a server that tells the meal in words is believed, also where there is none', () => {
  expect([true, false, undefined, '无餐食'].map(mealText)).toEqual(['有餐食', '', '', '无餐食'])
})

test('only cities with several airports offer a choice', () => {
  const airport = (airportCode: string) => ({ airportCode, airportShortName: airportCode }) as never
  const choices = airportChoices([[airport('PEK'), airport('PKX')], [airport('CAN')]])
  expect(choices.map(({ code }) => code)).toEqual(['PEK', 'PKX'])
})

test('a flight offered in several cabins is listed once, at the fare told first', () => {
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

test('the insurance that looks chosen is the one that is paid', () => {
  const products = [
    { id: '6', amount: 20.5, name: '延误险', desc: '' },
    { id: '1', amount: 30, name: '意外险', desc: '' },
  ] as const
  const tiles = tilesOf([...products])
  expect(
    [tiles, toggleInsurance(tiles, 1), toggleInsurance(tiles, 0), tilesOf([])].map(insurancePrefix),
  ).toEqual(['￥20.5 + ', '￥30 + ', '', '￥30 + '])
})

test('what was chosen or declined holds when the products come again', () => {
  const [accident, delay] = [
    { id: '1', amount: 30, name: '意外险', desc: '' } as const,
    { id: '6', amount: 20, name: '延误险', desc: '' } as const,
  ]
  const tiles = tilesOf([accident, delay])
  const again = (place: number, products = [accident, delay]) =>
    insurancePrefix(tilesOf(products, toggleInsurance(tiles, place)))
  expect([again(0), again(1), again(1, [accident])]).toEqual(['', '￥20 + ', ''])
})
