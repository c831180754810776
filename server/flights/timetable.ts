// The timetable of all flights. It is calculated, not stored: each route has the same ten flights every day.
import { CabinType, PolicyType } from '#domain/codes/flights'
import { dayText, twoDigits } from '#domain/dates'
import type {
  ChangedFlight,
  ChangeSegment,
  Flight,
  FlightCabin,
  FlightCabins,
  FlightTimes,
} from '#domain/records/flight'
import { seatItemsOf } from '#domain/rules/flights/cabins'
import { addDays, daysBetween, parseMoment, type Clock } from '../clock'
import { ApiError } from '../responses'
import { flightCity, type FlightCity } from '../seed/flight-cities'

/** the airport tax of an adult's ticket, in yuan */
export const airportCharge = 50
/** the fuel tax of an adult's ticket, in yuan */
export const fuelCharge = 20

interface Departure {
  airline: 'XA' | 'XB' | 'XC'
  time: string
  /** the cheapest economy fare, as a share of the full fare: 0.55 is 55% */
  discount: number
  meal?: boolean
  stops?: number
  codeShare?: boolean
  fromSecondAirport?: boolean
  toSecondAirport?: boolean
  otherPlane?: boolean
  economyOnly?: boolean
}

const departures: Departure[] = [
  { airline: 'XA', time: '05:50', discount: 0.55, economyOnly: true },
  { airline: 'XB', time: '07:30', discount: 0.75, meal: true },
  { airline: 'XA', time: '08:30', discount: 0.85, meal: true },
  { airline: 'XC', time: '10:15', discount: 0.6, stops: 1 },
  { airline: 'XB', time: '12:40', discount: 0.7, fromSecondAirport: true },
  { airline: 'XA', time: '14:20', discount: 0.65, codeShare: true },
  { airline: 'XC', time: '16:05', discount: 0.8, toSecondAirport: true },
  { airline: 'XB', time: '18:30', discount: 1, otherPlane: true },
  { airline: 'XA', time: '20:45', discount: 0.5 },
  { airline: 'XC', time: '23:10', discount: 0.45, economyOnly: true },
]

/** The factor for the reduced fare (cabin Q) on each weekday, from Sunday to Saturday: 0.9 makes it 10% cheaper. */
const dayFactors = [1, 0.9, 0.9, 0.95, 1, 1.1, 1]

export const cabinNames: Record<CabinType, string> = {
  [CabinType.economy]: '经济舱',
  [CabinType.first]: '头等舱',
  [CabinType.business]: '商务舱',
}

/** One flight on one day. */
export interface TimetableFlight {
  /** the flight's key, such as PEK.SHA.2024-05-01.XA1303 */
  ext: string
  from: FlightCity
  to: FlightCity
  times: FlightTimes
  meal: boolean
  cabins: FlightCabin[]
}

export interface Seat {
  flight: TimetableFlight
  cabin: FlightCabin
}

/** Returns the cabins of a flight, the cheapest first. `full` is the full economy fare. */
function cabinsOf(full: number, { discount, economyOnly }: Departure, dayFactor: number): FlightCabin[] {
  const reduced = 10 * Math.round((full * discount * dayFactor) / 10)
  const cabins = [
    { cabin: 'Q', cabinType: CabinType.economy, discount, parPrice: reduced, policyType: PolicyType.bsp },
    { cabin: 'Y', cabinType: CabinType.economy, discount: 1, parPrice: full, policyType: PolicyType.b2b },
    {
      cabin: 'C',
      cabinType: CabinType.business,
      discount: 1,
      parPrice: full * 2,
      policyType: PolicyType.b2b,
    },
    { cabin: 'F', cabinType: CabinType.first, discount: 1, parPrice: full * 3, policyType: PolicyType.bsp },
  ]
  return cabins
    .filter(({ cabin, cabinType }) =>
      cabin === 'Q' ? discount < 1 : cabinType === CabinType.economy || !economyOnly,
    )
    .map(({ policyType, ...cabin }) => {
      const rule = (fee: string) =>
        cabin.cabin === 'Q' ? `起飞前每次收取票面价10%的${fee}。` : `起飞前免${fee}。`
      return {
        ...cabin,
        settlePrice: cabin.parPrice - 10,
        cabinExt: cabin.cabin,
        changeRule: rule('改签费'),
        returnRule: rule('退票费'),
        policyData: { policyType },
      }
    })
}

/**
 * Returns one of the ten flights between two cities on a day such as "2024-05-01". `index` 0 is the earliest flight, 9
 * the latest. The flight may have departed already.
 */
export function flightAt(from: FlightCity, to: FlightCity, deptDate: string, index: number): TimetableFlight {
  const departure = departures[index]!
  const [a, b] = [from.position, to.position]
  const minutes = 90 + 5 * (((a + b) * 7) % 31) + (departure.stops ? 60 : 0)
  const [hour = 0, minute = 0] = departure.time.split(':').map(Number)
  const arrival = hour * 60 + minute + minutes

  const flightNum = `${departure.airline}${10 + ((5 * a + 3 * b) % 90)}${twoDigits(index + 1)}`
  const dpt = from.airports[departure.fromSecondAirport ? 1 : 0] ?? from.airports[0]!
  const arr = to.airports[departure.toSecondAirport ? 1 : 0] ?? to.airports[0]!
  const ext = [dpt.airportCode, arr.airportCode, deptDate, flightNum].join('.')
  const full = 800 + 40 * (((a + b) * 6) % 21)
  const cabins = cabinsOf(full, departure, dayFactors[parseMoment(deptDate)!.getUTCDay()]!)

  const times: FlightTimes = {
    flightNum,
    dpt: dpt.airportCode,
    arr: arr.airportCode,
    deptDate,
    arrDate: addDays(deptDate, Math.floor(arrival / 1440)),
    dptTime: departure.time,
    arrTime: `${twoDigits(Math.floor(arrival / 60) % 24)}:${twoDigits(arrival % 60)}`,
    dptAirport: dpt.airportShortName,
    arriAirport: arr.airportShortName,
    dptTerminal: from.hot ? 'T2' : '',
    arrTerminal: to.hot ? 'T1' : '',
    flightTime: `${Math.floor(minutes / 60)}小时${minutes % 60}分`,
    stopsNum: departure.stops ?? 0,
    planeName: departure.otherPlane ? '其他机型' : '窄体客机',
    planeShort: '320',
    planeType: '中型机',
    codeShare: Boolean(departure.codeShare),
  }
  return { ext, from, to, times, meal: Boolean(departure.meal), cabins }
}

/** Returns all flights of a day from one city to another. 包头 (BAV) has none, to try the pages with an empty list. */
function flightsOf(dptCity: string, arrCity: string, day: string): TimetableFlight[] {
  const [from, to] = [flightCity(dptCity), flightCity(arrCity)]
  if (!from || !to || from === to || [from.code, to.code].includes('BAV')) return []
  return departures.map((_, index) => flightAt(from, to, day, index))
}

/**
 * Returns whether flights on this day can be booked: today and the next 90 days. False if `day` doesn't have the format
 * "2024-05-01".
 */
export function isBookableDay(clock: Clock, day: string): boolean {
  const moment = parseMoment(day)
  if (!moment || dayText(moment) !== day) return false
  return day >= clock.today() && daysBetween(clock.today(), day) <= 90
}

/**
 * Returns the flights of a day from one city to another, without departed ones. `dptCity` and `arrCity` are codes of
 * cities or airports; the code of an airport stands for all airports of its city. Returns [] if a code is unknown or
 * the day can't be booked (see `isBookableDay`).
 */
export const flightsToSell = (clock: Clock, dptCity: string, arrCity: string, day: string) =>
  isBookableDay(clock, day)
    ? flightsOf(dptCity, arrCity, day).filter(
        ({ times: { deptDate, dptTime } }) => `${deptDate} ${dptTime}:00` > clock.time(),
      )
    : []

/**
 * Returns the flight and the cabin of a `flightId` such as PEK.SHA.2024-05-01.XA1303.Q. Throws an error for the user if
 * the flight or the cabin doesn't exist, or if the flight can't be booked any more.
 */
export function seatToSell(clock: Clock, flightId: string): Seat {
  const cabinDot = flightId.lastIndexOf('.')
  const [dpt = '', arr = '', day = ''] = flightId.split('.')
  const flight = flightsToSell(clock, dpt, arr, day).find(({ ext }) => ext === flightId.slice(0, cabinDot))
  const cabin = flight?.cabins.find((cabin) => cabin.cabin === flightId.slice(cabinDot + 1))
  if (!flight || !cabin) throw new ApiError('航班已售完，请重新查询')
  return { flight, cabin }
}

/** Converts a flight for the list of search results, with its cheapest fare and its cabin classes (`seatItems`). */
export function toFlightRow({ times, meal, cabins }: TimetableFlight): Flight {
  const { parPrice: barePrice, discount, cabinType } = cabins[0]!
  return {
    ...times,
    barePrice,
    discount,
    cabinType,
    meal,
    seatItems: seatItemsOf(cabins),
  }
}

/** Converts a flight for the page where the user chooses one of its cabins. */
export const toFlightCabins = ({ ext, times, meal, cabins }: TimetableFlight): FlightCabins => ({
  ...times,
  meal,
  planetype: times.planeType,
  arf: airportCharge,
  tof: fuelCharge,
  ext,
  flightNo: times.flightNum,
  oriDepTime: `${times.deptDate} ${times.dptTime}:00`,
  oriArriTime: `${times.arrDate} ${times.arrTime}:00`,
  flightCabins: cabins,
})

/** Converts a flight and its cabin for the list of flights to which a ticket can be changed. */
export const toChangeSegment = ({ flight, cabin }: Seat): ChangeSegment => ({
  ...flight.times,
  carrier: flight.times.flightNum.slice(0, 2),
  planeDiscount: cabin.discount,
  cabinType: cabin.cabinType,
  cabin: cabin.cabin,
  parPrice: cabin.parPrice,
  ext: `${flight.ext}.${cabin.cabin}`,
})

/** Returns the departure time of a booked flight, such as "2024-05-01 08:30:00". */
export const departureOf = ({ depDate, depTime }: ChangedFlight) =>
  `${depDate} ${depTime.slice(0, 2)}:${depTime.slice(2)}:00`
/** Returns whether a booked flight had departed by the time `at`, such as "2024-05-01 08:30:00". */
export const hasDeparted = (flight: ChangedFlight, at: string) => departureOf(flight) <= at

/**
 * Converts a flight and its cabin to the record of a booked flight: the `segment` of a new order, or the `target` of a
 * change.
 */
export const toOrderSegment = (orderNo: string, { flight, cabin }: Seat): ChangedFlight => ({
  orderNo,
  flightId: `${flight.ext}.${cabin.cabin}`,
  flightNo: flight.times.flightNum,
  seatClass: cabin.cabin,
  seatClassName: cabinNames[cabin.cabinType],
  seatDiscount: cabin.discount < 1 ? String(Math.round(cabin.discount * 100) / 10) : '1',
  meal: flight.meal ? '有餐食' : '',
  planeType: flight.times.planeType,
  depCode: flight.times.dpt,
  arrCode: flight.times.arr,
  depName: flight.from.name,
  arrName: flight.to.name,
  depDate: flight.times.deptDate,
  arrDate: flight.times.arrDate,
  depTime: flight.times.dptTime.replace(':', ''),
  arrTime: flight.times.arrTime.replace(':', ''),
  orgJetquay: flight.times.dptTerminal,
  dstJetquay: flight.times.arrTerminal,
  stopNum: flight.times.stopsNum,
  changeRule: cabin.changeRule,
  returnRule: cabin.returnRule,
})
