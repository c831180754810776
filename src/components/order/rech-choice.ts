// Whose tickets can be changed or given back, and together with whom.
import { RefundAction, type RechKind } from '@/shared/codes/flights'
import { isUnderWay } from '@/shared/states/flights'
import { completedChange, currentRechs, type Ticket } from './tickets'

function validateChange(ticket: Partial<Ticket>): string | undefined {
  const { refund, change } = currentRechs(ticket)
  if (refund) return isUnderWay(refund.refundState) ? '退款受理中，不能改签' : '已经退款成功，不能改签'
  if (!change) return undefined
  return isUnderWay(change.changeState) ? '改签受理中，不能改签' : '每位乘客只能改签一次'
}

const marks = ['flightId', 'depDate', 'depTime', 'arrTime', 'seatClass'] as const

/** Both as they were booked, or both moved to the same seats. */
function areAlike(one: Partial<Ticket>, other: Partial<Ticket>): boolean {
  const [first, second] = [completedChange(one)?.flightInfo, completedChange(other)?.flightInfo]
  if (!first || !second) return first === second
  return marks.every((mark) => first[mark] === second[mark])
}

function validateRefund(
  ticket: Partial<Ticket>,
  chosen: Partial<Ticket>[],
  today: string,
): string | undefined {
  const { refund, change } = currentRechs(ticket)
  const flight = completedChange(ticket)?.flightInfo
  // A flight that has left earlier today still passes.
  if (flight && flight.depDate < today) return '航班已起飞，不能退款'
  if (isUnderWay(change?.changeState)) return '改签受理中，不能退款'
  if (refund) return isUnderWay(refund.refundState) ? '退款受理中' : '每位乘客只能退款一次'
  return chosen.every((other) => areAlike(ticket, other)) ? undefined : '存在不同的改签轨迹，需要分别提交申请'
}

/** Why somebody can't be chosen beside those who are; nothing when he can. `today` is yyyy-MM-dd. */
export const validateChoice = (
  kind: RechKind,
  ticket: Partial<Ticket>,
  chosen: Partial<Ticket>[],
  today: string,
): string | undefined => (kind === 'change' ? validateChange(ticket) : validateRefund(ticket, chosen, today))

export const actionOf = (chosen: Partial<Ticket>[]): RefundAction =>
  chosen.some(completedChange) ? RefundAction.changed : RefundAction.booked
