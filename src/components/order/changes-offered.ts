// The flights and cabins to which a booked ticket can be changed. The server returns a segment for each cabin.
import type { DataOf } from '#domain/operations'
import type { ChangeSegment, FlightTimes } from '#domain/records/flight'
import { seatItemsOf } from '#domain/rules/flights/cabins'

type Offer = DataOf<'flyChangeFlight'>

const flightFields = ['flightNum', 'deptDate', 'arrDate', 'dptTime', 'arrTime'] as const
const isSameFlight = (one: FlightTimes, other: FlightTimes) =>
  flightFields.every((field) => one[field] === other[field])

/** Returns the segments for the first passenger: they are the same for all passengers. */
const segmentsOf = ({ passengers }: Partial<Offer>): ChangeSegment[] =>
  passengers?.[0]?.tgqReasons?.[0]?.changeFlightSegmentList ?? []

/** Returns the cabins of `flight` to which a ticket can be changed; `[]` without a flight. */
export const cabinsOffered = (offer: Partial<Offer>, flight: FlightTimes | undefined): ChangeSegment[] =>
  segmentsOf(offer).filter((segment) => flight && isSameFlight(segment, flight))

/**
 * Returns the flights to which a ticket can be changed, as rows for the list of flights. Each row has the fare of the
 * flight's first cabin in `offer`, which needn't be the cheapest.
 */
export const flightsOffered = (offer: Partial<Offer>) =>
  segmentsOf(offer)
    .filter((segment, index, all) => all.findIndex((other) => isSameFlight(other, segment)) === index)
    .map((segment) => ({
      ...segment,
      barePrice: segment.parPrice,
      discount: segment.planeDiscount,
      meal: false,
      seatItems: seatItemsOf(cabinsOffered(offer, segment)),
    }))
