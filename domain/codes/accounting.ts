// Accounting information: the projects, contracts, units and departments to which costs are charged.
import type { CodeOf } from './code'

/** The forms that can ask for accounting information. */
export const Scene = { trips: '1', orders: '2', records: '3', loans: '4' } as const
export type Scene = CodeOf<typeof Scene>

/** The company's settings for accounting information. Each setting is a list of forms (`Scene`). */
export const SceneSetting = {
  /** the forms that ask for accounting values, such as a project */
  values: 'ORG_ACCOUNTING_CONFIG',
  /** the forms that ask for the cost department */
  department: 'ORG_COST_ATTRIBUTION_DEPARTMENT_CONFIG',
} as const
export type SceneSetting = CodeOf<typeof SceneSetting>

/** Whether accounting information, such as a project or a cost centre, is still in use. */
export const AccountingState = { ended: '0', current: '1' } as const
export type AccountingState = CodeOf<typeof AccountingState>

/** Whether the user must choose a value for an accounting type, such as a project for the type 项目. */
export const Requirement = { optional: '0', required: '1' } as const
export type Requirement = CodeOf<typeof Requirement>

/** Whether the company's employees can choose a cost kind. */
export const CostKindState = { closed: '0', open: '1' } as const
export type CostKindState = CodeOf<typeof CostKindState>
