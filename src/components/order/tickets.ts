// Changes and refunds of an order's tickets (`rech` in the API), and whether the user can apply for further ones.
import { RechState, RechType } from '#domain/codes/flights'
import type { FlightPassenger, WholeFlightOrder } from '#domain/records/flight'
import { flightStates, isActiveRech, rechStates } from '#domain/states/flights'
import type { RechPointer } from '@/between-pages/flights'
import { tones } from '@/shared/tones'

export type Ticket = Pick<FlightPassenger, 'ticketChanges' | 'ticketRefunds'>

/** Returns a ticket's newest change and newest refund that are in progress or done, see `isActiveRech`. */
export const currentRechs = ({ ticketChanges, ticketRefunds }: Partial<Ticket>) => ({
  change: ticketChanges?.find(({ changeState }) => isActiveRech(changeState)),
  refund: ticketRefunds?.find(({ refundState }) => isActiveRech(refundState)),
})

/** Returns the successful change of a ticket to another flight; undefined if the ticket has none. */
export const completedChange = ({ ticketChanges }: Partial<Ticket>) =>
  ticketChanges?.find(({ changeState }) => changeState === RechState.done)

/** Returns the refund or change to show for a ticket: see `rechOf`. */
function shownRech(ticket: Partial<Ticket>) {
  const { refund, change } = currentRechs(ticket)
  if (refund ?? change) return refund ? { refund } : { change }
  const [lastRefund, lastChange] = [ticket.ticketRefunds?.[0], ticket.ticketChanges?.[0]]
  return lastRefund ? { refund: lastRefund } : { change: lastChange }
}

/**
 * Returns what the order's page shows beside a passenger about the refund or change that `rechOf` returns. `{}` if
 * there is nothing to show, for example while a refund is in progress, or after a failed refund.
 */
export function ticketState(ticket: Partial<Ticket>) {
  const { refund, change } = shownRech(ticket)
  const look =
    (refund && rechStates[refund.refundState]?.ticket?.refund) ??
    (change && rechStates[change.changeState]?.ticket?.change)
  return look ? { statetxt: look.name, statecolor: tones[look.tone], check: look.icon } : {}
}

/**
 * Returns the refund or change whose page opens when the user taps a passenger; undefined if there is none. If there
 * are several, the function prefers those in progress or done to failed ones, then refunds to changes, then newer to
 * older ones.
 */
export function rechOf(passenger: FlightPassenger): Required<Pick<RechPointer, 'type' | 'no'>> | undefined {
  const { refund, change } = shownRech(passenger)
  if (refund) return { type: RechType.refund, no: refund.orderRefundId }
  return change && { type: RechType.change, no: change.orderChangeId }
}

/**
 * Returns whether the order's page shows the buttons for a refund and for a change of tickets. Failed and rejected
 * refunds and changes don't count. A refund or change that hasn't been sent yet doesn't hide its own button.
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
  return {
    /** true if the tickets are issued, the order hasn't ended, and at least one ticket has no refund yet */
    refund,
    /** true if `refund` is true, and at least one ticket has no change yet, or has a refund */
    change: refund && !areAll(changes),
  }
}
