import { ask } from '../dialogs/boxes'
import { dayText } from '../dialogs/days'
import { lateComponent } from '../late'
import type { PageInstance } from '../page'
import type { Answer } from '../types'

interface Stay {
  start: string
  end: string
}

/** Days are "yyyy-MM-dd". One module's calendars end at a last day, the other's go on. */
export interface CalendarModule {
  showSingleSelectCalendar(day: string): Promise<Answer<string>>
  showCalendarWithDate(last: string): Promise<Answer<string>>
  /** the JSON text of {start, end} */
  showDoubleSelectCalendar(arrival: string, departure: string): Promise<Answer<string>>
  showHotelCalendarWithDate(last: string, arrival: string, departure: string): Promise<Answer<Stay>>
}

const calendar = lateComponent(() => import('./calendar-sheet.vue'))

export function createCalendarModule(page: PageInstance): CalendarModule {
  const show = (days: string[], last?: string) =>
    ask<Answer<string[]>>(page, {
      component: calendar,
      attributes: { days, last },
      cancelled: { result: 'cancel' },
    })
  async function day(shown: string, last?: string): Promise<Answer<string>> {
    const { data } = await show([shown], last)
    return data ? { result: 'success', data: data[0]! } : { result: 'cancel' }
  }
  async function stay(arrival: string, departure: string, last?: string): Promise<Answer<Stay>> {
    const { data } = await show([arrival, departure], last)
    return data ? { result: 'success', data: { start: data[0]!, end: data[1]! } } : { result: 'cancel' }
  }
  return {
    showSingleSelectCalendar: (shown) => day(shown),
    showCalendarWithDate: (last) => day(dayText(new Date()), last),
    async showDoubleSelectCalendar(arrival, departure) {
      const { data } = await stay(arrival, departure)
      return data ? { result: 'success', data: JSON.stringify(data) } : { result: 'cancel' }
    },
    showHotelCalendarWithDate: (last, arrival, departure) => stay(arrival, departure, last),
  }
}
