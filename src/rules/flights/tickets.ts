// What has been applied for with a ticket, and what became of it.
import { RechState, type RechStepState } from '../../shared/codes/flights'
import type { FlightPassenger } from '../../shared/records/flight'
import { rechStates } from '../../shared/states/flights'

export type Ticket = Pick<FlightPassenger, 'ticketChanges' | 'ticketRefunds'>

/** It has come about, or still may: what came to nothing leaves the ticket as it was. */
export const isStandingRech = (state: RechStepState): boolean =>
  !!rechStates[state] && !rechStates[state].isVoid

/** The change and the refund that count for a ticket: the newest of each that stands. */
export const standingRechs = ({ ticketChanges, ticketRefunds }: Partial<Ticket>) => ({
  change: ticketChanges?.find(({ changeState }) => isStandingRech(changeState)),
  refund: ticketRefunds?.find(({ refundState }) => isStandingRech(refundState)),
})

/** The change that has moved a ticket to another flight; nothing while it is for the one that was booked. */
export const movedBy = ({ ticketChanges }: Partial<Ticket>) =>
  ticketChanges?.find(({ changeState }) => changeState === RechState.done)
