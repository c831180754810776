// What the orders of flights, hotels and insurance have in common.
import { Scene } from '../src/shared/codes/accounting'
import { OrderTab } from '../src/shared/codes/orders'
import type { OrderAccounting, OrderCounts } from '../src/shared/records/flight'
import type { OrderState } from '../src/shared/states/orders'
import type { Accounting } from './accounting'
import type { Employee } from './tables'

/** Counts what is under way and what is confirmed; what has ended counts for nothing. */
export function countOf<State extends string>(
  known: Record<State, OrderState>,
  states: State[],
): OrderCounts {
  const processingCount = states.filter((state) => known[state].tab === OrderTab.underWay).length
  const completeCount = states.filter((state) => known[state].tab === OrderTab.confirmed).length
  return { count: processingCount + completeCount, processingCount, completeCount }
}

/** The accounting values that an order names, where the company asks for them. */
export const orderAccounting = (accounting: Accounting, user: Employee, codes: string[]): OrderAccounting[] =>
  accounting.rows(user, Scene.orders, codes).map(({ type, typeName, code, codeName }) => ({
    type,
    typeName,
    accountingName: codeName,
    accountingCode: code,
  }))
