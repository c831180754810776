// For hotel pages: texts for the supplier's codes and rules, and the hours from which guests choose their latest
// arrival.
import { addDays, dayText, isBetween, momentText, hour as oneHour, readDate, twoDigits } from '#domain/dates'
import type { HotelAmenities, PrepayRule } from '#domain/records/hotel'
import type { CodeName } from '#domain/records/org'
import { searchWords } from '#domain/typed-texts'
import { tones, upcomingTones } from '../tones'
import { amenityNames } from './amenities'

/** Returns the codes and names in a text such as "1:双床 2:单床". */
const entries = (text: string): CodeName[] =>
  text.split(' ').map((entry) => {
    const [code = '', name = ''] = entry.split(':')
    return { code, name }
  })

/** Returns the facilities by which hotels can be filtered, such as 免费wifi. */
const facilities = () =>
  entries(
    '1:免费wifi 2:收费wifi 3:免费宽带 4:收费宽带 5:免费停车场 6:收费停车场 7:免费接机服务 8:收费接机服务 9:室内游泳池 10:室外游泳池 11:健身房 12:商务中心 13:会议室 14:酒店餐厅',
  )

/** Returns the themes by which hotels can be filtered, such as 海景. */
const themes = () =>
  entries(
    '97:客栈 98:家庭旅馆 99:青年旅舍 100:精品酒店 101:情侣酒店 105:园林庭院 103:海景 106:农家乐 102:温泉酒店 104:高尔夫酒店 107:四合院 259:别墅 260:聚会做饭 261:商旅之家 262:休闲情调 263:看病就医 264:度假休闲 266:培训学习 267:聚会 268:蜜月出行',
  )

const stars: Record<string, string> = {
  '1': '一星级',
  '2': '二星级',
  '3': '三星级',
  '4': '四星级',
  '5': '五星级',
}
const categories: Record<string, string> = {
  '0': '客栈型',
  '1': '客栈型',
  '2': '客栈型',
  '3': '舒适型',
  '4': '高档型',
  '5': '豪华型',
  A: '公寓型',
}

/** The highest price that users can enter in a hotel search. It stands for "no upper limit". */
export const highestPrice = 99_999_999

/**
 * The placeholder of the keyword field in the hotel search. Pages also store this text in place of an empty keyword, so
 * read a stored keyword with `keywordOf`.
 */
export const keywordPlaceholder = '关键字/酒店/地址'

/** Returns the keyword of a hotel search, "" for none. Earlier versions could also store a keyword of spaces only. */
export const keywordOf = (text: string | undefined): string =>
  text === keywordPlaceholder ? '' : searchWords(text ?? '')

/** A time that the user can choose as the latest arrival at a hotel. */
export interface ArrivalChoiceRecord {
  label: string
  time: string
  datetime: string
  hour: number
  /** the earliest arrival, usually three hours before the latest arrival: 2018-05-31 15:00 */
  earlytime: string
  date: string
  bstyle: string
  bcolor: string
  tcolor: string
  /** the guarantee for an arrival at this time: 担保金:300元. Undefined if the hotel requires none. */
  guarantee?: string
}

/** Returns the last minute in which a room can be cancelled free of charge: 2024-05-01 17:59 */
function deadline(arrival: string, daysLater: number, hours: number): string {
  const date = addDays(readDate(arrival), daysLater)
  date.setUTCHours(date.getUTCHours() - hours, date.getUTCMinutes() - 1)
  return momentText(date)
}

const radians = (degrees: number) => (degrees * Math.PI) / 180

/** Creates the functions of `business` for hotels. */
export const createHotels = (now: () => Date) => ({
  /** Returns the names of a hotel's amenities, without those whose code is unknown. */
  getHotelFacilities(hotel?: HotelAmenities): string[] {
    const { serviceAmenities, generalAmenities, recreationAmenities } = hotel ?? {}
    return amenityNames(
      [serviceAmenities, generalAmenities, recreationAmenities].flatMap((codes) => codes?.split(',') ?? []),
    )
  },
  /**
   * Returns a hotel's star rating as a text: 三星级. For a hotel without stars, returns its category: 舒适型. "" for an
   * unknown code.
   */
  getRateStar: (star?: string, category?: string) => (star ? stars[star] : categories[category ?? '']) ?? '',
  /**
   * Returns the last minute in which a guaranteed room can be cancelled free of charge:
   * - `getGuardDate('2024-05-02', 6)` returns "2024-05-01 17:59", six hours before the day of arrival begins.
   * - `getGuardDate('2024-05-02', 6, 1)` returns "2024-05-02 17:59", six hours before this day ends.
   */
  getGuardDate: (arrival: string, hours: number, kind?: number | string) =>
    deadline(arrival, String(kind) === '1' ? 1 : 0, hours),
  /**
   * Returns the cancellation rule of a prepaid room as a text: until when a cancellation is free of charge, and what it
   * costs afterwards. "" if the rule says neither.
   */
  getChangeDate(arrival: string, rule: PrepayRule): string {
    let text = rule.deductFeesBefore === 0 ? `${deadline(arrival, 1, rule.hour)}前免费变更/取消;` : ''
    if (rule.deductFeesAfter === 1) text += `之后至${arrival} 23:59变更/取消,将收取`
    const loss = '如未入住将扣除全额房费。'
    if (rule.cashScaleFirstAfter === 'FristNight') text += `首晚房费作为罚金;之后无法变更/取消,${loss}`
    if (rule.cashScaleFirstAfter === 'Percent')
      text += `房费的${rule.deductNumAfter}%作为罚金,之后无法变更/取消,${loss}`
    if (rule.cashScaleFirstAfter === 'Money')
      text += `${rule.deductNumAfter}作为罚金,之后无法变更/取消,${loss}`
    return text
  },
  /**
   * Returns the times that the user can choose as the latest arrival: each full hour from 14:00 to 6:00 on the next
   * morning. For an arrival today, the first choice is at least four hours after the current hour: 19:00 at 15:30. After
   * midnight, the choices are still those of the booked night: 4:00 to 6:00 at 0:30, and none from 3:00 on.
   *
   * Arrivals from the hour `windowStart` to the hour `windowEnd` require a guarantee of `amount` yuan. The hour 30 is
   * 6:00 on the next morning. If `isAlwaysGuaranteed` is true, all arrivals require the guarantee.
   */
  getLastTime(
    arrival: string,
    isAlwaysGuaranteed: unknown,
    windowStart: number,
    windowEnd: number,
    amount: number | string,
  ): ArrivalChoiceRecord[] {
    const next = dayText(addDays(readDate(arrival), 1))
    /** the hours since the day of arrival began, negative before that day */
    const elapsed = Math.floor((now().getTime() - readDate(arrival).getTime()) / oneHour)
    const first = elapsed < 11 ? 14 : elapsed + 4
    return Array.from({ length: 31 - first }, (_, index) => {
      const slot = first + index
      const isNextDay = slot >= 24
      const hour = isNextDay ? slot - 24 : slot
      const time = `${twoDigits(hour)}:00`
      const isGuaranteed = isAlwaysGuaranteed || (windowStart <= slot && slot <= windowEnd)
      return {
        label: slot > 24 ? `次日${time}` : time,
        time,
        datetime: `${isNextDay ? next : arrival} ${time}`,
        hour,
        earlytime: `${arrival} ${isNextDay ? '23:59' : `${slot - 3}:00`}`,
        date: isNextDay ? next : arrival,
        bstyle: 'dashed',
        bcolor: upcomingTones.light,
        tcolor: tones.faint,
        guarantee: isGuaranteed ? `担保金:${Number(amount)}元` : undefined,
      }
    })
  },
  /** Returns the distance between two positions as a text: 350m or 1.2km */
  getDistance(from: { lon: number; lat: number }, lon: number, lat: number): string {
    const [a, b, difference] = [radians(from.lat), radians(lat), radians(lon - from.lon)]
    const cosine = Math.sin(a) * Math.sin(b) + Math.cos(a) * Math.cos(b) * Math.cos(difference)
    const distance = Math.acos(Math.min(1, cosine)) * 6371
    return distance < 1
      ? `${Math.floor(distance * 1000)}m`
      : `${(Math.round(distance * 10) / 10).toFixed(1)}km`
  },

  // No page calls the functions below, except `facilities`.
  checkGuranteeTime: isBetween,
  /** Returns the names of facilities by their codes: "1,5" gives 免费wifi and 免费停车场. Leaves out unknown codes. */
  getFacilities: (codes: string) =>
    codes.split(',').flatMap((code) => facilities().find((entry) => entry.code === code)?.name ?? []),
  facilities,
  themes,
  /** Returns two groups of options for a hotel filter: 床型 and 早餐. */
  getBedType: () => [
    { type: '0', clazz: 'flight-wrapper', name: '床型', data: entries('1:双床 2:单床') },
    {
      type: '1',
      clazz: 'flight-wrapper',
      name: '早餐',
      data: entries('1:不含早 2:含单早 3:含双早 4:含三早以上'),
    },
  ],
  /** Returns the breakfast in the extra service `id`: 含早, 含双早 or 不含早. Undefined if `list` has no such service. */
  getValueAdd(
    id: string,
    list: { valueAddId: string; typeCode: string; isInclude?: unknown; amount?: number }[],
  ): string | undefined {
    const found = list.find((entry) => entry.valueAddId === id)
    if (!found) return undefined
    if (found.typeCode !== '01' || !found.isInclude) return '不含早'
    return Number(found.amount) === 2 ? '含双早' : '含早'
  },
})
