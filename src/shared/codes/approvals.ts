// Applications on their way through approval.
import type { CodeOf } from './code'

/** Trips are matters, and changes of flights are flights. */
export const ApplyType = { loan: '1', claim: '2', matter: '3', quota: '4', flight: '5', hotel: '6' } as const
export type ApplyType = CodeOf<typeof ApplyType>

/** What tells a flight change from a flight order. */
export const FlightTask = { change: '1' } as const
export type FlightTask = CodeOf<typeof FlightTask>

/** How many minutes an order waits for a decision. */
export const decisionTime = { flight: 15, hotel: 30 } as const

/** What an approver decides. */
export const Attitude = { reject: 0, approve: 1 } as const
export type Attitude = CodeOf<typeof Attitude>

/** What somebody other than its applicant does with an application that he opens. */
export const Role = { decides: '0', reads: '1' } as const
export type Role = CodeOf<typeof Role>

/** Which of a user's loans, claims or matters a list shows. */
export const ApplicationTab = { all: '0', underWay: '1', done: '2', sentBack: '3' } as const
export type ApplicationTab = CodeOf<typeof ApplicationTab>

/** How a step of an approval has ended. */
export const StepResult = { none: '', rejected: '0', passed: '1', submitted: '2' } as const
export type StepResult = CodeOf<typeof StepResult>

export const StepState = { waiting: '0', finished: '1' } as const
export type StepState = CodeOf<typeof StepState>

/** Who decides in a step: the department that bears the costs, a superior, a chosen person or department. */
export const StepExecutor = { costs: 'COST', superior: 'APRL', person: 'DESU', department: 'DESD' } as const
export type StepExecutor = CodeOf<typeof StepExecutor>
