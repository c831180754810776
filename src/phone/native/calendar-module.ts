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
 * Calendars to pick a day, or the first and last day of a stay. Days are "yyyy-MM-dd". Days after `last` can't be
 * picked; without it the calendar ends after a year.
 */
export interface CalendarModule {
  /** `day` is selected at first. */
  showSingleSelectCalendar(day: string, last?: string): Promise<NativeResult<string>>
  /** `day` is selected at first, or else today. */
  showCalendarWithDate(last: string, day?: string): Promise<NativeResult<string>>
  /** Returns the JSON text of {start, end}. */
  showDoubleSelectCalendar(arrival: string, departure: string): Promise<NativeResult<string>>
  /** Returns the stay as an object. */
  showHotelCalendarWithDate(last: string, arrival: string, departure: string): Promise<NativeResult<Stay>>
}

const calendar = lazyComponent(() => import('./calendar-sheet.vue'))

/** Creates a page's native module `calendarModule`, whose calendars open over the page. */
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
