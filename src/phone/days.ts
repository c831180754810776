/**
 * Returns the day at the start of a text such as "2018-03-01 08:30" or "2018/3/1", as a `Date` at midnight local time.
 * Returns undefined for a day that doesn't exist, and for any other text, such as a placeholder.
 */
export function readDay(text: string | undefined): Date | undefined {
  const found = /^\s*(\d{4})[-/](\d{1,2})[-/](\d{1,2})/.exec(text ?? '')
  if (!found) return undefined
  const [year, month, date] = found.slice(1).map(Number) as [number, number, number]
  const day = new Date(year, month - 1, date)
  return day.getMonth() === month - 1 && day.getDate() === date ? day : undefined
}

/**
 * Returns the hour and the minute in a text as numbers: [8, 30] for "2018-03-01 08:30" or "08:30". Returns undefined if
 * the text doesn't contain a valid time.
 */
export function readTime(text: string | undefined): number[] | undefined {
  const found = /(?:^|\s)([01]?\d|2[0-3]):([0-5]\d)/.exec(text ?? '')
  return found?.slice(1).map(Number)
}

/** Returns a number as text with at least two digits: 7 as "07". */
export const twoDigits = (number: number): string => String(number).padStart(2, '0')

/** Returns a day as "yyyy-MM-dd". */
export const dayText = (day: Date): string =>
  `${day.getFullYear()}-${twoDigits(day.getMonth() + 1)}-${twoDigits(day.getDate())}`
