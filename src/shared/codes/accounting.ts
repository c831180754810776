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
export const AccountingState = { ended: '0', current: '1' } as const
export type AccountingState = CodeOf<typeof AccountingState>

/** Whether a form must have a value of an accounting type. */
export const Requirement = { optional: '0', required: '1' } as const
export type Requirement = CodeOf<typeof Requirement>

/** Whether a kind of cost may be chosen. */
export const CostKindState = { closed: '0', open: '1' } as const
export type CostKindState = CodeOf<typeof CostKindState>
