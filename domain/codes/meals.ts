import type { CodeOf } from './code'

/** How a list of restaurants is sorted: the nearest, the cheapest, the dearest or the largest discount first. */
export const ShopSorting = { nearest: 1, cheapest: 2, dearest: 3, discount: 4 } as const
export type ShopSorting = CodeOf<typeof ShopSorting>

/** The two sheets of the list of restaurants: one to choose the largest distance, and one to choose the sorting. */
export const MealSheet = { radius: '0', order: '1' } as const
export type MealSheet = CodeOf<typeof MealSheet>
