import {
  addDays,
  day,
  dayOf,
  dayText,
  hour,
  momentText,
  readDate,
  timestamp,
  timeText,
  twoDigits,
} from '#domain/dates'

/** Formats a date by a pattern: "yyyyMMdd" gives "20180305". */
function fillPattern(date: Date, pattern: string): string {
  const parts: [string, number][] = [
    ['M', date.getUTCMonth() + 1],
    ['d', date.getUTCDate()],
    ['h', date.getUTCHours()],
    ['m', date.getUTCMinutes()],
    ['s', date.getUTCSeconds()],
    ['q', Math.floor(date.getUTCMonth() / 3) + 1],
  ]
  let text = pattern.replace(/y{1,4}/, (run) => String(date.getUTCFullYear()).slice(-run.length))
  for (const [letter, value] of parts) {
    text = text.replace(new RegExp(`${letter}+`), (run) =>
      run.length > 1 ? twoDigits(value) : String(value),
    )
  }
  return text.replace('S', String(date.getUTCMilliseconds()))
}

/** Creates the functions of `utils` for dates and times. For a text that isn't a date, most functions return "". */
export function createDates(now: () => Date) {
  /** Returns the day after a date, yyyy-MM-dd. */
  const next = (text: string) => dayText(addDays(readDate(text), 1))
  return {
    /** Returns today's date, yyyy-MM-dd. */
    getCurrentDate: () => dayText(now()),
    /** Returns the day of a date text, yyyy-MM-dd. */
    formatDate: (text: string) => dayText(readDate(text)),
    getNextDate: next,
    /** Returns the day before a date, yyyy-MM-dd. */
    getBeforeDate: (text: string) => dayText(addDays(readDate(text), -1)),
    /** Returns tomorrow's date, yyyy-MM-dd. */
    getTomorrow: () => dayText(addDays(now(), 1)),
    /** Returns the current time, without a zero before the hour: 9:05 */
    getCurrentTime: () => timeText(now()).replace(/^0/, ''),
    /** Returns the time of a date text: 09:05 */
    getShortTime: (text: string) => timeText(readDate(text)),
    /** Returns the day and the time of a date text: `{ date: '2018-03-05', time: '08:30' }`. "" without a text. */
    getDateTime(text: string | undefined): { date: string; time: string } | '' {
      return text ? { date: dayText(readDate(text)), time: timeText(readDate(text)) } : ''
    },
    getDateStr: dayOf,
    /**
     * Returns the day and the time of a date text: 2018-03-05 08:30. If `kind` is "second", adds the seconds:
     * 2018-03-05 08:30:00. Returns "" without a text.
     */
    formatDateTime: (text: string | undefined, kind?: string): string =>
      (kind === 'second' ? timestamp : momentText)(readDate(text)),
    /** Returns the current time, formatted by a pattern such as "yyyy-MM-dd hh:mm". */
    sinceTime: (pattern: string) => fillPattern(now(), pattern),

    // No page calls the functions below.
    /** Returns the day of a `Date`, yyyy-MM-dd. */
    DateFormat: dayText,
    getTomorrowStr: next,
    /** Returns the date `days` days after today, yyyy-MM-dd. */
    getPayDate: (days: number) => dayText(addDays(now(), days)),
    /** Returns the date of the day after tomorrow, yyyy-MM-dd. */
    getTomorrowNext: () => dayText(addDays(now(), 2)),
    /** Returns the hour of a date text: 8 for "2018-03-05 08:30". */
    getHoursNum: (text: string) => readDate(text).getUTCHours(),
    /** Adds the seconds to a time: "08:30" gives "08:30:00". */
    formatTime: (text: string) => `${text}:00`,
    /** Returns whether the first date is later than the second. */
    timeCampare: (a: string, b: string) => readDate(a) > readDate(b),
    /** Returns the number of full hours from `start` to `end`, two clock times of one day. */
    timeDiff: (date: string, start: string, end: string) =>
      Math.floor(
        ((readDate(`${date} ${end}`).getTime() - readDate(`${date} ${start}`).getTime()) % day) / hour,
      ),
    /** Formats a date text by a pattern such as "yyyy-MM-dd hh:mm". */
    dateFormatStr: (text: string, pattern: string) => fillPattern(readDate(text), pattern),
  }
}
