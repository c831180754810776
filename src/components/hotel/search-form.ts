// The texts of the hotel search form, and how a choice of stars and prices is stored.
import type { Utils } from '@/shared'
import { highestPrice } from '@/shared/business/hotels'
import type { HotelSearch, StarChoice } from '@/shared/records/hotel'
import { yuan } from '@/shared/utils/amounts'

/** the label of the field for stars and prices while no stars are chosen */
export const anyStars = '价格/星级'

type Stars = Pick<HotelSearch, 'starRate' | 'label' | 'lowRate' | 'highRate'>

/** Removes the last comma of codes or names such as "3,4,": the sheet `star-select` returns them like this. */
const trimmed = (text = '') => text.slice(0, -1)

/**
 * Converts the stars and prices that were chosen in the sheet `star-select` to the fields of a hotel search. `{}` gives
 * a search without such limits. `choiceOf` does the reverse.
 */
export const starsOf = ({ filter, label, low, high }: Partial<StarChoice>): Stars => ({
  starRate: trimmed(filter),
  label: trimmed(label) || anyStars,
  lowRate: low || undefined,
  highRate: high || undefined,
})

/**
 * Converts the stars and prices of a hotel search to a choice in the sheet `star-select`. The hotel list sends and
 * stores this choice for the search form.
 */
export const choiceOf = ({ starRate, label, lowRate = '', highRate = '' }: Stars): StarChoice => ({
  filter: `${starRate},`,
  label: starRate && `${label},`,
  low: lowRate,
  ol: lowRate,
  high: highRate,
  oh: highRate,
})

/** Returns the price range of a search as ￥200-500, ￥200以上 or ￥500以下; `""` if prices aren't limited. */
export function priceText({ lowRate, highRate }: Partial<Stars>): string {
  const [low, high] = [Number(lowRate ?? 0), Number(highRate ?? 0)]
  const isOpen = !high || high === highestPrice
  if (low) return isOpen ? `${yuan(low)}以上` : `${yuan(low)}-${high}`
  return isOpen ? '' : `${yuan(high)}以下`
}

type Days = Pick<HotelSearch, 'arrivalDate' | 'departureDate'>

/**
 * Returns the dates of a search. If the arrival has passed, it becomes today, and the departure becomes tomorrow unless
 * it is later.
 */
export function withoutPastDays(
  { arrivalDate, departureDate }: Days,
  utils: Pick<Utils, 'getCurrentDate' | 'getTomorrow'>,
): Days {
  const [today, tomorrow] = [utils.getCurrentDate(), utils.getTomorrow()]
  if (arrivalDate >= today && departureDate >= tomorrow) return { arrivalDate, departureDate }
  return { arrivalDate: today, departureDate: departureDate > tomorrow ? departureDate : tomorrow }
}
