// Functions for the fields of a hotel search: stars, prices and dates.
import { yuan } from '#domain/amounts'
import type { HotelSearch, StarChoice } from '@/between-pages/hotels'
import type { Utils } from '@/shared'
import { highestPrice } from '@/shared/business/hotels'

/** the label of the field for stars and prices while no stars are chosen */
export const anyStars = '价格/星级'

type Stars = Pick<HotelSearch, 'starRate' | 'label' | 'lowRate' | 'highRate'>

/** Removes the last comma: "3,4," → "3,4". */
const trimmed = (text = '') => text.slice(0, -1)

/** Converts a choice in `star-select` to fields of a hotel search. `{}` stands for all stars and prices. */
export const starsOf = ({ filter, label, low, high }: Partial<StarChoice>): Stars => ({
  starRate: trimmed(filter),
  label: trimmed(label) || anyStars,
  lowRate: low || undefined,
  highRate: high || undefined,
})

/** Converts the stars and prices of a hotel search back to a choice in `star-select`. */
export const choiceOf = ({ starRate, label, lowRate = '', highRate = '' }: Stars): StarChoice => ({
  filter: `${starRate},`,
  label: starRate && `${label},`,
  low: lowRate,
  ol: lowRate,
  high: highRate,
  oh: highRate,
})

/** Returns the price range of a hotel search as a text: ￥200-500, ￥200以上, ￥500以下, or "" without limits. */
export function priceText({ lowRate, highRate }: Partial<Stars>): string {
  const [low, high] = [Number(lowRate ?? 0), Number(highRate ?? 0)]
  const isOpen = !high || high === highestPrice
  if (low) return isOpen ? `${yuan(low)}以上` : `${yuan(low)}-${high}`
  return isOpen ? '' : `${yuan(high)}以下`
}

type Days = Pick<HotelSearch, 'arrivalDate' | 'departureDate'>

/** Replaces an arrival before today by today, and a departure before tomorrow by tomorrow. */
export function withoutPastDays(
  { arrivalDate, departureDate }: Days,
  utils: Pick<Utils, 'getCurrentDate' | 'getTomorrow'>,
): Days {
  const [today, tomorrow] = [utils.getCurrentDate(), utils.getTomorrow()]
  if (arrivalDate >= today && departureDate >= tomorrow) return { arrivalDate, departureDate }
  return { arrivalDate: today, departureDate: departureDate > tomorrow ? departureDate : tomorrow }
}
