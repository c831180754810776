import type { CodeOf } from './code'

export const MatterState = {
  draft: '10',
  /** waits for an approver */
  open: '20',
  cancelled: '24',
  /** An approver has rejected the application. The applicant can resubmit it if it is for a trip. */
  sentBack: '26',
  passed: '90',
  voided: '95',
} as const
export type MatterState = CodeOf<typeof MatterState>

/** The types of matters (code table MATTER_TYPE). Trip applications are one of them. */
export const MatterType = { trip: '10', purchase: '20', seal: '30', other: '40' } as const
export type MatterType = CodeOf<typeof MatterType>

/** Tabs of the list of the user's trip applications. */
export const TripTab = {
  all: '1',
  open: MatterState.open,
  passed: MatterState.passed,
  sentBack: MatterState.sentBack,
} as const
export type TripTab = CodeOf<typeof TripTab>

/** Whether a journey is the way there, the way back, or one in between (code table TRIP_DIR). */
export const TripDirection = { there: '1', back: '2', between: '3' } as const
export type TripDirection = CodeOf<typeof TripDirection>

/** The means of transport for a journey (code table TRIP_METHOD). */
export const TripMethod = { plane: '1', train: '2', car: '3' } as const
export type TripMethod = CodeOf<typeof TripMethod>

/** The `matterNo` of a journey whose application hasn't been submitted yet. */
export const unsubmittedMatterNo = '0'

/** Whether a trip application also applies for a loan. */
export const TripLoan = { none: '0', wanted: '1' } as const
export type TripLoan = CodeOf<typeof TripLoan>
