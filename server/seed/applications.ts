// Sends the sample's applications on their way, through the same workflow that serves requests.
import { StepExecutor } from '../../src/shared/codes/approvals'
import { isOneOf } from '../../src/shared/codes/code'
import { LoanState } from '../../src/shared/codes/loans'
import { isSentBack } from '../../src/shared/states/applications'
import type { Step } from '../approvals/workflow'
import type { Org } from '../org'
import type { World } from '../world'

export interface Course<State extends LoanState = LoanState> {
  /** submitted so many days ago */
  days: number
  /** the state that the application has reached */
  to: State
  /** who decides after the applicant's director */
  further?: Step[]
  opinion?: string
}

export const generalManager: Step = { name: '总经理审批', userId: 'u-1003', executor: StepExecutor.superior }
export const finance: Step = { name: '财务审批', userId: 'u-1004', executor: StepExecutor.department }

/** The applicant's director decides first. */
export const routeFrom = (org: Org, applyBy: string, further: Step[]): Step[] => [
  { name: '部门经理审批', userId: org.staff(applyBy)!.director!.userId, executor: StepExecutor.superior },
  ...further,
]

export function follow(
  { flow, clock, org }: World,
  no: string,
  applyBy: string,
  { days, to, further = [], opinion }: Course,
): void {
  if (to === LoanState.draft) return
  flow.start(no, { at: clock.at(-days), route: routeFrom(org, applyBy, further) })
  const isOpen = isOneOf(to, LoanState.open, LoanState.passedOn)
  const hour = (step: number) => clock.at(-days, `${11 + step}:20:00`)
  // An open application with further steps has passed all but the last one.
  for (const step of further.keys()) flow.decideOpenTask(no, { at: hour(step) })
  if (to === LoanState.voided) return flow.cancel(no, hour(0))
  const passed = !isSentBack(to)
  if (!isOpen) flow.decideOpenTask(no, { passed, desc: opinion, at: hour(further.length) })
}
