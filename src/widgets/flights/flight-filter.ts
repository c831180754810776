// The filter of a list of flights: which flights match, and which airlines and airports the user can choose.
import type { Airport, Flight } from '#domain/records/flight'
import type { Choice } from '@/composables/forms/use-choices'
import type { FlightFilter } from '@/widgets/sheets/multi-list-select.vue'

/** Returns a filter for airports only. For the format of `code`, see the field `port` of `FlightFilter`. */
export const airportFilter = (code: string): FlightFilter => ({
  hours: [],
  flights: [],
  port: { code },
  seat: { code: '' },
  codeShare: false,
  notStopFlag: false,
})

/** Returns whether anything is chosen in the filter. */
export const hasFilter = ({ hours, flights, port, seat, codeShare, notStopFlag }: FlightFilter): boolean =>
  Boolean(hours.length || flights.length || port.code || seat.code || codeShare || notStopFlag)

/** Returns the code of a flight's airline: XA for the flight XA1303. */
export const airlineOf = ({ flightNum }: Pick<Flight, 'flightNum'>): string => flightNum.slice(0, 2)

/** Returns the quarter of the day in which a flight departs: 1 is 00:00 to 06:00, 4 is 18:00 to 24:00. */
const quarterOf = ({ dptTime }: Flight) => Math.floor(Number.parseInt(dptTime, 10) / 6) + 1

/**
 * Returns a function for `flights.filter(…)`, which returns whether a flight matches all the chosen settings. If the
 * user has chosen a class (`seat`), flights without `seatItems` match too, because their classes are unknown.
 */
export const matchesFilter =
  ({ hours, flights, port, seat, codeShare, notStopFlag }: FlightFilter) =>
  (flight: Flight): boolean =>
    (!port.code || port.code.split(',').every((code) => [flight.dpt, flight.arr].includes(code))) &&
    (!seat.code || !flight.seatItems || flight.seatItems.some(({ param2 }) => param2 === seat.code)) &&
    (!flights.length || flights.includes(airlineOf(flight))) &&
    (!codeShare || !flight.codeShare) &&
    (!notStopFlag || !flight.stopsNum) &&
    (!hours.length || hours.includes(quarterOf(flight)))

/**
 * Returns an airline as a choice of the filter, with its logo and its full name. `name` is the short name from
 * `useFilterChoices`. It must have two characters or end in 航: 东晨 becomes 东晨航空, and 北岭航 becomes 北岭航空.
 */
export const airlineChoice = (code: string, name: string): Choice<string> => ({
  code,
  name: name + (name.length === 2 ? '航空' : '空'),
  img: /^[A-Z\d]{2}$/i.test(code) ? `assets:fly_${code}.png` : '',
})

/**
 * Returns the airports that the user can choose in the filter: `{ code: 'SHA', name: '虹桥机场' }`. `cities` has a list
 * of airports for each city. Cities with only one airport are left out, since there is nothing to choose.
 */
export const airportChoices = (cities: Airport[][]): Choice<string>[] =>
  cities
    .filter((airports) => airports.length > 1)
    .flat()
    .map(({ airportCode, airportShortName }) => ({ code: airportCode, name: airportShortName }))
