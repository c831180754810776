import { usePhone } from '@/phone'
import { maxNights } from '@/rules/limits'
import { useShared } from '@/shared'
import { settleStay, type Stay } from './stay'

/**
 * Returns `pickDay` and `pickStay`, with which the user picks a day or a hotel stay in the phone's calendar. Both
 * return undefined if the user cancels or the choice isn't valid.
 */
export function useDatePickers() {
  const { environment, native } = usePhone()
  const { business, utils } = useShared()
  const calendar = native.calendarModule
  const isIOS = environment.platform === 'iOS'
  const lastDay = () => business.getNextMonth(utils.getCurrentDate())
  /**
   * Returns whether a day is past, and shows an error if so. A calendar that is open at midnight still offers such a
   * day.
   */
  function warnIfPast(day: string): boolean {
    const isPast = business.dateCampare(utils.getCurrentDate(), day)
    if (isPast) utils.toast('日期不能早于当前日期')
    return isPast
  }

  /** Returns the picked day as yyyy-MM-dd; undefined if the user cancels or picks a past day. */
  async function pickDay(current: string): Promise<string | undefined> {
    const { data } = isIOS
      ? await calendar.showCalendarWithDate(lastDay(), current)
      : await calendar.showSingleSelectCalendar(current, lastDay())
    return data && warnIfPast(data) ? undefined : data
  }

  /**
   * Returns the picked stay; undefined if the user cancels, or picks a past day or more than `maximum` nights. If the
   * departure isn't after the arrival, shows an error and corrects it.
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
