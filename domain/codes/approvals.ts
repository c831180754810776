import type { CodeOf } from './code'

/** The kinds of application that need an approval. Trips are `matter`, and changes of flight tickets are `flight`. */
export const ApplyType = { loan: '1', claim: '2', matter: '3', quota: '4', flight: '5', hotel: '6' } as const
export type ApplyType = CodeOf<typeof ApplyType>

/** The `extAttr` of an approval task for the change of a ticket. Tasks for new flight orders have no `extAttr`. */
export const FlightTask = { change: '1' } as const
export type FlightTask = CodeOf<typeof FlightTask>

/** How many minutes an approver has to decide on an order. */
export const decisionMinutes = { flight: 15, hotel: 30 } as const

/**
 * The kinds of countdown. `flight` and `hotel` show how long the approver can still decide on an order, `remaining`
 * shows a time that the caller passes.
 */
export const CountDown = { flight: 1, hotel: 2, remaining: 3 } as const
export type CountDown = CodeOf<typeof CountDown>

/** An approver's decision. */
export const Attitude = { reject: 0, approve: 1 } as const
export type Attitude = CodeOf<typeof Attitude>

/** Whether the user opens an application to decide on it as its approver, or only to read it. */
export const Role = { decides: '0', reads: '1' } as const
export type Role = CodeOf<typeof Role>

/** Tabs of the lists of the user's own loans, claims and matters. */
export const ApplicationTab = { all: '0', underWay: '1', done: '2', sentBack: '3' } as const
export type ApplicationTab = CodeOf<typeof ApplicationTab>

/**
 * The result of an approval step. An approval begins with the applicant's submission, which has the result `submitted`.
 * Steps without a decision have `none`.
 */
export const StepResult = { none: '', rejected: '0', passed: '1', submitted: '2' } as const
export type StepResult = CodeOf<typeof StepResult>

export const StepState = { waiting: '0', finished: '1' } as const
export type StepState = CodeOf<typeof StepState>

/** The kinds of approvers for an approval step: the cost department, a superior, or a certain person or department. */
export const StepExecutor = { costs: 'COST', superior: 'APRL', person: 'DESU', department: 'DESD' } as const
export type StepExecutor = CodeOf<typeof StepExecutor>
