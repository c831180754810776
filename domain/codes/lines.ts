// The codes of consumption records, such as their cost kinds. The records become the lines of a claim.
import type { CodeOf } from './code'

/** The cost kinds of consumption records (code table REIM_ITEM). */
export const CostKind = {
  flight: '11',
  train: '12',
  /** a ticket for a coach or a ship */
  coach: '13',
  car: '14',
  courier: '15',
  allowance: '16',
  office: '17',
  phone: '18',
  localTravel: '19',
  meal: '20',
  insurance: '21',
  /** the fee for changing or refunding a ticket */
  ticketChange: '22',
  handling: '23',
  stay: '30',
  welfare: '31',
  training: '32',
  repair: '33',
  other: '99',
} as const
export type CostKind = CodeOf<typeof CostKind>

/** The cost kinds that are journeys. Consumption records of these kinds have a `TripDirection`. */
export const journeyKinds = [CostKind.flight, CostKind.train, CostKind.coach] as const
/** The cost kinds whose consumption records can have the amount 0: the employee may have travelled for free. */
export const zeroCostKinds = [...journeyKinds, CostKind.car] as const
/** The cost kinds of bookings that are checked against the travel standard: flights and hotel nights. */
export type BookedKind = typeof CostKind.flight | typeof CostKind.stay

/**
 * Who has paid for a consumption record: the company, or the employee (`person`). Only what the employee has paid is
 * reimbursed.
 */
export const Payer = { company: '0', person: '1' } as const
export type Payer = CodeOf<typeof Payer>

/** Whether the user can change a consumption record or one of its fields. */
export const ChangeState = { locked: 0, open: 1 } as const
export type ChangeState = CodeOf<typeof ChangeState>

/** Whether the user or the system has created a consumption record, and whether the user has edited it since. */
export const AutoState = {
  /** The user has created the record, and hasn't edited it since. */
  none: '',
  /** The system has created the record, and the user hasn't edited it yet. */
  created: '1',
  /** The user has edited the record, no matter who created it. */
  saved: '2',
} as const
export type AutoState = CodeOf<typeof AutoState>

/** Whether a colleague has handed the consumption record over to the user, who then claims it. */
export const Delegation = { none: '', handedOver: '1' } as const
export type Delegation = CodeOf<typeof Delegation>

/** Whether a consumption record has all the data that it needs to be claimed. */
export const FillState = { incomplete: '0', complete: '1' } as const
export type FillState = CodeOf<typeof FillState>

/**
 * The date by which the list of consumption records is sorted: when a record was created, or when the money was spent.
 */
export const RecordSorting = { created: '1', spent: '2' } as const
export type RecordSorting = CodeOf<typeof RecordSorting>
