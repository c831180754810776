// The common functions for orders of flights, hotels and insurance.
import { Scene } from '../src/shared/codes/accounting'
import { OrderTab } from '../src/shared/codes/orders'
import type { OrderAccounting, OrderCounts } from '../src/shared/records/flight'
import type { OrderState } from '../src/shared/states/orders'
import type { Accounting } from './accounting'
import type { Employee } from './tables'

/**
 * Counts the orders in progress (`processingCount`), the confirmed orders (`completeCount`), and both together
 * (`count`). Orders that have ended aren't counted. `states` has the state of each order. `table` describes these
 * states: pass `flightStates` for flight orders.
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
 * Returns the accounting values with these codes, such as "PJ01", in the format that orders store. Ignores "", which a
 * form sends for a field without a value. Throws an error for the user if a code is unknown or no longer valid. Returns
 * [] if the user's company doesn't use accounting values in orders.
 */
export const orderAccounting = (accounting: Accounting, user: Employee, codes: string[]): OrderAccounting[] =>
  accounting.rows(user, Scene.orders, codes).map(({ type, typeName, code, codeName }) => ({
    type,
    typeName,
    accountingName: codeName,
    accountingCode: code,
  }))
