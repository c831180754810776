import { dayText } from '../days'
import { showDialog } from '../dialogs/show-dialog'
import { lazyComponent } from '../load-order'
import type { PageInstance } from '../page'
import type { NativeResult } from '../types'

interface Stay {
  start: string
  end: string
}

export interface CalendarModule {
  showSingleSelectCalendar(day: string, last?: string): Promise<NativeResult<string>>
  showCalendarWithDate(last: string, day?: string): Promise<NativeResult<string>>
  showDoubleSelectCalendar(arrival: string, departure: string): Promise<NativeResult<string>>
  showHotelCalendarWithDate(last: string, arrival: string, departure: string): Promise<NativeResult<Stay>>
}

const calendar = lazyComponent(() => import('./calendar-sheet.vue'))

/**
 * Creates a page's native module `calendarModule`. Its functions let the user pick a day or a stay in a calendar. They
 * resolve to the picked day or stay as `data`:
 * - `showSingleSelectCalendar(day, last)` and `showCalendarWithDate(last, day)`: a day, such as "2026-03-01".
 * - `showHotelCalendarWithDate(last, arrival, departure)`: a stay, { start: "2026-03-01", end: "2026-03-03" }.
 * - `showDoubleSelectCalendar(arrival, departure)`: a stay as JSON text.
 *
 * If the user closes the calendar, the `result` is "cancel", without `data`.
 *
 * The parameters are days such as "2026-03-01", or "" for the default:
 * - `day` is selected at first, by default today.
 * - `arrival` and `departure` are selected at first, by default today and tomorrow.
 * - `last` is the last day that can be picked, by default a year from today. Past days can't be picked.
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
