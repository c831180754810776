// What became of the tickets of an order, and what can still be done with them.
import { RechState, RechType } from '@/shared/codes/flights'
import type { FlightPassenger, RechPointer, WholeFlightOrder } from '@/shared/records/flight'
import { flightStates, isActiveRech, rechStates, type TicketLook } from '@/shared/states/flights'

export type Ticket = Pick<FlightPassenger, 'ticketChanges' | 'ticketRefunds'>

/** The change and the refund that count for a ticket: the newest of each that stands. */
export const currentRechs = ({ ticketChanges, ticketRefunds }: Partial<Ticket>) => ({
  change: ticketChanges?.find(({ changeState }) => isActiveRech(changeState)),
  refund: ticketRefunds?.find(({ refundState }) => isActiveRech(refundState)),
})

/** The change that has moved a ticket to another flight; nothing while it is for the one that was booked. */
export const completedChange = ({ ticketChanges }: Partial<Ticket>) =>
  ticketChanges?.find(({ changeState }) => changeState === RechState.done)

/**
 * What a passenger is told of his ticket. A refund tells more than a change, but one that came to nothing doesn't hide
 * the flight that he has changed to.
 */
function shownRech(ticket: Partial<Ticket>) {
  const { refund, change } = currentRechs(ticket)
  if (refund ?? change) return refund ? { refund } : { change }
  const [lastRefund, lastChange] = [ticket.ticketRefunds?.[0], ticket.ticketChanges?.[0]]
  return lastRefund ? { refund: lastRefund } : { change: lastChange }
}

/** How the change or refund of a passenger's ticket ended; nothing while it is open. */
export function ticketState(ticket: Partial<Ticket>): Partial<TicketLook> {
  const { refund, change } = shownRech(ticket)
  return (
    (refund && rechStates[refund.refundState]?.ticket?.refund) ??
    (change && rechStates[change.changeState]?.ticket?.change) ??
    {}
  )
}

/** Where it is read; nothing where the passenger has none. */
export function rechOf(passenger: FlightPassenger): Required<Pick<RechPointer, 'type' | 'no'>> | undefined {
  const { refund, change } = shownRech(passenger)
  if (refund) return { type: RechType.refund, no: refund.orderRefundId }
  return change && { type: RechType.change, no: change.orderChangeId }
}

/** What whoever has booked can still apply for: not what all passengers have applied for already. */
export function availableActions({
  status,
  passengerInfos,
}: Pick<WholeFlightOrder, 'status' | 'passengerInfos'>) {
  const told = passengerInfos.map(currentRechs)
  const areAll = (states: (RechState | undefined)[]) =>
    states.length > 0 && states.every((state) => state && state !== RechState.sending)
  const refund =
    !!flightStates[status]?.isTicketed && !areAll(told.map((ticket) => ticket.refund?.refundState))
  const changes = told.map((ticket) => (ticket.refund ? undefined : ticket.change?.changeState))
  return { refund, change: refund && !areAll(changes) }
}
