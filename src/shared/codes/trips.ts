// Business trips and other matters.
import type { CodeOf } from './code'

export const MatterState = {
  draft: '10',
  /** waits for an approver */
  open: '20',
  cancelled: '24',
  /** may be filled in anew */
  sentBack: '26',
  passed: '90',
  voided: '95',
} as const
export type MatterState = CodeOf<typeof MatterState>

/** MATTER_TYPE */
export const MatterType = { trip: '10', purchase: '20', seal: '30', other: '40' } as const
export type MatterType = CodeOf<typeof MatterType>

/** Which of a user's trips a list shows. */
export const TripTab = {
  all: '1',
  open: MatterState.open,
  passed: MatterState.passed,
  sentBack: MatterState.sentBack,
} as const
export type TripTab = CodeOf<typeof TripTab>

/** TRIP_DIR */
export const TripDirection = { there: '1', back: '2', between: '3' } as const
export type TripDirection = CodeOf<typeof TripDirection>

/** TRIP_METHOD */
export const TripMethod = { plane: '1', train: '2', car: '3' } as const
export type TripMethod = CodeOf<typeof TripMethod>

/** Stands in a trip until it belongs to an application. */
export const noMatter = '0'

/** Whether a trip comes with a loan. */
export const TripLoan = { none: '0', wanted: '1' } as const
export type TripLoan = CodeOf<typeof TripLoan>
