// Consumption records, which become the lines of a claim.
import type { CodeOf } from './code'

/** REIM_ITEM: kinds of cost. Travel standards know a seat and a night by them too. */
export const CostKind = {
  flight: '11',
  train: '12',
  /** by coach or ship */
  coach: '13',
  /** the use of a car */
  car: '14',
  courier: '15',
  allowance: '16',
  office: '17',
  phone: '18',
  localTravel: '19',
  meal: '20',
  insurance: '21',
  /** the fee for a ticket that was changed or given back */
  ticketChange: '22',
  handling: '23',
  stay: '30',
  welfare: '31',
  training: '32',
  repair: '33',
  other: '99',
} as const
export type CostKind = CodeOf<typeof CostKind>

/** Kinds that lead there and back. */
export const journeys = [CostKind.flight, CostKind.train, CostKind.coach] as const
/** Somebody may have been taken along for nothing. */
export const freeKinds = [...journeys, CostKind.car] as const
/** What people are booked for, within their travel standard. */
export type BookedKind = typeof CostKind.flight | typeof CostKind.stay

/** Who has paid. */
export const Payer = { company: '0', person: '1' } as const
export type Payer = CodeOf<typeof Payer>

/** Whether a record, or its kind of cost alone, may still be changed. */
export const ChangeState = { locked: 0, open: 1 } as const
export type ChangeState = CodeOf<typeof ChangeState>

/** A record that the system has noted, until its user saves it. */
export const AutoState = { none: '', noted: '1', saved: '2' } as const
export type AutoState = CodeOf<typeof AutoState>

/** Whether a colleague has handed the record over. */
export const Delegation = { none: '', handedOver: '1' } as const
export type Delegation = CodeOf<typeof Delegation>

/** Whether a record has all that a claim asks for. */
export const FillState = { incomplete: '0', complete: '1' } as const
export type FillState = CodeOf<typeof FillState>

/** Which day the list of records follows. */
export const RecordOrder = { created: '1', spent: '2' } as const
export type RecordOrder = CodeOf<typeof RecordOrder>
