// What became of the tickets of an order, and what can still be done with them.
import type { FlightOrder, FlightPassenger, RechPointer, RechState } from '@/shared/records/flight'
import { tones } from '@/shared/tones'

const { active: blue, danger: red } = tones

/** Being approved, accepted or done. */
const counts = (state?: RechState) => state !== undefined && ['20', '21', '22'].includes(state)

type Ticket = Pick<FlightPassenger, 'ticketChanges' | 'ticketRefunds'>

/** Only the newest refund and the newest change tell something, and a refund tells more than a change. */
function newest({ ticketChanges, ticketRefunds }: Partial<Ticket>) {
  const refund = ticketRefunds?.[0]
  const change = ticketChanges?.[0]
  return { refund, change, lastChange: refund ? undefined : change }
}

/** How the change or refund of a passenger's ticket ended; nothing while it is open. */
export function ticketState(ticket: Partial<Ticket>) {
  const { refund, lastChange } = newest(ticket)
  if (refund?.refundState === '22')
    return { statetxt: '退款成功', statecolor: red, check: 'assets:red_arrow.png' }
  if (lastChange?.changeState === '22')
    return { statetxt: '改签成功', statecolor: blue, check: 'assets:icon_back.png' }
  if (lastChange?.changeState === '23')
    return { statetxt: '改签失败', statecolor: red, check: 'assets:icon_back.png' }
  return {}
}

/** Where the newest change or refund of a passenger is read; nothing where he has none. */
export function rechOf(passenger: FlightPassenger): Required<Pick<RechPointer, 'type' | 'no'>> | undefined {
  const { refund, change } = newest(passenger)
  if (refund) return { type: '2', no: refund.orderRefundId }
  return change && { type: '1', no: change.orderChangeId }
}

/** States in which nothing is changed or given back. */
const settled = ['20', '21', '24', '25', '26', '27', '28']

/** What whoever has booked can still apply for. */
export function possible({ status, passengerInfos }: Pick<FlightOrder, 'status' | 'passengerInfos'>) {
  const all = (count: number) => count > 0 && count === passengerInfos.length
  const refunds = passengerInfos.filter((ticket) => counts(newest(ticket).refund?.refundState)).length
  const changes = passengerInfos.filter((ticket) => counts(newest(ticket).lastChange?.changeState)).length
  const refund = !settled.includes(status) && !all(refunds)
  return { refund, change: refund && !all(changes) }
}
