import type { DataOf } from '#domain/operations'

/**
 * Returns the lowest fare of each day in `days`, or `undefined` for a day without a price. The days are dates such as
 * "2024-05-01", in ascending order.
 *
 * `prices` is the server's response. If it has a price for every day, prices and days are matched by their order, since
 * the response's dates can have another format, such as "2024-05-01 00:00". Otherwise the dates are compared.
 */
export function lowestFares(days: string[], prices: DataOf<'flyLowestPrices'>): (number | undefined)[] {
  const isComplete = prices.length === days.length
  return days.map(
    (day, index) => (isComplete ? prices[index] : prices.find(({ depDate }) => depDate === day))?.ticketPrice,
  )
}
