// What the search form shows of a search, and how it finds the last one again.
import type { Utils } from '@/shared'
import { highestPrice } from '@/shared/business/hotels'
import type { HotelSearch, StarChoice } from '@/shared/records/hotel'
import { yuan } from '@/shared/utils/amounts'

/** Stands for no stars. */
export const anyStars = '价格/星级'

type Stars = Pick<HotelSearch, 'starRate' | 'label' | 'lowRate' | 'highRate'>

/** Codes and names come from the sheet with a comma behind each. */
const joined = (text = '') => text.slice(0, -1)

/** What a choice of stars and prices changes in the search. */
export const starsOf = ({ filter, label, low, high }: Partial<StarChoice>): Stars => ({
  starRate: joined(filter),
  label: joined(label) || anyStars,
  lowRate: low || undefined,
  highRate: high || undefined,
})

/** The choice that makes such a search: the list hands it back to the form. */
export const choiceOf = ({ starRate, label, lowRate = '', highRate = '' }: Stars): StarChoice => ({
  filter: `${starRate},`,
  label: starRate && `${label},`,
  low: lowRate,
  ol: lowRate,
  high: highRate,
  oh: highRate,
})

export function priceText({ lowRate, highRate }: Partial<Stars>): string {
  const [low, high] = [Number(lowRate ?? 0), Number(highRate ?? 0)]
  const isOpen = !high || high === highestPrice
  if (low) return isOpen ? `${yuan(low)}以上` : `${yuan(low)}-${high}`
  return isOpen ? '' : `${yuan(high)}以下`
}

type Days = Pick<HotelSearch, 'arrivalDate' | 'departureDate'>

/** The days of a search, moved forward where they have begun already. */
export function daysFrom(
  { arrivalDate, departureDate }: Days,
  utils: Pick<Utils, 'getCurrentDate' | 'getTomorrow'>,
): Days {
  const [today, tomorrow] = [utils.getCurrentDate(), utils.getTomorrow()]
  if (arrivalDate >= today && departureDate >= tomorrow) return { arrivalDate, departureDate }
  return { arrivalDate: today, departureDate: departureDate > tomorrow ? departureDate : tomorrow }
}
