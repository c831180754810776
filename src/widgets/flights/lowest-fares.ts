import type { DataOf } from '@/shared/operations'

/**
 * Returns the lowest fare of each day in `days`, or `undefined` for a day without a price. The days are dates such as
 * "2024-05-01", in ascending order.
 *
 * `prices` is the server's response. If it has a price for every day, the function matches days and prices by their
 * order, so that the format of the response's dates doesn't matter. Otherwise it matches them by date.
 */
export function lowestFares(days: string[], prices: DataOf<'flyLowestPrices'>): (number | undefined)[] {
  const isComplete = prices.length === days.length
  return days.map(
    (day, index) => (isComplete ? prices[index] : prices.find(({ depDate }) => depDate === day))?.ticketPrice,
  )
}
