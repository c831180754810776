// Changes and refunds of an order's tickets, and whether the user can apply for further ones. `rech` is the server's
// word for both.
import { RechState, RechType } from '@/shared/codes/flights'
import type { FlightPassenger, RechPointer, WholeFlightOrder } from '@/shared/records/flight'
import { flightStates, isActiveRech, rechStates, type TicketLook } from '@/shared/states/flights'

export type Ticket = Pick<FlightPassenger, 'ticketChanges' | 'ticketRefunds'>

/**
 * Returns a ticket's newest `change` and newest `refund` that are in progress or done; each is `undefined` if there is
 * none. Those that have failed, were rejected or couldn't be sent don't count.
 */
export const currentRechs = ({ ticketChanges, ticketRefunds }: Partial<Ticket>) => ({
  change: ticketChanges?.find(({ changeState }) => isActiveRech(changeState)),
  refund: ticketRefunds?.find(({ refundState }) => isActiveRech(refundState)),
})

/** Returns the successful change of a ticket to another flight; `undefined` if the ticket has none. */
export const completedChange = ({ ticketChanges }: Partial<Ticket>) =>
  ticketChanges?.find(({ changeState }) => changeState === RechState.done)

/** Returns the refund or change to show for a ticket. One that is in progress or done comes before a failed one. */
function shownRech(ticket: Partial<Ticket>) {
  const { refund, change } = currentRechs(ticket)
  if (refund ?? change) return refund ? { refund } : { change }
  const [lastRefund, lastChange] = [ticket.ticketRefunds?.[0], ticket.ticketChanges?.[0]]
  return lastRefund ? { refund: lastRefund } : { change: lastChange }
}

/**
 * Returns the text, colour and icon that the order's page shows beside a passenger: 改签成功, 改签失败 or 退款成功.
 * Returns `{}` if there is nothing to show, for example while a refund is in progress, or after a failed refund. If the
 * ticket has several refunds and changes, `rechOf` says which one is shown.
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
 * the passenger's ticket has none. If the ticket has several, returns the first of these:
 * 1. the newest refund that is in progress or done
 * 2. the newest change that is in progress or done
 * 3. the newest refund that has failed, was rejected or couldn't be sent
 * 4. the newest change that has failed, was rejected or couldn't be sent
 */
export function rechOf(passenger: FlightPassenger): Required<Pick<RechPointer, 'type' | 'no'>> | undefined {
  const { refund, change } = shownRech(passenger)
  if (refund) return { type: RechType.refund, no: refund.orderRefundId }
  return change && { type: RechType.change, no: change.orderChangeId }
}

/**
 * Returns whether the order's page shows the buttons for a `refund` and a `change` of tickets:
 * - `refund`: true if the tickets are issued, the order hasn't ended, and at least one ticket has no refund yet.
 * - `change`: true if `refund` is true, and at least one ticket has no change yet, or has a refund.
 *
 * Failed and rejected ones don't count. A refund or change that hasn't been sent yet doesn't hide its own button.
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
  // A ticket with a refund can't be changed either. Show the button anyway: the form `fly-change` says why.
  const changes = rechs.map((ticket) => (ticket.refund ? undefined : ticket.change?.changeState))
  return { refund, change: refund && !areAll(changes) }
}
