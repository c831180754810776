import type { CodeOf } from './code'

/** The risks that an insurance covers: accidents, flight delays, or both. */
export const InsuranceType = { accident: '1', delay: '6', combined: '7' } as const
export type InsuranceType = CodeOf<typeof InsuranceType>
export const insuranceNames: Record<InsuranceType, string> = {
  [InsuranceType.accident]: '航空意外险',
  [InsuranceType.delay]: '航空延误险',
  [InsuranceType.combined]: '航空组合险',
}

export const PolicyState = {
  /** The insurer has three codes for a policy in progress: `underWay`, `underWayB` and `underWayC`. */
  underWay: '0',
  underWayB: '01',
  underWayC: '101',
  failed: '10',
  inForce: '11',
  ended: '12',
  refunded: '13',
  cancelled: '14',
  refunding: '15',
} as const
export type PolicyState = CodeOf<typeof PolicyState>
