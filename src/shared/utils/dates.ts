// Dates and times as texts. A date text is "yyyy-MM-dd", with or without a time behind it;
// slashes in place of the dashes read the same. All of them are in the phone's own time.

const form = /^\s*(\d{4})[-/](\d{1,2})[-/](\d{1,2})(?:[ T]+(\d{1,2}):(\d{1,2})(?::(\d{1,2}))?)?/

export const hour = 3_600_000
export const day = 24 * hour

/** An unreadable text gives an invalid date, which compares as neither earlier nor later. */
export function readDate(text: string | undefined): Date {
  const found = form.exec(text ?? '')
  if (!found) return new Date(NaN)
  const [year, month, date, hours, minutes, seconds] = found.slice(1).map((part) => Number(part ?? 0))
  return new Date(year!, month! - 1, date, hours, minutes, seconds)
}

/** Writes nothing for a date that couldn't be read. */
export function ifValid(write: (date: Date) => string) {
  return (date: Date): string => (Number.isNaN(date.getTime()) ? '' : write(date))
}

export const twoDigits = (number: number): string => String(number).padStart(2, '0')

/** yyyy-MM-dd */
export const dayText = ifValid(
  (date) => `${date.getFullYear()}-${twoDigits(date.getMonth() + 1)}-${twoDigits(date.getDate())}`,
)

/** A day and time as some servers write it: with a T between them, with fractions, with its zone. */
const longTime = /^(\d{4}-\d\d-\d\d)[T ](\d\d:\d\d(?::\d\d)?)(?:\.\d+)?(Z|([+-]\d\d):?(\d\d))?$/
/** The company's time is that of China, ahead of universal time by so many minutes. */
const ahead = 8 * 60

/** A time as all others are written, which is that of China. Any other text stays. */
export function plainTime(text: string): string {
  const [, date, clock, zone, hours = '0', minutes = '0'] = longTime.exec(text) ?? []
  const time = `${date}T${clock}`
  if (!clock || Number.isNaN(Date.parse(`${time}Z`))) return text
  const offset = Number(hours) * 60 + Math.sign(Number(hours) || 1) * Number(minutes)
  const moment = new Date(Date.parse(`${time}Z`) + (zone ? ahead - offset : 0) * 60_000)
  return moment.toISOString().slice(0, time.length).replace('T', ' ')
}

/** The day of a date text; "" where there is none. */
export const dayOf = (text: string | undefined): string => (text ? dayText(readDate(text)) : '')

/** HH:mm */
export const timeText = ifValid((date) => `${twoDigits(date.getHours())}:${twoDigits(date.getMinutes())}`)

/** yyyy-MM-dd HH:mm */
export const momentText = ifValid((date) => `${dayText(date)} ${timeText(date)}`)

/** The day `count` calendar days later, at the same time. */
export function addDays(date: Date, count: number): Date {
  const moved = new Date(date)
  moved.setDate(moved.getDate() + count)
  return moved
}

/** Whether a moment lies between two clock times, both included, from a day on to the same day or the next. */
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

/** Fills the first run of each letter of a pattern, as in "yyyyMMddhhmmss". */
function fillPattern(date: Date, pattern: string): string {
  const parts: [string, number][] = [
    ['M', date.getMonth() + 1],
    ['d', date.getDate()],
    ['h', date.getHours()],
    ['m', date.getMinutes()],
    ['s', date.getSeconds()],
    ['q', Math.floor(date.getMonth() / 3) + 1],
  ]
  let text = pattern.replace(/y{1,4}/, (run) => String(date.getFullYear()).slice(-run.length))
  for (const [letter, value] of parts) {
    text = text.replace(new RegExp(`${letter}+`), (run) =>
      run.length > 1 ? twoDigits(value) : String(value),
    )
  }
  return text.replace('S', String(date.getMilliseconds()))
}

export function createDates(now: () => Date) {
  const next = (text: string) => dayText(addDays(readDate(text), 1))
  return {
    getCurrentDate: () => dayText(now()),
    formatDate: (text: string) => dayText(readDate(text)),
    getNextDate: next,
    getBeforeDate: (text: string) => dayText(addDays(readDate(text), -1)),
    getTomorrow: () => dayText(addDays(now(), 1)),
    getPayDate: (days: number) => dayText(new Date(now().getTime() + days * day)),
    getCurrentTime() {
      const date = now()
      return `${date.getHours()}:${twoDigits(date.getMinutes())}`
    },
    getShortTime: (text: string) => timeText(readDate(text)),
    getDateTime(text: string | undefined): { date: string; time: string } | '' {
      return text ? { date: dayText(readDate(text)), time: timeText(readDate(text)) } : ''
    },
    getDateStr: dayOf,
    formatDateTime(text: string | undefined, kind?: string): string {
      if (!text) return ''
      const date = readDate(text)
      const seconds = kind === 'second' ? `:${twoDigits(date.getSeconds())}` : ''
      return momentText(date) + seconds
    },
    sinceTime: (pattern: string) => fillPattern(now(), pattern),

    // No page calls these.
    DateFormat: dayText,
    getTomorrowStr: next,
    /** The default return date of a round trip: the day after tomorrow. */
    getTomorrowNext: () => dayText(addDays(now(), 2)),
    getHoursNum: (text: string) => readDate(text).getHours(),
    formatTime: (text: string) => `${text}:00`,
    /** Whether the first is strictly later than the second. */
    timeCampare: (a: string, b: string) => readDate(a) > readDate(b),
    /** Whole hours from the start to the end on one day, rounded down. */
    timeDiff: (date: string, start: string, end: string) =>
      Math.floor(
        ((readDate(`${date} ${end}`).getTime() - readDate(`${date} ${start}`).getTime()) % day) / hour,
      ),
    dateFormatStr: (text: string, pattern: string) => fillPattern(readDate(text), pattern),
  }
}

/** The text of the day that many days from now. */
export const dayFromNow = (count: number): string => dayText(addDays(new Date(), count))
