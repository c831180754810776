import { usePhone } from '@/phone'
import { maxNights } from '@/rules/limits'
import { useShared } from '@/shared'
import { settleStay, type Stay } from './stay'

/**
 * Returns two functions that open the phone's calendar, in which `current` is selected at first.
 * - `pickDay(current)` resolves to a day, yyyy-MM-dd.
 * - `pickStay(current, maximum)` resolves to the days of a hotel stay, `{ start, end }`. If the picked departure isn't
 *   after the arrival, it corrects the departure and says so in a toast.
 *
 * Both resolve to undefined if the user cancels, or after a toast if they pick a past day. `pickStay` does the same if
 * they pick more than `maximum` nights, 90 by default.
 */
export function useDatePickers() {
  const { environment, native } = usePhone()
  const { business, utils } = useShared()
  const calendar = native.calendarModule
  const isIOS = environment.platform === 'iOS'
  const lastDay = () => business.getNextMonth(utils.getCurrentDate())
  /**
   * Returns whether a day is past, and shows an error if so. A calendar that was opened before midnight still offers
   * the day that has passed.
   */
  function warnIfPast(day: string): boolean {
    const isPast = business.dateCampare(utils.getCurrentDate(), day)
    if (isPast) utils.toast('日期不能早于当前日期')
    return isPast
  }

  /** Resolves to the picked day, yyyy-MM-dd, or to undefined if the user cancels or picks a past day. */
  async function pickDay(current: string): Promise<string | undefined> {
    const { data } = isIOS
      ? await calendar.showCalendarWithDate(lastDay(), current)
      : await calendar.showSingleSelectCalendar(current, lastDay())
    return data && warnIfPast(data) ? undefined : data
  }

  /**
   * Resolves to the picked stay, or to undefined if the user cancels, or picks a past day or more than `maximum`
   * nights. If the departure isn't after the arrival, shows an error and corrects the departure.
   */
  async function pickStay(current: Stay, maximum = maxNights): Promise<Stay | undefined> {
    const { start, end } = current
    const { data } = isIOS
      ? await calendar.showHotelCalendarWithDate(lastDay(), start, end)
      : await calendar.showDoubleSelectCalendar(start, end)
    if (!data) return undefined
    const picked = typeof data === 'string' ? (JSON.parse(data) as Stay) : data
    if (warnIfPast(picked.start)) return undefined
    if (business.durationDay(picked.start, picked.end) > maximum) {
      utils.toast(`最大的查询区间是${maximum}天`)
      return undefined
    }
    const { stay, error } = settleStay(current, picked)
    if (error) utils.toast(error)
    return stay
  }

  return { pickDay, pickStay }
}
