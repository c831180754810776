// Texts about a flight, for lists and headers.
import type { FlightTimes, Meal } from '#domain/records/flight'

/**
 * Returns the discount of a fare as a text, always with one decimal: 8.0折 if the passenger pays 80% of the full fare
 * (`rate` is 0.8). Returns "" without a discount, and if `rate` is missing or 0.
 */
export function discountText(rate: number | undefined): string {
  if (!rate || rate < 0) return ''
  // In JavaScript, 0.575 * 100 is 57.49999999999999. `toPrecision` corrects this to 57.5.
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

/** Returns a text about the meal on a flight: 有餐食 if `meal` is true, or the server's own text. "" without a meal. */
export const mealText = (meal: Meal | undefined): string => (meal === true ? '有餐食' : meal || '')
