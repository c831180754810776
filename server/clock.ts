// Days and times are texts such as "2024-05-01" and "2024-05-01 09:30:00". So the operators `<` and `>` compare them
// correctly.
import { addDays as addDaysTo, chinaNow, day, dayText, readDate, timestamp } from '#domain/dates'

/**
 * Parses a day or time: "2024-05-01", "2024-05-01 09:30" or "2024-05-01 09:30:00". Also accepts "2024-5-1" and
 * "2024-05-01T09:30". A day without a time means 00:00. Returns undefined for other texts, and for days and times that
 * don't exist, such as "2024-02-30".
 */
export function parseMoment(text: string): Date | undefined {
  if (!/^\d{4}-\d{1,2}-\d{1,2}([ T]\d{1,2}:\d{2}(:\d{2})?)?$/.test(text.trim())) return undefined
  const date = readDate(text)
  // `readDate` accepts days that don't exist: 2024-02-30 becomes 2024-03-01.
  const [given, read] = [text, timestamp(date)].map((time) => time.match(/\d+/g)!.map(Number))
  return given!.every((number, index) => number === read![index]) ? date : undefined
}

/**
 * Adds days to a day, or subtracts them if `days` is negative: `addDays('2024-05-01', -1)` is "2024-04-30". `day` must
 * be valid. If it contains a time, the time is ignored.
 */
export const addDays = (day: string, days: number) => dayText(addDaysTo(readDate(day), days))

/**
 * Returns the number of days from one day to another, negative if `to` is earlier. Ignores times: from one evening to
 * the next morning it is 1.
 */
export const daysBetween = (from: string, to: string) =>
  (Date.parse(to.slice(0, 10)) - Date.parse(from.slice(0, 10))) / day

export interface Clock {
  /** Returns the current time in China. See `chinaNow`. */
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

/** Creates `world.clock`. `read` returns the real time, or that of a test. */
export function createClock(read = () => new Date()): Clock {
  const now = () => chinaNow(read())
  const start = now()
  return {
    now,
    time: () => timestamp(now()),
    today: () => dayText(now()),
    day: (days) => addDays(dayText(start), days),
    at: (days, time = '09:30:00') => `${addDays(dayText(start), days)} ${time}`,
    minutes: (minutes) => timestamp(new Date(start.getTime() + minutes * 60_000)),
  }
}
