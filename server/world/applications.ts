// Sends the sample's applications on their way, through the same workflow that serves requests.
import type { Step } from '../workflow'
import type { World } from '../world'

export interface Course {
  /** submitted so many days ago */
  days: number
  /** the state that the application has reached */
  state: string
  /** who decides after the applicant's director */
  further?: Step[]
  opinion?: string
}

export const generalManager: Step = { name: '总经理审批', userId: 'u-1003', executor: 'APRL' }
export const finance: Step = { name: '财务审批', userId: 'u-1004', executor: 'DESD' }

export function follow(
  world: World,
  no: string,
  applyBy: string,
  { days, state, further = [], opinion }: Course,
): void {
  const { flow, clock, org } = world
  if (state === '10') return
  const director: Step = {
    name: '部门经理审批',
    userId: org.staff(applyBy)!.director!.userId,
    executor: 'APRL',
  }
  flow.start(no, { at: clock.at(-days), route: [director, ...further] })
  const isOpen = ['20', '22'].includes(state)
  const hour = (step: number) => clock.at(-days, `${11 + step}:20:00`)
  // An open application with further steps has passed all but the last one.
  for (const step of further.keys()) flow.settle(no, { at: hour(step) })
  if (state === '95') return flow.cancel(no, hour(0))
  const passed = !['26', '28'].includes(state)
  if (!isOpen) flow.settle(no, { passed, desc: opinion, at: hour(further.length) })
}
