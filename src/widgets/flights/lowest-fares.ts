import type { DataOf } from '@/shared/operations'

/**
 * Returns the lowest fare of each day, in the order of `days`; `undefined` for a day without a price. If the server has
 * returned as many prices as there are days, they are in the same order, and the format of their dates doesn't matter.
 * Otherwise each price is found by its date.
 */
export function lowestFares(days: string[], prices: DataOf<'flyLowestPrices'>): (number | undefined)[] {
  const isComplete = prices.length === days.length
  return days.map(
    (day, index) => (isComplete ? prices[index] : prices.find(({ depDate }) => depDate === day))?.ticketPrice,
  )
}
