import { usePhone } from '@/phone'
import { maxNights } from '@/rules/limits'
import { useShared } from '@/shared'
import { settleStay, type Stay } from './stay'

/**
 * Returns two functions that open the phone's calendar. Days are in the form "2024-05-01".
 * - `pickDay(current)` resolves to the day that the user picks. The day `current` is selected at first.
 * - `pickStay(current, maximum)` resolves to the hotel stay that the user picks: `{ start, end }`, the days of arrival
 *   and departure. The stay `current` is selected at first. If the picked departure isn't after the arrival, the
 *   function corrects the departure, and a toast says why.
 *
 * Both resolve to undefined if the user cancels. They also resolve to undefined, after a toast with the reason, if the
 * user picks a past day or a stay of more than `maximum` nights (90 by default).
 */
export function useDatePickers() {
  const { environment, native } = usePhone()
  const { business, utils } = useShared()
  const calendar = native.calendarModule
  const isIOS = environment.platform === 'iOS'
  const lastDay = () => business.getNextMonth(utils.getCurrentDate())
  /**
   * Returns whether a day is past, and shows an error if it is. The calendar offers no past days, but it may have been
   * opened before midnight.
   */
  function warnIfPast(day: string): boolean {
    const isPast = business.dateCampare(utils.getCurrentDate(), day)
    if (isPast) utils.toast('日期不能早于当前日期')
    return isPast
  }

  async function pickDay(current: string): Promise<string | undefined> {
    const { data } = isIOS
      ? await calendar.showCalendarWithDate(lastDay(), current)
      : await calendar.showSingleSelectCalendar(current, lastDay())
    return data && warnIfPast(data) ? undefined : data
  }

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
