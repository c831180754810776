// Dates and times as texts. A date text is "yyyy-MM-dd", with or without a time after it. Slashes are read like dashes.
// All times are China's, wherever the phone and the server are. Each `Date` here shows China's time in its UTC fields.

const form = /^\s*(\d{4})[-/](\d{1,2})[-/](\d{1,2})(?:[ T]+(\d{1,2}):(\d{1,2})(?::(\d{1,2}))?)?/

export const hour = 3_600_000
export const day = 24 * hour

/** the offset of China's time zone from UTC, in milliseconds */
const chinaOffset = 8 * hour

/**
 * Returns the current time in China, as a `Date` whose UTC fields show it. The sample server and the tests pass `now`,
 * because they have clocks of their own.
 */
export const chinaNow = (now = new Date()): Date => new Date(now.getTime() + chinaOffset)

/**
 * Returns the date for a text such as "2018-03-05", "2018/3/5 08:30" or "2018-03-05T08:30:15". Ignores a time zone in
 * the text. Without a time, the date is at midnight. A day that doesn't exist becomes a day of the next month:
 * "2018-02-30" gives 2 March. Returns an invalid date if the text is undefined or doesn't begin with a day. Comparisons
 * of an invalid date with `<` and `>` are always false.
 */
export function readDate(text: string | undefined): Date {
  const found = form.exec(text ?? '')
  if (!found) return new Date(NaN)
  const [year, month, date, hours, minutes, seconds] = found.slice(1).map((part) => Number(part ?? 0))
  return new Date(Date.UTC(year!, month! - 1, date, hours, minutes, seconds))
}

/** Returns a function that formats a date like `write`, but returns "" for an invalid date. */
export function ifValid(write: (date: Date) => string) {
  return (date: Date): string => (Number.isNaN(date.getTime()) ? '' : write(date))
}

/** Returns a number with at least two digits: 5 gives "05". */
export const twoDigits = (number: number): string => String(number).padStart(2, '0')

/** Returns the day and time of a date with the seconds, yyyy-MM-dd HH:mm:ss; "" for an invalid date. */
export const timestamp = ifValid((date) => date.toISOString().slice(0, 19).replace('T', ' '))

/** Returns the day and time of a date, yyyy-MM-dd HH:mm; "" for an invalid date. */
export const momentText = (date: Date): string => timestamp(date).slice(0, 16)

/** Returns the day of a date, yyyy-MM-dd; "" for an invalid date. */
export const dayText = (date: Date): string => timestamp(date).slice(0, 10)

/** Returns the clock time of a date, HH:mm; "" for an invalid date. */
export const timeText = (date: Date): string => timestamp(date).slice(11, 16)

/**
 * A time as a server may send it: "2018-03-05T08:30:00.123+08:00". Seconds, their fractions and the time zone are
 * optional.
 */
const longTime = /^(\d{4}-\d\d-\d\d)[T ](\d\d:\d\d(?::\d\d)?)(?:\.\d+)?(Z|([+-]\d\d):?(\d\d))?$/

/**
 * Converts a time from the server to China's time: "2018-03-05T00:30:00Z" gives "2018-03-05 08:30:00". A time without a
 * zone is China's time already: "2018-03-05T08:30" gives "2018-03-05 08:30". Returns other texts unchanged, such as a
 * day without a time.
 */
export function toChinaTime(text: string): string {
  const [, date, clock, zone, hours = '0', minutes = '0'] = longTime.exec(text) ?? []
  const time = `${date}T${clock}`
  if (!clock || Number.isNaN(Date.parse(`${time}Z`))) return text
  const offset = Number(hours) * 60 + Math.sign(Number(hours) || 1) * Number(minutes)
  const moment = new Date(Date.parse(`${time}Z`) + (zone ? chinaOffset - offset * 60_000 : 0))
  return timestamp(moment).slice(0, time.length)
}

/** Returns the day of a date text, yyyy-MM-dd. "" for a missing or invalid text. */
export const dayOf = (text: string | undefined): string => (text ? dayText(readDate(text)) : '')

/** Returns a new date that is `count` days later, or earlier if `count` is negative. */
export const addDays = (date: Date, count: number): Date => new Date(date.getTime() + count * day)

/**
 * Returns whether `moment` is in a period, including both ends: from the time `start` on the day `date` to the time
 * `end` on the same day, or on the next day if `endsNextDay` is true. False if `date` or `moment` isn't a date.
 * `isBetween('2018-03-05', '2018-03-06 01:00', true, '18:00', '02:00')` returns true.
 */
export function isBetween(
  date: string,
  moment: string,
  endsNextDay: unknown,
  start: string,
  end: string,
): boolean {
  const last = endsNextDay ? dayText(addDays(readDate(date), 1)) : date
  const time = readDate(moment)
  return readDate(`${date} ${start}`) <= time && time <= readDate(`${last} ${end}`)
}

/** Returns the day `count` days from today, yyyy-MM-dd. */
export const dayFromNow = (count: number): string => dayText(addDays(chinaNow(), count))
