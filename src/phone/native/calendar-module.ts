import { defineAsyncComponent } from 'vue'
import { showDialog } from '../dialogs/show-dialog'
import type { PageInstance } from '../page'
import type { NativeResult } from '../types'

interface Stay {
  start: string
  end: string
}

export interface CalendarModule {
  /**
   * Lets the user pick a day from today on. All days are texts such as "2026-03-01". `day` is selected at first, or
   * today if `day` is "". `last` is the last day that can be picked, by default a year from today. On iOS, call
   * `showCalendarWithDate` instead.
   */
  showSingleSelectCalendar(day: string, last?: string): Promise<NativeResult<string>>
  /** Does the same as `showSingleSelectCalendar` on Android, but the parameters are in another order. */
  showCalendarWithDate(last: string, day?: string): Promise<NativeResult<string>>
  /**
   * Lets the user pick a hotel stay within a year from today. `data` is JSON text:
   * {"start":"2026-03-01","end":"2026-03-03"}. `arrival` and `departure` are selected at first, or today and tomorrow
   * if both are "". On iOS, call `showHotelCalendarWithDate` instead.
   */
  showDoubleSelectCalendar(arrival: string, departure: string): Promise<NativeResult<string>>
  /**
   * Does the same as `showDoubleSelectCalendar` on Android, but `data` is an object instead of JSON text. `last` is the
   * last day that can be picked, or "" for a year from today.
   */
  showHotelCalendarWithDate(last: string, arrival: string, departure: string): Promise<NativeResult<Stay>>
}

const calendar = defineAsyncComponent(() => import('./calendar-sheet.vue'))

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
    showCalendarWithDate: (last, shown = '') => show([shown], last, day),
    showDoubleSelectCalendar: (arrival, departure) =>
      show([arrival, departure], undefined, (days) => JSON.stringify(stay(days))),
    showHotelCalendarWithDate: (last, arrival, departure) => show([arrival, departure], last, stay),
  }
}
