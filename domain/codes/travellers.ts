// The travel standard: what the company pays for on business trips, and whether a booking is within this standard.
import type { CodeOf } from './code'

/** Whether a booking is within a person's travel standard. */
export const Verdict = { within: 0, over: 1 } as const
export type Verdict = CodeOf<typeof Verdict>

/** Whether an order is within the travel standard. The codes are texts, while those in `Verdict` are numbers. */
export const StoredVerdict = { within: '0', over: '1' } as const
export type StoredVerdict = CodeOf<typeof StoredVerdict>

/** Whether the travel standard has a rule for hotels, flights, allowances or meals. */
export const StandardState = { none: '0', set: '1' } as const
export type StandardState = CodeOf<typeof StandardState>

/** The cabin classes in a travel standard. The codes differ from those in `CabinType`. */
export const StandardCabin = { economy: '1', business: '2', first: '3' } as const
export type StandardCabin = CodeOf<typeof StandardCabin>
