import { usePhone } from '@/phone'
import { maxNights } from '@/rules/limits'
import { useShared } from '@/shared'
import { settleStay, type Stay } from './stay'

/** The phone's calendars for the day of a flight and for a stay. Undefined when the user has changed nothing. */
export function useDatePickers() {
  const { environment, native } = usePhone()
  const { business, utils } = useShared()
  const calendar = native.calendarModule
  const isIOS = environment.platform === 'iOS'
  const lastDay = () => business.getNextMonth(utils.getCurrentDate())
  /** A calendar may be open past midnight. */
  function isOver(day: string): boolean {
    const isPast = business.dateCampare(utils.getCurrentDate(), day)
    if (isPast) utils.toast('日期不能早于当前日期')
    return isPast
  }

  async function pickDay(shown: string): Promise<string | undefined> {
    const { data } = isIOS
      ? await calendar.showCalendarWithDate(lastDay(), shown)
      : await calendar.showSingleSelectCalendar(shown, lastDay())
    return data && isOver(data) ? undefined : data
  }

  /** `nights`: the longest stay that the page can ask for */
  async function pickStay(shown: Stay, nights = maxNights): Promise<Stay | undefined> {
    const { start, end } = shown
    const { data } = isIOS
      ? await calendar.showHotelCalendarWithDate(lastDay(), start, end)
      : await calendar.showDoubleSelectCalendar(start, end)
    if (!data) return undefined
    const picked = typeof data === 'string' ? (JSON.parse(data) as Stay) : data
    if (isOver(picked.start)) return undefined
    if (business.durationDay(picked.start, picked.end) > nights) {
      utils.toast(`最大的查询区间是${nights}天`)
      return undefined
    }
    const { stay, error } = settleStay(shown, picked)
    if (error) utils.toast(error)
    return stay
  }

  return { pickDay, pickStay }
}
