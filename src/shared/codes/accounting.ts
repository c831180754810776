// What costs are booked to.
import type { CodeOf } from './code'

/** The forms that may ask for accounting information. */
export const Scene = { trips: '1', orders: '2', records: '3', loans: '4' } as const
export type Scene = CodeOf<typeof Scene>

/** The settings that say in which scenes a company wants its own values, and the department that bears the cost. */
export const SceneSetting = {
  values: 'ORG_ACCOUNTING_CONFIG',
  department: 'ORG_COST_ATTRIBUTION_DEPARTMENT_CONFIG',
} as const
export type SceneSetting = CodeOf<typeof SceneSetting>

/** Of accounting types, their values and accounting units. */
export const Use = { ended: '0', current: '1' } as const
export type Use = CodeOf<typeof Use>

/** Whether a form must have a value of an accounting type. */
export const Need = { optional: '0', required: '1' } as const
export type Need = CodeOf<typeof Need>

/** Whether a kind of cost may be chosen. */
export const Offer = { closed: '0', open: '1' } as const
export type Offer = CodeOf<typeof Offer>
