import type { DataOf } from '@/shared/operations'

/**
 * Returns the lowest fare of each day, in the order of `days`; `undefined` for a day without a price. `prices` is the
 * server's response. If it has as many prices as there are days, they belong to the days in this order, whatever the
 * format of their dates. Otherwise each price is found by its date, yyyy-MM-dd.
 */
export function lowestFares(days: string[], prices: DataOf<'flyLowestPrices'>): (number | undefined)[] {
  const isComplete = prices.length === days.length
  return days.map(
    (day, index) => (isComplete ? prices[index] : prices.find(({ depDate }) => depDate === day))?.ticketPrice,
  )
}
