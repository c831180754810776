// Insurance that is sold with flight tickets.
import type { CodeOf } from './code'

/** Against accidents, delays, or both. */
export const InsuranceType = { accident: '1', delay: '6', combined: '7' } as const
export type InsuranceType = CodeOf<typeof InsuranceType>
