// The common functions for orders of flights, hotels and insurance.
import { Scene } from '../src/shared/codes/accounting'
import { OrderTab } from '../src/shared/codes/orders'
import type { OrderAccounting, OrderCounts } from '../src/shared/records/flight'
import type { OrderState } from '../src/shared/states/orders'
import type { Accounting } from './accounting'
import type { Employee } from './tables'

/**
 * Counts the orders that are in progress (`processingCount`) and those that are confirmed (`completeCount`). `count` is
 * the sum of both, without the orders that have ended. `states` has the state of each order. `table`, such as
 * `flightStates`, has the tab for each state.
 */
export function countOrders<State extends string>(
  table: Record<State, OrderState>,
  states: State[],
): OrderCounts {
  const processingCount = states.filter((state) => table[state].tab === OrderTab.underWay).length
  const completeCount = states.filter((state) => table[state].tab === OrderTab.confirmed).length
  return { count: processingCount + completeCount, processingCount, completeCount }
}

/**
 * Returns the accounting values that the user has chosen for an order, in the format that orders store. `codes` has
 * their codes, such as "PJ01". [] if the user's company has no accounting values for orders. Throws an error for the
 * user if a value is unknown or no longer valid.
 */
export const orderAccounting = (accounting: Accounting, user: Employee, codes: string[]): OrderAccounting[] =>
  accounting.rows(user, Scene.orders, codes).map(({ type, typeName, code, codeName }) => ({
    type,
    typeName,
    accountingName: codeName,
    accountingCode: code,
  }))
