// Flights, flight orders, and changes and refunds of tickets (`rech` in the API).
import type { CodeOf } from './code'

export const FlightOrderState = {
  sending: '18',
  notSent: '19',
  /** waits for an approver */
  open: '20',
  ticketing: '21',
  ticketed: '22',
  /** The user has applied for a change or a refund of tickets. */
  changed: '23',
  cancelled: '24',
  notTicketed: '25',
  rejected: '26',
  ended: '27',
  notPaid: '28',
} as const
export type FlightOrderState = CodeOf<typeof FlightOrderState>

/** The two kinds of `rech`: changes and refunds of tickets. */
export const RechType = { change: '1', refund: '2' } as const
export type RechType = CodeOf<typeof RechType>
export type RechKind = keyof typeof RechType

/** The state of an application for a change or refund. */
export const RechState = {
  sending: '18',
  notSent: '19',
  /** A change waits for an approver, a refund for the airline. */
  open: '20',
  /** The airline is processing the change or refund. */
  accepted: '21',
  done: '22',
  failed: '23',
  rejected: '24',
} as const
export type RechState = CodeOf<typeof RechState>

/** The states in the history of a ticket's changes and refunds. `paidBack`: the user has received the refund. */
export const RechStepState = { ...RechState, paidBack: '25' } as const
export type RechStepState = CodeOf<typeof RechStepState>

/** Whether refunded tickets had been changed to another flight (`changed`) or not (`booked`). */
export const RefundAction = { booked: '3', changed: '6' } as const
export type RefundAction = CodeOf<typeof RefundAction>

/** Whether a passenger is an adult or a child. Booking requests contain a `TravellerType` instead. */
export const PassengerType = { adult: '0', child: '1' } as const
export type PassengerType = CodeOf<typeof PassengerType>

/** Whether a frequent passenger is an adult or a child. Booking requests use these codes too. */
export const TravellerType = { adult: 0, child: 1 } as const
export type TravellerType = CodeOf<typeof TravellerType>

export const CabinType = { economy: '0', first: '1', business: '2' } as const
export type CabinType = CodeOf<typeof CabinType>

/** The cabin classes in the filter of a flight list. The codes differ from those in `CabinType`. */
export const CabinFilter = { first: '1', business: '2', economy: '3' } as const
export type CabinFilter = CodeOf<typeof CabinFilter>

/** Whether the city picker lists a city among the popular ones. */
export const HotCity = { no: '', yes: 'H' } as const
export type HotCity = CodeOf<typeof HotCity>

/** The source of a fare. BSP fares aren't sold in the last hour before departure. */
export const PolicyType = { bsp: 'BSP', b2b: 'B2B' } as const
export type PolicyType = CodeOf<typeof PolicyType>
