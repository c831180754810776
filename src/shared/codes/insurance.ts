// Insurance that is sold with flight tickets.
import type { CodeOf } from './code'

/** Against accidents, delays, or both. */
export const InsuranceType = { accident: '1', delay: '6', combined: '7' } as const
export type InsuranceType = CodeOf<typeof InsuranceType>

export const PolicyState = {
  /** the insurer has two further codes for the same */
  underWay: '0',
  underWayB: '01',
  underWayC: '101',
  failed: '10',
  inForce: '11',
  ended: '12',
  givenBack: '13',
  cancelled: '14',
  beingGivenBack: '15',
} as const
export type PolicyState = CodeOf<typeof PolicyState>
