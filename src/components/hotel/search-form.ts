// What the search form shows of a search, and how it finds the last one again.
import type { Stay } from '@/rules/hotels/stay'
import type { Utils } from '@/shared'
import { highestPrice } from '@/shared/business/hotels'
import type { HotelSearch, StarChoice } from '@/shared/records/hotel'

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
  if (low) return isOpen ? `￥${low}以上` : `￥${low}-${high}`
  return isOpen ? '' : `￥${high}以下`
}

/** The last stay, moved forward where it has begun already. */
export function stayFrom({ start, end }: Stay, today: string, tomorrow: string): Stay {
  if (start >= today && end >= tomorrow) return { start, end }
  return { start: today, end: end > tomorrow ? end : tomorrow }
}

type Days = Pick<HotelSearch, 'arrivalDate' | 'departureDate'>

/** The same for the days of a query. */
export function daysFrom(
  { arrivalDate, departureDate }: Days,
  utils: Pick<Utils, 'getCurrentDate' | 'getTomorrow'>,
): Days {
  const stay = { start: arrivalDate, end: departureDate }
  const { start, end } = stayFrom(stay, utils.getCurrentDate(), utils.getTomorrow())
  return { arrivalDate: start, departureDate: end }
}
