// What the orders of flights, hotels and insurance have in common.
import { Scene } from '../src/shared/codes/accounting'
import { OrderTab } from '../src/shared/codes/orders'
import type { OrderAccounting, OrderCounts } from '../src/shared/records/flight'
import type { OrderState } from '../src/shared/states/orders'
import type { Accounting } from './accounting'
import type { Employee } from './tables'

/**
 * Counts the orders in progress and the confirmed ones. Orders that have ended aren't counted. `states` has the state
 * of each order, and `table` the tab of each state.
 */
export function countOf<State extends string>(
  table: Record<State, OrderState>,
  states: State[],
): OrderCounts {
  const processingCount = states.filter((state) => table[state].tab === OrderTab.underWay).length
  const completeCount = states.filter((state) => table[state].tab === OrderTab.confirmed).length
  return { count: processingCount + completeCount, processingCount, completeCount }
}

/**
 * Returns the accounting values with these codes as orders show them, [] if the company doesn't use them in orders.
 * Throws if a value is no longer valid.
 */
export const orderAccounting = (accounting: Accounting, user: Employee, codes: string[]): OrderAccounting[] =>
  accounting.rows(user, Scene.orders, codes).map(({ type, typeName, code, codeName }) => ({
    type,
    typeName,
    accountingName: codeName,
    accountingCode: code,
  }))
