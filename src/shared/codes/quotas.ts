// What a person may spend on meals, requests for more, and the coming journeys of the workbench.
import type { CodeOf } from './code'

export const QuotaState = { open: '1', passed: '2', rejected: '3' } as const
export type QuotaState = CodeOf<typeof QuotaState>

/** Which way the money goes. */
export const Movement = { spent: 'D', received: 'A' } as const
export type Movement = CodeOf<typeof Movement>

export const JourneyKind = { flight: '5', hotel: '6' } as const
export type JourneyKind = CodeOf<typeof JourneyKind>
