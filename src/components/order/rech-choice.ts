// Whose tickets can be changed or given back, and together with whom.
import { isUnderWay } from '@/rules/flights/states'
import { RechState, RefundAction, type RechKind } from '@/shared/codes/flights'
import type { FlightPassenger } from '@/shared/records/flight'

export type { RechKind }

type Ticket = Pick<FlightPassenger, 'ticketChanges' | 'ticketRefunds'>

/** Only the newest of each counts. */
const changeOf = ({ ticketChanges }: Partial<Ticket>) => ticketChanges?.[0]
const refundOf = ({ ticketRefunds }: Partial<Ticket>) => ticketRefunds?.[0]

function refusalOfChange(ticket: Partial<Ticket>): string | undefined {
  const [refund, change] = [refundOf(ticket)?.refundState, changeOf(ticket)?.changeState]
  if (isUnderWay(refund)) return '退款受理中，不能改签'
  if (refund === RechState.done) return '已经退款成功，不能改签'
  if (isUnderWay(change)) return '改签受理中，不能改签'
  return change === RechState.done ? '每位乘客只能改签一次' : undefined
}

const marks = ['flightId', 'depDate', 'depTime', 'arrTime', 'seatClass'] as const

/** Both as they were booked, or both moved to the same seats. */
function areAlike(one: Partial<Ticket>, other: Partial<Ticket>): boolean {
  const [first, second] = [changeOf(one)?.flightInfo, changeOf(other)?.flightInfo]
  if (!first || !second) return first === second
  return marks.every((mark) => first[mark] === second[mark])
}

function refusalOfRefund(
  ticket: Partial<Ticket>,
  chosen: Partial<Ticket>[],
  today: string,
): string | undefined {
  const change = changeOf(ticket)
  const refund = refundOf(ticket)?.refundState
  // A flight that has left earlier today still passes.
  if (change && change.flightInfo.depDate < today) return '航班已起飞，不能退款'
  if (isUnderWay(change?.changeState)) return '改签受理中，不能退款'
  if (isUnderWay(refund)) return '退款受理中'
  if (refund === RechState.done) return '每位乘客只能退款一次'
  return chosen.every((other) => areAlike(ticket, other)) ? undefined : '存在不同的改签轨迹，需要分别提交申请'
}

/** Why somebody can't be chosen beside those who are; nothing when he can. `today` is yyyy-MM-dd. */
export const refusalOf = (
  kind: RechKind,
  ticket: Partial<Ticket>,
  chosen: Partial<Ticket>[],
  today: string,
): string | undefined =>
  kind === 'change' ? refusalOfChange(ticket) : refusalOfRefund(ticket, chosen, today)

export const actionOf = (chosen: Partial<Ticket>[]): RefundAction =>
  chosen.some(changeOf) ? RefundAction.changed : RefundAction.booked
