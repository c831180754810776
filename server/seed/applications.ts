// Submits and decides the applications of the sample data, with the same workflow as real requests.
import { StepExecutor } from '#domain/codes/approvals'
import { isOneOf } from '#domain/codes/code'
import { LoanState } from '#domain/codes/loans'
import { isRejected } from '#domain/rules/applications'
import type { Step } from '../approvals/workflow'
import type { Org } from '../org'
import type { World } from '../world'

/** The fields of a sample loan, claim or trip that describe its approval. */
export interface SeedApproval<State extends LoanState = LoanState> {
  /** how many days before the server's start the application was submitted */
  days: number
  /** the state that the application has when the server starts */
  state: State
  /** the approvers after the applicant's director */
  furtherApprovers?: Step[]
  /** the last approver's comment, such as the reason for a rejection */
  opinion?: string
}

export const generalManager: Step = { name: '总经理审批', userId: 'u-1003', executor: StepExecutor.superior }
export const finance: Step = { name: '财务审批', userId: 'u-1004', executor: StepExecutor.department }

/**
 * Returns the approvers of an application, for `flow.start`: the applicant's director, then the `furtherApprovers`. The
 * applicant must have a director.
 */
export const routeFrom = (org: Org, applyBy: string, furtherApprovers: Step[]): Step[] => [
  { name: '部门经理审批', userId: org.staff(applyBy)!.director!.userId, executor: StepExecutor.superior },
  ...furtherApprovers,
]

/**
 * Creates the approval of the sample application `no`, with the decisions that fit its `state`. Does nothing for a
 * draft.
 *
 * Add the application to its table before the call. Set the application's state after the call, because decisions alone
 * don't lead to a state such as `paying`.
 */
export function seedApproval(
  { flow, clock, org }: World,
  no: string,
  applyBy: string,
  { days, state, furtherApprovers = [], opinion }: SeedApproval,
): void {
  if (state === LoanState.draft) return
  flow.start(no, { at: clock.at(-days), route: routeFrom(org, applyBy, furtherApprovers) })
  const isOpen = isOneOf(state, LoanState.open, LoanState.passedOn)
  const timeOf = (step: number) => clock.at(-days, `${11 + step}:20:00`)
  // `furtherApprovers` doesn't contain the director's step, so this loop approves all steps but the last.
  for (const step of furtherApprovers.keys()) flow.decideOpenTask(no, { at: timeOf(step) })
  if (state === LoanState.voided) return flow.cancel(no, timeOf(0))
  const passed = !isRejected(state)
  if (!isOpen) flow.decideOpenTask(no, { passed, desc: opinion, at: timeOf(furtherApprovers.length) })
}
