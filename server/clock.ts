// Days and times are texts that sort as they follow each other: "2024-05-01" and "2024-05-01 09:30:00".
import { twoDigits } from '../src/shared/utils/dates'

export const dayText = (date: Date) =>
  `${String(date.getFullYear()).padStart(4, '0')}-${twoDigits(date.getMonth() + 1)}-${twoDigits(date.getDate())}`

export const formatMoment = (date: Date) =>
  `${dayText(date)} ${twoDigits(date.getHours())}:${twoDigits(date.getMinutes())}:${twoDigits(date.getSeconds())}`

/** The moment that a day or time text names, in the server's own time zone; undefined for anything else. */
export function parseMoment(text: string): Date | undefined {
  const found = /^(\d{4})-(\d{1,2})-(\d{1,2})(?:[ T](\d{1,2}):(\d{2})(?::(\d{2}))?)?$/.exec(text.trim())
  if (!found) return undefined
  const [year = 0, month = 0, day = 0, hour = 0, minute = 0, second = 0] = found
    .slice(1)
    .map((part) => Number(part ?? 0))
  const date = new Date(year, month - 1, day, hour, minute, second)
  // The years up to 99 would be those of the last century.
  const isDay = date.getFullYear() === year && date.getMonth() === month - 1 && date.getDate() === day
  const real = isDay && hour < 24 && minute < 60 && second < 60
  return real ? date : undefined
}

export function addDays(day: string, days: number): string {
  const date = parseMoment(day.slice(0, 10)) ?? new Date(NaN)
  date.setDate(date.getDate() + days)
  return dayText(date)
}

/** Whole days from one day to another; both may carry a time. */
export const daysBetween = (from: string, to: string) =>
  Math.round((Date.parse(to.slice(0, 10)) - Date.parse(from.slice(0, 10))) / 86_400_000)

export interface Clock {
  now(): Date
  /** now, as text */
  time(): string
  today(): string
  /** a day counted from the server's start: day(-3), day(7) */
  day(days: number): string
  /** the same with a time */
  at(days: number, time?: string): string
  /** so many minutes from the server's start */
  minutes(minutes: number): string
}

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
