import { usePhone } from '@/phone'
import { maxNights } from '#domain/rules/limits'
import { useShared } from '@/shared'
import { settleStay, type Stay } from './stay'

/** Returns functions that open the phone's calendar. */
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

  return {
    /**
     * Lets the user pick a day, such as "2024-05-01". The day `current` is selected at first. Resolves to undefined if
     * the user cancels, or after a toast with the reason if they pick a past day.
     */
    pickDay,
    /**
     * Like `pickDay`, but for a hotel stay. Also resolves to undefined, after a toast, if the stay has more than
     * `maximum` nights (90 by default). If the picked departure isn't after the arrival, `settleStay` corrects
     * the departure, and a toast says why.
     */
    pickStay,
  }
}
