// Which flights of a day a list shows, and what its filter offers.
import type { Choice } from '@/composables/forms/use-choices'
import type { Airport, Flight } from '@/shared/records/flight'
import type { FlightFilter } from '@/widgets/sheets/multi-list-select.vue'

/** Nothing but the airports that the search itself was narrowed to: one, or one at each end, joined by a comma. */
export const onlyAirport = (code: string): FlightFilter => ({
  hours: [],
  flights: [],
  port: { code },
  seat: { code: '' },
  codeShare: false,
  notStopFlag: false,
})

export const isNarrow = ({ hours, flights, port, seat, codeShare, notStopFlag }: FlightFilter): boolean =>
  Boolean(hours.length || flights.length || port.code || seat.code || codeShare || notStopFlag)

export const airlineOf = ({ flightNum }: Pick<Flight, 'flightNum'>): string => flightNum.slice(0, 2)

/** 1 to 4: the quarter of the day in which it leaves. */
const quarterOf = ({ dptTime }: Flight) => Math.floor(Number.parseInt(dptTime, 10) / 6) + 1

export const fits =
  ({ hours, flights, port, seat, codeShare, notStopFlag }: FlightFilter) =>
  (flight: Flight): boolean =>
    (!port.code || port.code.split(',').every((code) => [flight.dpt, flight.arr].includes(code))) &&
    // A flight that doesn't tell its classes may have any.
    (!seat.code || !flight.seatItems || flight.seatItems.some(({ param2 }) => param2 === seat.code)) &&
    (!flights.length || flights.includes(airlineOf(flight))) &&
    (!codeShare || !flight.codeShare) &&
    (!notStopFlag || !flight.stopsNum) &&
    (!hours.length || hours.includes(quarterOf(flight)))

/** 东晨航空, 北岭航空: names in the code tables may end in 航 already. */
export const airlineChoice = (code: string, name: string): Choice<string> => ({
  code,
  name: name + (name.length === 2 ? '航空' : '空'),
  img: /^[A-Z\d]{2}$/i.test(code) ? `assets:fly_${code}.png` : '',
})

/** The airports of both cities; where a city has only one there is nothing to choose. */
export const airportChoices = (cities: Airport[][]): Choice<string>[] =>
  cities
    .filter((airports) => airports.length > 1)
    .flat()
    .map(({ airportCode, airportShortName }) => ({ code: airportCode, name: airportShortName }))
