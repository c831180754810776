import type { DataOf } from '@/shared/operations'

/**
 * Returns the lowest fare of each day, in the order of `days`; `undefined` for a day without a price.
 *
 * `prices` is the server's response. If it has a price for every day, the prices are in the order of `days`: their
 * dates don't matter, and can have any format. Otherwise each price is found by its date, yyyy-MM-dd.
 */
export function lowestFares(days: string[], prices: DataOf<'flyLowestPrices'>): (number | undefined)[] {
  const isComplete = prices.length === days.length
  return days.map(
    (day, index) => (isComplete ? prices[index] : prices.find(({ depDate }) => depDate === day))?.ticketPrice,
  )
}
