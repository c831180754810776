// Changes and refunds of an order's tickets, and whether the user can apply for further ones. `rech` is the server's
// word for both.
import { RechState, RechType } from '@/shared/codes/flights'
import type { FlightPassenger, RechPointer, WholeFlightOrder } from '@/shared/records/flight'
import { flightStates, isActiveRech, rechStates, type TicketLook } from '@/shared/states/flights'

export type Ticket = Pick<FlightPassenger, 'ticketChanges' | 'ticketRefunds'>

/**
 * Returns a ticket's newest `change` and newest `refund` that are in progress or done; each is `undefined` if there is
 * none. Those that have failed, were rejected or were never sent don't count. The server's lists are newest first.
 */
export const currentRechs = ({ ticketChanges, ticketRefunds }: Partial<Ticket>) => ({
  change: ticketChanges?.find(({ changeState }) => isActiveRech(changeState)),
  refund: ticketRefunds?.find(({ refundState }) => isActiveRech(refundState)),
})

/** Returns the change that moved a ticket to another flight; `undefined` while the ticket is for the booked flight. */
export const completedChange = ({ ticketChanges }: Partial<Ticket>) =>
  ticketChanges?.find(({ changeState }) => changeState === RechState.done)

/**
 * Returns the refund or change that an order's page shows for a ticket. One that is in progress or done has priority,
 * so that a failed refund doesn't hide a successful change. If that doesn't decide, the refund is shown.
 */
function shownRech(ticket: Partial<Ticket>) {
  const { refund, change } = currentRechs(ticket)
  if (refund ?? change) return refund ? { refund } : { change }
  const [lastRefund, lastChange] = [ticket.ticketRefunds?.[0], ticket.ticketChanges?.[0]]
  return lastRefund ? { refund: lastRefund } : { change: lastChange }
}

/**
 * Returns the text, colour and icon that an order's page shows beside a passenger: 改签成功, 改签失败 or 退款成功. `{}`
 * in all other cases, such as while a refund or a change is in progress, or after a refund has failed.
 */
export function ticketState(ticket: Partial<Ticket>): Partial<TicketLook> {
  const { refund, change } = shownRech(ticket)
  return (
    (refund && rechStates[refund.refundState]?.ticket?.refund) ??
    (change && rechStates[change.changeState]?.ticket?.change) ??
    {}
  )
}

/**
 * Returns the type and number of the refund or change whose page opens when the user taps a passenger; `undefined` if
 * there is none. If there are several, it is the one that the order's page shows.
 */
export function rechOf(passenger: FlightPassenger): Required<Pick<RechPointer, 'type' | 'no'>> | undefined {
  const { refund, change } = shownRech(passenger)
  if (refund) return { type: RechType.refund, no: refund.orderRefundId }
  return change && { type: RechType.change, no: change.orderChangeId }
}

/**
 * Returns whether the user can apply for a `refund` and for a `change` of an order's tickets. Both are false until the
 * tickets are issued, and again after the order has ended.
 * - `refund` is true until all tickets have a refund.
 * - `change` is true until all tickets have a refund, or all have a change. If some have a refund and the others a
 *   change, it stays true.
 *
 * Refunds and changes that have failed, were rejected or haven't been sent yet don't count.
 */
export function availableActions({
  status,
  passengerInfos,
}: Pick<WholeFlightOrder, 'status' | 'passengerInfos'>) {
  const rechs = passengerInfos.map(currentRechs)
  const areAll = (states: (RechState | undefined)[]) =>
    states.length > 0 && states.every((state) => state && state !== RechState.sending)
  const refund =
    !!flightStates[status]?.isTicketed && !areAll(rechs.map((ticket) => ticket.refund?.refundState))
  const changes = rechs.map((ticket) => (ticket.refund ? undefined : ticket.change?.changeState))
  return { refund, change: refund && !areAll(changes) }
}
