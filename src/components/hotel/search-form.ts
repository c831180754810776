// The texts of the hotel search form, and how a choice of stars and prices is stored. Also corrects dates that have
// passed.
import type { Utils } from '@/shared'
import { highestPrice } from '@/shared/business/hotels'
import type { HotelSearch, StarChoice } from '@/shared/records/hotel'
import { yuan } from '@/shared/utils/amounts'

/** the label of the field for stars and prices while no stars are chosen */
export const anyStars = '价格/星级'

type Stars = Pick<HotelSearch, 'starRate' | 'label' | 'lowRate' | 'highRate'>

/** Removes the last comma of codes or names, as the sheet `star-select` returns them: "3,4," → "3,4". */
const trimmed = (text = '') => text.slice(0, -1)

/**
 * Converts the choice of stars and prices in the sheet `star-select` to the fields of a hotel search. `{}` gives a
 * search for all stars and prices. `choiceOf` does the reverse.
 */
export const starsOf = ({ filter, label, low, high }: Partial<StarChoice>): Stars => ({
  starRate: trimmed(filter),
  label: trimmed(label) || anyStars,
  lowRate: low || undefined,
  highRate: high || undefined,
})

/**
 * Converts the stars and prices of a hotel search to a choice in the sheet `star-select`: the reverse of `starsOf`. The
 * hotel list sends this choice to the search form, and stores it for the next visit.
 */
export const choiceOf = ({ starRate, label, lowRate = '', highRate = '' }: Stars): StarChoice => ({
  filter: `${starRate},`,
  label: starRate && `${label},`,
  low: lowRate,
  ol: lowRate,
  high: highRate,
  oh: highRate,
})

/**
 * Returns the price range of a hotel search as a text: ￥200-500, ￥200以上 without an upper limit, ￥500以下 without a
 * lower limit, "" without both. Without a limit, `lowRate` or `highRate` is missing or 0. `highRate` can also be the
 * constant `highestPrice` of `business/hotels`, which means no upper limit.
 */
export function priceText({ lowRate, highRate }: Partial<Stars>): string {
  const [low, high] = [Number(lowRate ?? 0), Number(highRate ?? 0)]
  const isOpen = !high || high === highestPrice
  if (low) return isOpen ? `${yuan(low)}以上` : `${yuan(low)}-${high}`
  return isOpen ? '' : `${yuan(high)}以下`
}

type Days = Pick<HotelSearch, 'arrivalDate' | 'departureDate'>

/**
 * Returns the dates of a hotel search (yyyy-MM-dd), corrected if the arrival has passed. The arrival is then today. The
 * departure stays, unless it is before tomorrow: then it becomes tomorrow.
 */
export function withoutPastDays(
  { arrivalDate, departureDate }: Days,
  utils: Pick<Utils, 'getCurrentDate' | 'getTomorrow'>,
): Days {
  const [today, tomorrow] = [utils.getCurrentDate(), utils.getTomorrow()]
  if (arrivalDate >= today && departureDate >= tomorrow) return { arrivalDate, departureDate }
  return { arrivalDate: today, departureDate: departureDate > tomorrow ? departureDate : tomorrow }
}
