// Days and times are texts such as "2024-05-01" and "2024-05-01 09:30:00". So the operators `<` and `>` compare them
// correctly.
import { twoDigits } from '../src/shared/utils/dates'

/** Returns a day as "2024-05-01". */
export const dayText = (date: Date) =>
  `${String(date.getFullYear()).padStart(4, '0')}-${twoDigits(date.getMonth() + 1)}-${twoDigits(date.getDate())}`

/** Returns a time as "2024-05-01 09:30:00". */
export const formatMoment = (date: Date) =>
  `${dayText(date)} ${twoDigits(date.getHours())}:${twoDigits(date.getMinutes())}:${twoDigits(date.getSeconds())}`

/**
 * Parses a day or time in the server's time zone: "2024-05-01", "2024-05-01 09:30" or "2024-05-01 09:30:00". Also
 * accepts "2024-5-1" and "2024-05-01T09:30". A day without a time means 00:00. Returns undefined for other texts, and
 * for days that don't exist, such as "2024-02-30".
 */
export function parseMoment(text: string): Date | undefined {
  const found = /^(\d{4})-(\d{1,2})-(\d{1,2})(?:[ T](\d{1,2}):(\d{2})(?::(\d{2}))?)?$/.exec(text.trim())
  if (!found) return undefined
  const [year = 0, month = 0, day = 0, hour = 0, minute = 0, second = 0] = found
    .slice(1)
    .map((part) => Number(part ?? 0))
  const date = new Date(year, month - 1, day, hour, minute, second)
  // `Date` accepts days that don't exist: 2024-02-30 becomes 2024-03-01.
  const isDay = date.getFullYear() === year && date.getMonth() === month - 1 && date.getDate() === day
  const isValid = isDay && hour < 24 && minute < 60 && second < 60
  return isValid ? date : undefined
}

/**
 * Adds days to a day, or subtracts them if `days` is negative: `addDays('2024-05-01', -1)` is "2024-04-30". `day` must
 * be valid. If it contains a time, the time is ignored.
 */
export function addDays(day: string, days: number): string {
  const date = parseMoment(day.slice(0, 10)) ?? new Date(NaN)
  date.setDate(date.getDate() + days)
  return dayText(date)
}

/**
 * Returns the number of days from one day to another, negative if `to` is earlier. Ignores times: from one evening to
 * the next morning it is 1.
 */
export const daysBetween = (from: string, to: string) =>
  Math.round((Date.parse(to.slice(0, 10)) - Date.parse(from.slice(0, 10))) / 86_400_000)

export interface Clock {
  now(): Date
  /** Returns the current time: "2024-05-01 09:30:00". */
  time(): string
  /** Returns the current day: "2024-05-01". */
  today(): string
  /** Returns a day relative to the server's start, as "2024-05-01": `day(-3)` is three days before the start. */
  day(days: number): string
  /**
   * Returns a time on a day relative to the server's start: `at(-3, '08:00:00')` is 08:00 three days before the start.
   * The default time is 09:30.
   */
  at(days: number, time?: string): string
  /** Returns a time relative to the server's start: `minutes(-20)` is 20 minutes before the start. */
  minutes(minutes: number): string
}

/** Creates `world.clock`. `now` returns its time, by default the real time. */
export function createClock(now: () => Date = () => new Date()): Clock {
  const start = now()
  return {
    now,
    time: () => formatMoment(now()),
    today: () => dayText(now()),
    day: (days) => addDays(dayText(start), days),
    at: (days, time = '09:30:00') => `${addDays(dayText(start), days)} ${time}`,
    minutes: (minutes) => formatMoment(new Date(start.getTime() + minutes * 60_000)),
  }
}
