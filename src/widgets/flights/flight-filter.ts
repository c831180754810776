// The filter of a flight list: the flights that match it, and the airlines and airports that it offers.
import type { Choice } from '@/composables/forms/use-choices'
import type { Airport, Flight } from '@/shared/records/flight'
import type { FlightFilter } from '@/widgets/sheets/multi-list-select.vue'

/**
 * Returns filter settings for `matchesFilter` in which only airports are chosen. If `code` is one airport, flights from
 * or to it match. If it is two airports, joined by a comma, only flights between them match, in either direction. If it
 * is `""`, all flights match.
 */
export const airportFilter = (code: string): FlightFilter => ({
  hours: [],
  flights: [],
  port: { code },
  seat: { code: '' },
  codeShare: false,
  notStopFlag: false,
})

/** Returns whether anything is chosen in the filter settings. */
export const hasFilter = ({ hours, flights, port, seat, codeShare, notStopFlag }: FlightFilter): boolean =>
  Boolean(hours.length || flights.length || port.code || seat.code || codeShare || notStopFlag)

/** Returns the code of a flight's airline: XA for the flight XA1303. */
export const airlineOf = ({ flightNum }: Pick<Flight, 'flightNum'>): string => flightNum.slice(0, 2)

/** Returns the quarter of the day in which a flight departs: 1 is 00:00 to 06:00, 4 is 18:00 to 24:00. */
const quarterOf = ({ dptTime }: Flight) => Math.floor(Number.parseInt(dptTime, 10) / 6) + 1

/**
 * Returns a function for `flights.filter(…)`, which accepts the flights that match all settings: see `FlightFilter`. A
 * setting that isn't chosen accepts every flight, and a flight without a list of classes matches every `seat`.
 */
export const matchesFilter =
  ({ hours, flights, port, seat, codeShare, notStopFlag }: FlightFilter) =>
  (flight: Flight): boolean =>
    (!port.code || port.code.split(',').every((code) => [flight.dpt, flight.arr].includes(code))) &&
    // If a flight has no list of classes, any class may be on sale, so it matches.
    (!seat.code || !flight.seatItems || flight.seatItems.some(({ param2 }) => param2 === seat.code)) &&
    (!flights.length || flights.includes(airlineOf(flight))) &&
    (!codeShare || !flight.codeShare) &&
    (!notStopFlag || !flight.stopsNum) &&
    (!hours.length || hours.includes(quarterOf(flight)))

/**
 * Returns an airline as a choice of the filter, with its full name and its logo. `name` must be the short name from the
 * code tables: two characters (东晨 becomes 东晨航空), or a longer name that ends with 航 (北岭航 becomes 北岭航空).
 * Don't pass a full name.
 */
export const airlineChoice = (code: string, name: string): Choice<string> => ({
  code,
  name: name + (name.length === 2 ? '航空' : '空'),
  img: /^[A-Z\d]{2}$/i.test(code) ? `assets:fly_${code}.png` : '',
})

/**
 * Returns the airports as choices of the filter. Each list in `cities` has the airports of one city. A city with a
 * single airport is left out, since there is nothing to choose.
 */
export const airportChoices = (cities: Airport[][]): Choice<string>[] =>
  cities
    .filter((airports) => airports.length > 1)
    .flat()
    .map(({ airportCode, airportShortName }) => ({ code: airportCode, name: airportShortName }))
