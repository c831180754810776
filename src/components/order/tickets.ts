// What became of the tickets of an order, and what can still be done with them.
import { flightStates, isUnderWay, rechStates, type TicketLook } from '@/rules/flights/states'
import { RechState, RechType } from '@/shared/codes/flights'
import type { FlightOrder, FlightPassenger, RechPointer } from '@/shared/records/flight'

/** Being approved, accepted or done. */
const counts = (state?: RechState) =>
  state === RechState.done || (state !== RechState.sending && isUnderWay(state))

type Ticket = Pick<FlightPassenger, 'ticketChanges' | 'ticketRefunds'>

/** Only the newest refund and the newest change tell something, and a refund tells more than a change. */
function newest({ ticketChanges, ticketRefunds }: Partial<Ticket>) {
  const refund = ticketRefunds?.[0]
  const change = ticketChanges?.[0]
  return { refund, change, lastChange: refund ? undefined : change }
}

/** How the change or refund of a passenger's ticket ended; nothing while it is open. */
export function ticketState(ticket: Partial<Ticket>): Partial<TicketLook> {
  const { refund, lastChange } = newest(ticket)
  return (
    (refund && rechStates[refund.refundState]?.ticket?.refund) ??
    (lastChange && rechStates[lastChange.changeState]?.ticket?.change) ??
    {}
  )
}

/** Where the newest change or refund of a passenger is read; nothing where he has none. */
export function rechOf(passenger: FlightPassenger): Required<Pick<RechPointer, 'type' | 'no'>> | undefined {
  const { refund, change } = newest(passenger)
  if (refund) return { type: RechType.refund, no: refund.orderRefundId }
  return change && { type: RechType.change, no: change.orderChangeId }
}

/** What whoever has booked can still apply for. */
export function possible({ status, passengerInfos }: Pick<FlightOrder, 'status' | 'passengerInfos'>) {
  const all = (count: number) => count > 0 && count === passengerInfos.length
  const refunds = passengerInfos.filter((ticket) => counts(newest(ticket).refund?.refundState)).length
  const changes = passengerInfos.filter((ticket) => counts(newest(ticket).lastChange?.changeState)).length
  const refund = !flightStates[status]?.isFixed && !all(refunds)
  return { refund, change: refund && !all(changes) }
}
