// What the orders of flights, hotels and insurance have in common.
import { Scene } from '../src/shared/codes/accounting'
import type { OrderAccounting, OrderCounts } from '../src/shared/records/flight'
import type { Accounting } from './accounting'
import type { Employee } from './tables'

/** The states behind the tabs "1" pending, "2" confirmed and "3" ended. */
export type StateGroups<State extends string> = Record<'1' | '2' | '3', State[]>

/** Counts what is pending and what is confirmed; what has ended counts for nothing. */
export function countOf<State extends string>(groups: StateGroups<State>, states: State[]): OrderCounts {
  const processingCount = states.filter((state) => groups['1'].includes(state)).length
  const completeCount = states.filter((state) => groups['2'].includes(state)).length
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
