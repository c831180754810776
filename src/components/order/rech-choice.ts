// Validates the user's choice of tickets to change or refund (`rech` in the API).
import { RefundAction, type RechKind } from '#domain/codes/flights'
import { isRechUnderWay } from '#domain/states/flights'
import { completedChange, currentRechs, type Ticket } from './tickets'

function validateChange(ticket: Partial<Ticket>): string | undefined {
  const { refund, change } = currentRechs(ticket)
  if (refund) return isRechUnderWay(refund.refundState) ? '退款受理中，不能改签' : '已经退款成功，不能改签'
  if (!change) return undefined
  return isRechUnderWay(change.changeState) ? '改签受理中，不能改签' : '每位乘客只能改签一次'
}

const seatFields = ['flightId', 'depDate', 'depTime', 'arrTime', 'seatClass'] as const

/** Returns true if neither ticket was changed, or if both were changed to the same flight and cabin. */
function areAlike(one: Partial<Ticket>, other: Partial<Ticket>): boolean {
  const [first, second] = [completedChange(one)?.flightInfo, completedChange(other)?.flightInfo]
  if (!first || !second) return first === second
  return seatFields.every((field) => first[field] === second[field])
}

function validateRefund(
  ticket: Partial<Ticket>,
  chosen: Partial<Ticket>[],
  today: string,
): string | undefined {
  const { refund, change } = currentRechs(ticket)
  const flight = completedChange(ticket)?.flightInfo
  // Only a changed ticket has a `flight` here. Its time isn't checked: a flight that departed earlier today passes.
  if (flight && flight.depDate < today) return '航班已起飞，不能退款'
  if (isRechUnderWay(change?.changeState)) return '改签受理中，不能退款'
  if (refund) return isRechUnderWay(refund.refundState) ? '退款受理中' : '每位乘客只能退款一次'
  return chosen.every((other) => areAlike(ticket, other)) ? undefined : '存在不同的改签轨迹，需要分别提交申请'
}

/**
 * Returns the validation error for a ticket that the user selects for a change or a refund. Only refunds depend on
 * `today` (yyyy-MM-dd), and on `chosen`, the tickets selected before: all must be for the same flight.
 */
export const validateChoice = (
  kind: RechKind,
  ticket: Partial<Ticket>,
  chosen: Partial<Ticket>[],
  today: string,
): string | undefined => (kind === 'change' ? validateChange(ticket) : validateRefund(ticket, chosen, today))

/** Returns the server's code for a refund: `changed` if one of the tickets was changed before, else `booked`. */
export const refundActionOf = (chosen: Partial<Ticket>[]): RefundAction =>
  chosen.some(completedChange) ? RefundAction.changed : RefundAction.booked
