// Codes that all kinds of orders share: flights, hotels, meals and insurance.
import type { CodeOf } from './code'

/** Tabs of the lists of the user's orders. */
export const OrderTab = { all: '0', underWay: '1', confirmed: '2', ended: '3' } as const
export type OrderTab = CodeOf<typeof OrderTab>
