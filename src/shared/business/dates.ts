// Date texts of lists and forms, comparisons of dates, flight times and countdowns.
import { decisionTime } from '../codes/approvals'
import type { CodeOf } from '../codes/code'
import type { CountDownRecord } from '../records/shared'
import {
  addDays,
  day,
  dayOf,
  dayText,
  hour,
  ifValid,
  momentText,
  readDate,
  timeText,
  twoDigits,
} from '../utils/dates'

const minute = 60_000
const weekdays = [...'日一二三四五六']

const wholeSeconds = (date: Date) => Math.floor(date.getTime() / 1000) * 1000

/** What runs out: the time in which an order has to be approved and paid, or one that is given. */
export const CountDown = { flight: 1, hotel: 2, given: 3 } as const
export type CountDown = CodeOf<typeof CountDown>
const windows: Partial<Record<CountDown, number>> = {
  [CountDown.flight]: decisionTime.flight * minute,
  [CountDown.hotel]: decisionTime.hotel * minute,
}

const isEarlier = (first: string, second: string) => readDate(second) < readDate(first)
/** Minutes of the day of a clock time, HH:mm. */
function minutesOf(clock: string): number {
  const [hours, minutes] = clock.split(':')
  return Number(hours) * 60 + Number(minutes)
}

const month = ifValid((date) => `${date.getFullYear()}年${date.getMonth() + 1}月`)
const monthDay = ifValid((date) => `${date.getMonth() + 1}月${date.getDate()}日`)
const monthDayTime = ifValid(
  (date) => `${date.getFullYear()}年${monthDay(date)} ${timeText(date)}:${twoDigits(date.getSeconds())}`,
)
const monthDayTwo = ifValid((date) => `${twoDigits(date.getMonth() + 1)}-${twoDigits(date.getDate())}`)

export const createDates = (now: () => Date) => ({
  formatDate: dayOf,
  formatDay: (text: string | undefined) => (text ? monthDayTwo(readDate(text)) : ''),
  getShortDate: (text: string) => monthDayTwo(readDate(text)),
  getWeek(text: string, long?: unknown): string {
    const name = weekdays[readDate(text).getDay()]
    return name ? (long ? '星期' : '周') + name : ''
  },
  getDateStr: (text: string, later?: unknown) => dayText(addDays(readDate(text), later ? 1 : -1)),
  /** In spite of its name: thirty days later. */
  getNextMonth: (text: string) => dayText(addDays(readDate(text), 30)),
  formatLocalDate: (text: string) => monthDay(readDate(text)),
  formatLocalTime: (text: string) => monthDayTime(readDate(text)),
  formatLocalShortTime: (text: string) => momentText(readDate(text)),
  /** Whether the second is strictly earlier than the first. */
  dateCampare: isEarlier,
  /** Calendar days from start to end; a change of the clock between them doesn't matter. */
  durationDay: (start: string, end: string) =>
    Math.round((readDate(end).getTime() - readDate(start).getTime()) / day),
  isAtThisTime(range: string, text: string): boolean {
    const [from, to] = range.split('-').map((part) => Number.parseInt(part, 10))
    const at = Number.parseInt(text, 10)
    return to !== undefined && from! <= at && at < to
  },
  /** The time between two clock times; an arrival before the departure is on the next day. */
  duration(departure: string, arrival: string) {
    const next = minutesOf(arrival) < minutesOf(departure) ? 1 : 0
    const minutes = minutesOf(arrival) - minutesOf(departure) + next * 24 * 60
    return { day: next, duration: `${Math.floor(minutes / 60)}小时${minutes % 60}分` }
  },
  /** How near a departure is: 1 less than an hour, 2 less than two and a half hours. */
  flyduration(departure: string) {
    const left = (readDate(departure).getTime() - wholeSeconds(now())) / 1000
    const rest = left % 86_400
    return {
      time: `${Math.trunc(rest / 3600)}小时${Math.trunc((rest % 3600) / 60)}分钟`,
      bsp: left <= 3600 ? 1 : left < 9000 ? 2 : 0,
      b2b: left < 9000,
    }
  },
  /** What is left of an order's time since it was `created`, or of a given one in milliseconds. */
  getCountDown(kind: CountDown, created: string, count = 0): CountDownRecord {
    const elapsed = created ? wholeSeconds(now()) - readDate(created).getTime() : 0
    const whole = windows[kind]
    const left = whole === undefined ? count : whole - elapsed
    if (!(left > 0)) return { show: false, ms: 0, me: 0, ss: 0, se: 0 }
    const minutes = Math.floor((left % hour) / minute)
    const seconds = Math.floor((left % minute) / 1000)
    return {
      show: whole === undefined || left < whole,
      ms: Math.floor(minutes / 10),
      me: minutes % 10,
      ss: Math.floor(seconds / 10),
      se: seconds % 10,
    }
  },

  // No page calls these.
  formatLocalShort(text: string) {
    const date = readDate(text)
    return { date: `${date.getFullYear()}-${date.getMonth() + 1}`, datestr: month(date) }
  },
  formatLocalShortDate: (text: string) => month(readDate(text)),
  formatLocalDateLong: (text: string) => `${readDate(text).getFullYear()}年${monthDay(readDate(text))}`,
  timeCampare: isEarlier,
  timeCampreWithEq: (first: string, second: string) => readDate(second) <= readDate(first),
  GetDateDiff: (start: string, end: string) =>
    Math.abs(readDate(end).getTime() - readDate(start).getTime()) / day,
})
