// Restaurants.
import type { CodeOf } from './code'

/** How a list of restaurants is sorted: the nearest, the cheapest, the dearest or the largest discount first. */
export const ShopSorting = { nearest: 1, cheapest: 2, dearest: 3, discount: 4 } as const
export type ShopSorting = CodeOf<typeof ShopSorting>

/** The choice that a sheet over the list of restaurants offers: the largest distance, or the sorting. */
export const MealSheet = { radius: '0', order: '1' } as const
export type MealSheet = CodeOf<typeof MealSheet>
