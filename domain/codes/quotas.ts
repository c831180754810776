// Codes for the meal quota, and for the upcoming journeys on the workbench.
import type { CodeOf } from './code'

export const QuotaState = { open: '1', passed: '2', rejected: '3' } as const
export type QuotaState = CodeOf<typeof QuotaState>

/** Whether a transaction spends from the quota or adds to it. */
export const Movement = { spent: 'D', received: 'A' } as const
export type Movement = CodeOf<typeof Movement>

export const JourneyKind = { flight: '5', hotel: '6' } as const
export type JourneyKind = CodeOf<typeof JourneyKind>
