import { describe, expect, onTestFinished, test, vi } from 'vitest'
import type { CountDown } from '#domain/codes/approvals'
import { dayFromNow, momentText, readDate } from '#domain/dates'
import { createDates as createTexts } from '@/shared/business/dates'
import { createDates } from '@/shared/utils/dates'
import { createClock } from '../../server/clock'

test.each([
  ['America/New_York', '2026-12-31T06:00-05:00', '2026-12-31 19:00'],
  ['America/New_York', '2026-12-31T23:30-05:00', '2027-01-01 12:30'],
  ['Europe/London', '2026-12-31T21:00Z', '2027-01-01 05:00'],
  ['Asia/Tokyo', '2027-01-01T00:30+09:00', '2026-12-31 23:30'],
  ['Australia/Sydney', '2027-01-01T06:00+11:00', '2027-01-01 03:00'],
  // Summer time begins, so these clocks have no 02:30.
  ['America/New_York', '2027-03-14T02:30+08:00', '2027-03-14 02:30'],
])('in the time zone %s, %s is %s', (zone, moment, time) => {
  vi.stubEnv('TZ', zone)
  vi.setSystemTime(moment)
  onTestFinished(() => void vi.useRealTimers().unstubAllEnvs())
  expect([dayFromNow(0), createClock().time()]).toEqual([time.slice(0, 10), `${time}:00`])
  expect(momentText(readDate(time))).toBe(time)
})

const at = (text: string) => () => new Date(`${text}Z`)
const dates = createDates(at('2024-03-05T09:05:07'))
const texts = createTexts(at('2024-03-05T09:05:07'))

test.each<[unknown, unknown]>([
  [dates.getCurrentDate(), '2024-03-05'],
  [dates.getCurrentTime(), '9:05'],
  [dates.getTomorrow(), '2024-03-06'],
  [createDates(at('2024-11-29T23:00:00')).getTomorrowNext(), '2024-12-01'],
  [dates.getPayDate(-5), '2024-02-29'],
  [dates.getNextDate('2023-02-28'), '2023-03-01'],
  [dates.getNextDate('2024/02/28 10:00'), '2024-02-29'],
  [dates.getBeforeDate('2024-01-01'), '2023-12-31'],
  [dates.getShortTime('2024-03-05 09:05:59'), '09:05'],
  [dates.getHoursNum('2024-03-05 23:59'), 23],
  [dates.getDateTime('2024-03-05 09:05'), { date: '2024-03-05', time: '09:05' }],
  [
    [dates.getDateTime(''), dates.getDateStr(undefined), dates.formatDateTime('')],
    ['', '', ''],
  ],
  [dates.formatDateTime('2024-03-05 09:05:05', 'second'), '2024-03-05 09:05:05'],
  [dates.formatDateTime('2024-03-05 09:05:05'), '2024-03-05 09:05'],
  [dates.sinceTime('yyyyMMddhhmmss'), '20240305090507'],
  [dates.dateFormatStr('2024-12-05 14:30', 'yy-M-d hh:m q yyyy'), '24-12-5 14:30 4 yyyy'],
  [dates.timeDiff('2024-03-05', '10:00', '12:30'), 2],
  [dates.timeDiff('2024-03-05', '12:30', '10:00'), -3],
  [dates.timeCampare('2024-03-05 10:00', '2024-03-05 09:59'), true],
  [dates.timeCampare('2024-03-05', 'no date'), false],
])('date texts of utils: %j', (actual, expected) => expect(actual).toEqual(expected))

test.each<[unknown, unknown]>([
  [texts.formatDate('2024-12-31 23:59:59'), '2024-12-31'],
  [
    [texts.formatDate(undefined), texts.formatDay(''), texts.formatLocalDate(''), texts.getShortDate('soon')],
    ['', '', '', ''],
  ],
  [texts.formatDay('2024-03-05'), '03-05'],
  [
    [texts.getWeek('2024-03-05', true), texts.getWeek('2024-03-10')],
    ['星期二', '周日'],
  ],
  [texts.getWeek('soon'), ''],
  [
    [texts.getDateStr('2024-03-01'), texts.getDateStr('2024-12-31', true)],
    ['2024-02-29', '2025-01-01'],
  ],
  [texts.getNextMonth('2024-01-31'), '2024-03-01'],
  [texts.formatLocalShort('2024-03-05'), { date: '2024-3', datestr: '2024年3月' }],
  [texts.formatLocalDate('2024-03-05'), '3月5日'],
  [texts.formatLocalTime('2024-03-05 09:07:03'), '2024年3月5日 09:07:03'],
  [texts.timeCampare('2024-03-05', '2024-03-05'), false],
  [texts.timeCampreWithEq('2024-03-05', '2024-03-05'), true],
  [texts.dateCampare('2024-03-05 10:00', '2024-03-05 09:00'), true],
  [texts.GetDateDiff('2024-03-07 12:00', '2024-03-06'), 1.5],
  [
    [texts.durationDay('2024-02-28', '2024-03-01'), texts.durationDay('2024-03-02', '2024-03-01')],
    [2, -1],
  ],
  [
    ['07', '6', '12', '', '5:59'].map((hour) => texts.isAtThisTime('6-12', hour)),
    [true, true, false, false, false],
  ],
  [texts.isAtThisTime('12', '12'), false],
])('date texts of business: %j', (actual, expected) => expect(actual).toEqual(expected))

test.each([
  ['22:00', '19:30', 1, '21小时30分'],
  ['10:00', '09:30', 1, '23小时30分'],
  ['08:00', '10:05', 0, '2小时5分'],
  ['08:00', '08:00', 0, '0小时0分'],
])('a flight from %s to %s', (departure, arrival, day, duration) =>
  expect(texts.duration(departure, arrival)).toEqual({ day, duration }),
)

describe('how near a departure is', () => {
  const now = '2024-03-05T09:00:00'
  test.each([
    ['2024-03-05 08:00:00', 1, true],
    ['2024-03-05 10:00:00', 1, true, '1小时0分钟'],
    ['2024-03-05 10:00:01', 2, true, '1小时0分钟'],
    ['2024-03-05 11:29:59', 2, true, '2小时29分钟'],
    ['2024-03-05 11:30:00', 0, false, '2小时30分钟'],
    ['2024-03-06 11:00:00', 0, false, '2小时0分钟'],
  ])('%s', (departure, bsp, b2b, time?: string) =>
    expect(createTexts(at(now)).flyduration(departure)).toMatchObject({ bsp, b2b, ...(time && { time }) }),
  )
})

describe('countdowns', () => {
  const now = '2024-03-05T09:30:00.900'
  test.each<[string, CountDown, string, number | undefined, string]>([
    ['a flight order 5:50 old', 1, '2024-03-05 09:24:10', undefined, '09:10'],
    ['a flight order whose time has ended', 1, '2024-03-05 09:15:00', undefined, 'hidden'],
    ['a hotel order a second old', 2, '2024-03-05 09:29:59', undefined, '29:59'],
    ['a hotel order 31 minutes old', 2, '2024-03-05 08:59:00', undefined, 'hidden'],
    ['an order made this very second', 1, '2024-03-05 09:30:00', undefined, 'hidden'],
    ['an order of the future', 2, '2024-03-05 09:31:00', undefined, 'hidden'],
    ['an order without its time', 1, '', undefined, 'hidden'],
    ['a remaining time, without its hours', 3, '', 3_723_000, '02:03'],
    ['almost a minute', 3, '', 59_900, '00:59'],
    ['no remaining time', 3, '', 0, 'hidden'],
  ])('%s', (_, kind, created, count, expected) => {
    const { show, ms, me, ss, se } = createTexts(at(now)).getCountDown(kind, created, count)
    expect(show ? `${ms}${me}:${ss}${se}` : 'hidden').toBe(expected)
  })
})
