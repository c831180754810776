import type { DataOf } from '@/shared/operations'

/**
 * The lowest fares of three days in a row. Three entries are those days in their order, however their dates are
 * written; of fewer, each is told by its date.
 */
export function lowestFares(days: string[], answer: DataOf<'flyLowestPrices'>): (number | undefined)[] {
  const isWhole = answer.length === days.length
  return days.map(
    (day, place) => (isWhole ? answer[place] : answer.find(({ depDate }) => depDate === day))?.ticketPrice,
  )
}
