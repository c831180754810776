// Days and times as pages write them: "yyyy-MM-dd" and "HH:mm".

/** Undefined for what is no day, as a placeholder. */
export function readDay(text: string | undefined): Date | undefined {
  const found = /^\s*(\d{4})[-/](\d{1,2})[-/](\d{1,2})/.exec(text ?? '')
  if (!found) return undefined
  const [year, month, date] = found.slice(1).map(Number) as [number, number, number]
  const day = new Date(year, month - 1, date)
  return day.getMonth() === month - 1 && day.getDate() === date ? day : undefined
}

export function readTime(text: string | undefined): number[] | undefined {
  const found = /(?:^|\s)([01]?\d|2[0-3]):([0-5]\d)/.exec(text ?? '')
  return found?.slice(1).map(Number)
}

export const twoDigits = (number: number): string => String(number).padStart(2, '0')

/** yyyy-MM-dd */
export const dayText = (day: Date): string =>
  `${day.getFullYear()}-${twoDigits(day.getMonth() + 1)}-${twoDigits(day.getDate())}`
