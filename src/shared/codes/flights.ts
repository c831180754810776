// Flights, their orders, and what became of the tickets.
import type { CodeOf } from './code'

export const FlightOrderState = {
  sending: '18',
  notSent: '19',
  /** waits for an approver */
  open: '20',
  ticketing: '21',
  ticketed: '22',
  /** some of its tickets were changed or given back, or are to be */
  changed: '23',
  cancelled: '24',
  notTicketed: '25',
  rejected: '26',
  ended: '27',
  notPaid: '28',
} as const
export type FlightOrderState = CodeOf<typeof FlightOrderState>

/** A change of tickets, or their refund. */
export const RechType = { change: '1', refund: '2' } as const
export type RechType = CodeOf<typeof RechType>
export type RechKind = keyof typeof RechType

export const RechState = {
  sending: '18',
  notSent: '19',
  /** waits for an approver */
  open: '20',
  /** the airline has it */
  accepted: '21',
  done: '22',
  failed: '23',
  rejected: '24',
} as const
export type RechState = CodeOf<typeof RechState>

/** The steps of a ticket's history: the refund itself stays done when the money comes. */
export const RechStepState = { ...RechState, paidBack: '25' } as const
export type RechStepState = CodeOf<typeof RechStepState>

/** What is given back: tickets as they were booked, or some that had been changed. */
export const RefundAction = { booked: '3', changed: '6' } as const
export type RefundAction = CodeOf<typeof RefundAction>

/** Also whose rules of a fare are asked for. */
export const PassengerType = { adult: '0', child: '1' } as const
export type PassengerType = CodeOf<typeof PassengerType>

/** The same of a frequent passenger, and of whom is being booked. */
export const TravellerType = { adult: 0, child: 1 } as const
export type TravellerType = CodeOf<typeof TravellerType>

export const CabinType = { economy: '0', first: '1', business: '2' } as const
export type CabinType = CodeOf<typeof CabinType>

/** The same classes as the filter of a list calls them. */
export const CabinFilter = { first: '1', business: '2', economy: '3' } as const
export type CabinFilter = CodeOf<typeof CabinFilter>

export const HotCity = { no: '', yes: 'H' } as const
export type HotCity = CodeOf<typeof HotCity>

/** Where a fare comes from. */
export const PolicyType = { bsp: 'BSP', b2b: 'B2B' } as const
export type PolicyType = CodeOf<typeof PolicyType>
