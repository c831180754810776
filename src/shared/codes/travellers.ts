// What the company pays for, and whether somebody is booked within that.
import type { CodeOf } from './code'

/** What the travel standard says of what somebody is to be booked for. */
export const Verdict = { within: 0, over: 1 } as const
export type Verdict = CodeOf<typeof Verdict>

/** The same as orders keep it. */
export const StoredVerdict = { within: '0', over: '1' } as const
export type StoredVerdict = CodeOf<typeof StoredVerdict>

/** Whether a travel standard says something of hotels, flights, allowances or meals. */
export const StandardState = { none: '0', set: '1' } as const
export type StandardState = CodeOf<typeof StandardState>

/** The classes in which somebody may fly. */
export const StandardCabin = { economy: '1', business: '2', first: '3' } as const
export type StandardCabin = CodeOf<typeof StandardCabin>
