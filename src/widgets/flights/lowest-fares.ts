import type { DataOf } from '@/shared/operations'

/**
 * Returns the lowest fare of each day in `days`, or `undefined` for a day without a price. The days are dates such as
 * "2024-05-01", in ascending order.
 *
 * `prices` is the server's response. If it has as many prices as there are days, the first price belongs to the first
 * day, and so on: the dates in the response can then have any format. Otherwise each day gets the price with its date.
 */
export function lowestFares(days: string[], prices: DataOf<'flyLowestPrices'>): (number | undefined)[] {
  const isComplete = prices.length === days.length
  return days.map(
    (day, index) => (isComplete ? prices[index] : prices.find(({ depDate }) => depDate === day))?.ticketPrice,
  )
}
