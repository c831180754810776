// Restaurants.
import type { CodeOf } from './code'

/** The order of a list of restaurants: the nearest, the cheapest, the dearest or the largest discount first. */
export const ShopSorting = { nearest: 1, cheapest: 2, dearest: 3, discount: 4 } as const
export type ShopSorting = CodeOf<typeof ShopSorting>

/** The choice in a sheet over the list of restaurants: their distance, or their order. */
export const MealSheet = { radius: '0', order: '1' } as const
export type MealSheet = CodeOf<typeof MealSheet>
