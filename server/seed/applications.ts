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
 * Starts the approval of the sample application `no`, and makes the decisions that fit its `state`. For `toPay` all
 * approvers approve. For `sentBack` the last one rejects. For `open` and `passedOn` the application waits for the last
 * one. For `voided` it is cancelled. A draft gets no approval.
 *
 * Add the application to its table first. Set its state afterwards, because decisions alone don't lead to states such
 * as `paying`.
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
  // All approvers but the last one approve. Their number is that of `furtherApprovers`, because the director is an
  // approver too. An open application then waits for the last approver.
  for (const step of furtherApprovers.keys()) flow.decideOpenTask(no, { at: timeOf(step) })
  if (state === LoanState.voided) return flow.cancel(no, timeOf(0))
  const passed = !isRejected(state)
  if (!isOpen) flow.decideOpenTask(no, { passed, desc: opinion, at: timeOf(furtherApprovers.length) })
}
