// The common functions for orders of flights, hotels and insurance.
import { Scene } from '#domain/codes/accounting'
import { OrderTab } from '#domain/codes/orders'
import type { OrderAccounting, OrderCounts } from '#domain/records/flight'
import type { OrderState } from '#domain/states/orders'
import type { Accounting } from './accounting'
import type { Employee } from './tables'

/**
 * Counts the orders that are in progress or confirmed. `states` has the state of each order. `table` describes these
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

/** Returns the accounting values with these codes in the format that orders store. See `Accounting.rows`. */
export const orderAccounting = (accounting: Accounting, user: Employee, codes: string[]): OrderAccounting[] =>
  accounting.rows(user, Scene.orders, codes).map(({ type, typeName, code, codeName }) => ({
    type,
    typeName,
    accountingName: codeName,
    accountingCode: code,
  }))
