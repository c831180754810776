// What the orders of flights, hotels and insurance have in common.
import type { CodeOf } from './code'

/** Which of a user's orders a list shows. */
export const OrderTab = { all: '0', underWay: '1', confirmed: '2', ended: '3' } as const
export type OrderTab = CodeOf<typeof OrderTab>
