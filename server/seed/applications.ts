// Submits and decides the applications of the sample data, with the same workflow as real requests.
import { StepExecutor } from '../../src/shared/codes/approvals'
import { isOneOf } from '../../src/shared/codes/code'
import { LoanState } from '../../src/shared/codes/loans'
import { isRejected } from '../../src/shared/states/applications'
import type { Step } from '../approvals/workflow'
import type { Org } from '../org'
import type { World } from '../world'

/** The fields of a sample loan, claim or trip from which `seedApproval` creates its approval. */
export interface SeedApproval<State extends LoanState = LoanState> {
  /** how many days before the server's start the application was submitted */
  days: number
  /** the state that the application has when the server starts */
  state: State
  /** the approvers after the applicant's director */
  furtherApprovers?: Step[]
  /** the approver's comment on the last decision */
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
 * Starts the approval of the sample application `no`, and makes the decisions that lead to `state`. For example, the
 * last approver rejects the application if `state` is `sentBack`, and makes no decision if `state` is `open`.
 * Does nothing for a draft.
 *
 * Before the call, add the application to its table. After the call, set the application's state, because decisions
 * don't lead to later states such as `paying`.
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
  // The director is an approver too, so one approver hasn't decided yet after this loop.
  for (const step of furtherApprovers.keys()) flow.decideOpenTask(no, { at: timeOf(step) })
  if (state === LoanState.voided) return flow.cancel(no, timeOf(0))
  const passed = !isRejected(state)
  if (!isOpen) flow.decideOpenTask(no, { passed, desc: opinion, at: timeOf(furtherApprovers.length) })
}
