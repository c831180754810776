// Which flights match the filter of a flight list, and the airlines and airports that this filter offers.
import type { Choice } from '@/composables/forms/use-choices'
import type { Airport, Flight } from '@/shared/records/flight'
import type { FlightFilter } from '@/widgets/sheets/multi-list-select.vue'

/**
 * Returns a filter that only accepts flights from or to the airport with this code. If `code` has two airports, joined
 * by a comma, the flight must be between them. With `""` the filter accepts all flights.
 */
export const onlyAirport = (code: string): FlightFilter => ({
  hours: [],
  flights: [],
  port: { code },
  seat: { code: '' },
  codeShare: false,
  notStopFlag: false,
})

/** Returns whether anything is chosen in a filter. */
export const hasFilter = ({ hours, flights, port, seat, codeShare, notStopFlag }: FlightFilter): boolean =>
  Boolean(hours.length || flights.length || port.code || seat.code || codeShare || notStopFlag)

/** Returns the code of the airline, with which the flight's number begins. */
export const airlineOf = ({ flightNum }: Pick<Flight, 'flightNum'>): string => flightNum.slice(0, 2)

/** Returns the quarter of the day in which a flight departs, 1 to 4. */
const quarterOf = ({ dptTime }: Flight) => Math.floor(Number.parseInt(dptTime, 10) / 6) + 1

/**
 * Returns a function for `flights.filter(…)`: it accepts the flights that match all conditions of the filter. A
 * condition that isn't set accepts all flights.
 */
export const matchesFilter =
  ({ hours, flights, port, seat, codeShare, notStopFlag }: FlightFilter) =>
  (flight: Flight): boolean =>
    (!port.code || port.code.split(',').every((code) => [flight.dpt, flight.arr].includes(code))) &&
    // A flight without a list of classes may have any class.
    (!seat.code || !flight.seatItems || flight.seatItems.some(({ param2 }) => param2 === seat.code)) &&
    (!flights.length || flights.includes(airlineOf(flight))) &&
    (!codeShare || !flight.codeShare) &&
    (!notStopFlag || !flight.stopsNum) &&
    (!hours.length || hours.includes(quarterOf(flight)))

/**
 * Returns an airline as a choice of the filter, with its logo. `name` is the short name in the code tables: two
 * characters (东晨 → 东晨航空), or one that ends in 航 (北岭航 → 北岭航空).
 */
export const airlineChoice = (code: string, name: string): Choice<string> => ({
  code,
  name: name + (name.length === 2 ? '航空' : '空'),
  img: /^[A-Z\d]{2}$/i.test(code) ? `assets:fly_${code}.png` : '',
})

/**
 * Returns the airports as choices of the filter, without those of cities that have only one. `cities` has a list for
 * each city, with its airports.
 */
export const airportChoices = (cities: Airport[][]): Choice<string>[] =>
  cities
    .filter((airports) => airports.length > 1)
    .flat()
    .map(({ airportCode, airportShortName }) => ({ code: airportCode, name: airportShortName }))
