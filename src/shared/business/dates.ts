// Dates as lists and forms show them, comparisons of dates, flight times and countdowns.
import { CountDown, decisionMinutes } from '#domain/codes/approvals'
import {
  addDays,
  chinaNow,
  day,
  dayOf,
  dayText,
  hour,
  ifValid,
  momentText,
  readDate,
  timeText,
  twoDigits,
} from '#domain/dates'

const minute = 60_000
const weekdays = [...'日一二三四五六']

/** Returns the date in milliseconds, rounded down to whole seconds. */
const wholeSeconds = (date: Date) => Math.floor(date.getTime() / 1000) * 1000

/** How much time an approver has to decide on an order, in milliseconds. */
const decisionTimes: Partial<Record<CountDown, number>> = {
  [CountDown.flight]: decisionMinutes.flight * minute,
  [CountDown.hotel]: decisionMinutes.hotel * minute,
}

/** Returns whether the second date is earlier than the first. False if they are equal or invalid. */
const isEarlier = (first: string, second: string) => readDate(second) < readDate(first)
/** Converts a clock time, HH:mm, to minutes since midnight. */
function minutesOf(clock: string): number {
  const [hours, minutes] = clock.split(':')
  return Number(hours) * 60 + Number(minutes)
}

const monthText = ifValid((date) => `${date.getUTCFullYear()}年${date.getUTCMonth() + 1}月`)
const monthDay = ifValid((date) => `${date.getUTCMonth() + 1}月${date.getUTCDate()}日`)
const fullTime = ifValid(
  (date) =>
    `${date.getUTCFullYear()}年${monthDay(date)} ${timeText(date)}:${twoDigits(date.getUTCSeconds())}`,
)
const shortDay = ifValid((date) => `${twoDigits(date.getUTCMonth() + 1)}-${twoDigits(date.getUTCDate())}`)

/**
 * Creates the functions of `business` for dates, flight times and countdowns. Dates are texts such as "2018-03-05" or
 * "2018-03-05 08:30". For an invalid date, most functions return "".
 */
export const createDates = (now: () => Date) => ({
  formatDate: dayOf,
  /** Formats a date as 03-05. */
  formatDay: (text: string | undefined) => (text ? shortDay(readDate(text)) : ''),
  /** Formats a date as 03-05. */
  getShortDate: (text: string) => shortDay(readDate(text)),
  /** Returns the weekday of a date: 周一, or 星期一 if `long` is true. */
  getWeek(text: string, long?: unknown): string {
    const name = weekdays[readDate(text).getUTCDay()]
    return name ? (long ? '星期' : '周') + name : ''
  },
  /** Returns whether a time has come. False for an invalid time. */
  isPast: (text: string) => readDate(text) <= now(),
  /** Returns the day before a date, yyyy-MM-dd. If `later` is true, returns the day after the date. */
  getDateStr: (text: string, later?: unknown) => dayText(addDays(readDate(text), later ? 1 : -1)),
  /** Despite its name, returns the day thirty days after a date. */
  getNextMonth: (text: string) => dayText(addDays(readDate(text), 30)),
  /** Formats a date as 3月5日. */
  formatLocalDate: (text: string) => monthDay(readDate(text)),
  /** Formats a time as 2018年3月5日 08:30:00. */
  formatLocalTime: (text: string) => fullTime(readDate(text)),
  /** Formats a time as 2018-03-05 08:30. */
  formatLocalShortTime: (text: string) => momentText(readDate(text)),
  dateCampare: isEarlier,
  /**
   * Returns the number of days from `start` to `end`, rounded if the texts contain times. Negative if `end` is earlier,
   * NaN for an invalid date.
   */
  durationDay: (start: string, end: string) =>
    Math.round((readDate(end).getTime() - readDate(start).getTime()) / day),
  /** Returns whether an hour is in a range: "07" is in "6-12". The end of the range isn't included. */
  isAtThisTime(range: string, hourText: string): boolean {
    const [from, to] = range.split('-').map((part) => Number.parseInt(part, 10))
    const at = Number.parseInt(hourText, 10)
    return to !== undefined && from! <= at && at < to
  },
  /**
   * Returns the time between two clock times: `duration('08:00', '10:30')` returns `{ day: 0, duration: '2小时30分' }`.
   * If `arrival` is earlier than `departure`, the flight arrives on the next day, and `day` is 1.
   */
  duration(departure: string, arrival: string) {
    const next = minutesOf(arrival) < minutesOf(departure) ? 1 : 0
    const minutes = minutesOf(arrival) - minutesOf(departure) + next * 24 * 60
    return { day: next, duration: `${Math.floor(minutes / 60)}小时${minutes % 60}分` }
  },
  /** Returns how soon a flight departs. `departure` is a time such as "2018-03-05 08:30". */
  flyduration(departure: string) {
    const left = (readDate(departure).getTime() - wholeSeconds(now())) / 1000
    const rest = left % 86_400
    return {
      /** the remaining time without whole days: 2小时0分钟 */
      time: `${Math.trunc(rest / 3600)}小时${Math.trunc((rest % 3600) / 60)}分钟`,
      /**
       * whether fares with the `policyType` BSP can still be booked: 0 means yes, 2 means yes after a warning (in the
       * last two and a half hours), 1 means no (in the last hour)
       */
      bsp: left <= 3600 ? 1 : left < 9000 ? 2 : 0,
      /** true in the last two and a half hours; no page uses this field */
      b2b: left < 9000,
    }
  },
  /**
   * Returns the digits of a countdown. `show` is false if no time is left.
   * - For `CountDown.flight` and `CountDown.hotel`, `created` is the time at which the order was created. If it is ""
   *   or in the future, `show` is false too.
   * - For `CountDown.remaining`, `created` is "", and `remaining` is the time to show, in milliseconds.
   */
  getCountDown(kind: CountDown, created: string, remaining = 0): CountDownRecord {
    const elapsed = created ? wholeSeconds(now()) - readDate(created).getTime() : 0
    const limit = decisionTimes[kind]
    const left = limit === undefined ? remaining : limit - elapsed
    if (!(left > 0)) return { show: false, ms: 0, me: 0, ss: 0, se: 0 }
    const minutes = Math.floor((left % hour) / minute)
    const seconds = Math.floor((left % minute) / 1000)
    return {
      // Hide the countdown if `created` is "" or in the future: `left` is then at least `limit`.
      show: limit === undefined || left < limit,
      ms: Math.floor(minutes / 10),
      me: minutes % 10,
      ss: Math.floor(seconds / 10),
      se: seconds % 10,
    }
  },

  // No page calls the functions below.
  /** Returns the month of a date in two forms: `{ date: '2018-3', datestr: '2018年3月' }`. */
  formatLocalShort(text: string) {
    const date = readDate(text)
    return { date: `${date.getUTCFullYear()}-${date.getUTCMonth() + 1}`, datestr: monthText(date) }
  },
  /** Formats a date as 2018年3月. */
  formatLocalShortDate: (text: string) => monthText(readDate(text)),
  /** Formats a date as 2018年3月5日. */
  formatLocalDateLong: (text: string) => `${readDate(text).getUTCFullYear()}年${monthDay(readDate(text))}`,
  timeCampare: isEarlier,
  /** Returns whether the second date is earlier than the first, or equal to it. */
  timeCampreWithEq: (first: string, second: string) => readDate(second) <= readDate(first),
  /** Returns the number of days between two dates, never negative: 0.5 for twelve hours. */
  GetDateDiff: (start: string, end: string) =>
    Math.abs(readDate(end).getTime() - readDate(start).getTime()) / day,
})

/** The functions of `business` for dates. Use them in modules that aren't created for a page. */
export const dates = createDates(chinaNow)

/** The digits of a countdown, for example 09:58: `ms` is 0, `me` is 9, `ss` is 5 and `se` is 8. */
export interface CountDownRecord {
  show: boolean
  ms: number
  me: number
  ss: number
  se: number
}
