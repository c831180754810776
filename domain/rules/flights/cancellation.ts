import { FlightOrderState } from '../../codes/flights'

/**
 * Returns whether the booker can cancel a flight order: only while the order waits for its first approver. `checkBy` is
 * the approver who made the latest decision, "" if there is none.
 */
export const canCancelFlight = (order: { status: FlightOrderState; checkBy: string }): boolean =>
  order.status === FlightOrderState.open && !order.checkBy
