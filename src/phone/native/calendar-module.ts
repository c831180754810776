import { dayText } from '../days'
import { showDialog } from '../dialogs/show-dialog'
import { lazyComponent } from '../load-order'
import type { PageInstance } from '../page'
import type { NativeResult } from '../types'

interface Stay {
  start: string
  end: string
}

/**
 * Calendars that open over the page. The user picks a day, or the first and last day of a stay. Each function resolves
 * to `{ result, data }`: `data` is what the user has picked, and `result` is "cancel" if they close the calendar.
 *
 * Days are in the form "2026-03-01". Past days and days after `last` can't be picked; without `last` the calendar ends
 * after a year. `day`, or `arrival` and `departure`, are selected at first.
 */
export interface CalendarModule {
  /** Lets the user pick a day, and resolves to it. */
  showSingleSelectCalendar(day: string, last?: string): Promise<NativeResult<string>>
  /** Lets the user pick a day, and resolves to it. Without `day`, today is selected at first. */
  showCalendarWithDate(last: string, day?: string): Promise<NativeResult<string>>
  /** Lets the user pick a stay. Resolves to it as JSON text: {"start":"2026-03-01","end":"2026-03-03"}. */
  showDoubleSelectCalendar(arrival: string, departure: string): Promise<NativeResult<string>>
  /** Lets the user pick a stay. Resolves to it as an object: { start: "2026-03-01", end: "2026-03-03" }. */
  showHotelCalendarWithDate(last: string, arrival: string, departure: string): Promise<NativeResult<Stay>>
}

const calendar = lazyComponent(() => import('./calendar-sheet.vue'))

/**
 * Creates a page's native module `calendarModule`. Its functions open a calendar over the page, in which the days that
 * are passed are selected at first. They resolve to what the user picks, as `data`:
 * - `showSingleSelectCalendar(day, last)` and `showCalendarWithDate(last, day)`: a day, such as "2026-03-01".
 * - `showHotelCalendarWithDate(last, arrival, departure)`: a stay, { start: "2026-03-01", end: "2026-03-03" }.
 * - `showDoubleSelectCalendar(arrival, departure)`: a stay as JSON text.
 *
 * Past days and days after `last` can't be picked. Without `last`, the calendar ends after a year. The `result` is
 * "cancel" if the user closes the calendar.
 */
export function createCalendarModule(page: PageInstance): CalendarModule {
  async function show<T>(
    days: string[],
    last: string | undefined,
    read: (picked: string[]) => T,
  ): Promise<NativeResult<T>> {
    const { data } = await showDialog<NativeResult<string[]>>(page, {
      component: calendar,
      attributes: { days, last },
      cancelled: { result: 'cancel' },
    })
    return data ? { result: 'success', data: read(data) } : { result: 'cancel' }
  }
  const day = ([picked = '']: string[]) => picked
  const stay = ([start = '', end = '']: string[]): Stay => ({ start, end })

  return {
    showSingleSelectCalendar: (shown, last) => show([shown], last, day),
    showCalendarWithDate: (last, shown = dayText(new Date())) => show([shown], last, day),
    showDoubleSelectCalendar: (arrival, departure) =>
      show([arrival, departure], undefined, (days) => JSON.stringify(stay(days))),
    showHotelCalendarWithDate: (last, arrival, departure) => show([arrival, departure], last, stay),
  }
}
