// What a booked ticket can be changed to. The server offers every cabin of a flight by itself.
import { seatItemsOf } from '@/rules/flights/cabins'
import type { DataOf } from '@/shared/operations'
import type { ChangeSegment, FlightTimes } from '@/shared/records/flight'

type Offer = DataOf<'flyChangeFlight'>

const marks = ['flightNum', 'deptDate', 'arrDate', 'dptTime', 'arrTime'] as const
const isSameFlight = (one: FlightTimes, other: FlightTimes) =>
  marks.every((mark) => one[mark] === other[mark])

/** All passengers of an order are offered the same. */
const segmentsOf = ({ passengers }: Partial<Offer>): ChangeSegment[] =>
  passengers?.[0]?.tgqReasons?.[0]?.changeFlightSegmentList ?? []

export const cabinsOffered = (offer: Partial<Offer>, flight: FlightTimes | undefined): ChangeSegment[] =>
  segmentsOf(offer).filter((segment) => flight && isSameFlight(segment, flight))

/** Each flight once, with the fare of the cabin that is told first. */
export const flightsOffered = (offer: Partial<Offer>) =>
  segmentsOf(offer)
    .filter((segment, place, all) => all.findIndex((other) => isSameFlight(other, segment)) === place)
    .map((segment) => ({
      ...segment,
      barePrice: segment.parPrice,
      discount: segment.planeDiscount,
      meal: false,
      seatItems: seatItemsOf(cabinsOffered(offer, segment)),
    }))
