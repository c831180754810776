// Texts about a flight, for lists and headers.
import type { FlightTimes, Meal } from '../records/flight'

/**
 * Returns the discount of a fare as a text with one decimal. `rate` is the share of the full fare that is paid: 0.75
 * gives 7.5折. Returns "" for the full fare or more, also after rounding, and if the rate is missing or 0.
 */
export function discountText(rate: number | undefined): string {
  if (!rate || rate < 0 || rate >= 1) return ''
  // Round the decimal number: 0.845 must give 8.5折, although its binary value is slightly smaller.
  const percent = Math.round(Number((rate * 100).toPrecision(12)))
  return percent < 100 ? `${(percent / 10).toFixed(1)}折` : ''
}

/**
 * Returns the code and name of an aircraft type: 320(窄体客机). If the name is only 其他机型, the code follows it:
 * 其他机型320.
 */
export const aircraftText = ({
  planeName,
  planeShort,
}: Partial<Pick<FlightTimes, 'planeName' | 'planeShort'>>): string =>
  planeName && planeName !== '其他机型'
    ? `${planeShort ?? ''}(${planeName})`
    : (planeName ?? '') + (planeShort ?? '')

/** Returns the name of an airport with its terminal: 首都机场T2. Leaves out what is undefined. */
export const airportText = (airport: string | undefined, terminal: string | undefined): string =>
  (airport ?? '') + (terminal ?? '')

/** Returns 经停 for a flight with stops, otherwise "". */
export const stopText = (stops: number | string | undefined): string => (Number(stops) > 0 ? '经停' : '')

/**
 * Returns a text about the meal on a flight: the server's own text, or 有餐食 if `meal` is only true. "" without a
 * meal.
 */
export const mealText = (meal: Meal | undefined): string => (meal === true ? '有餐食' : meal || '')
