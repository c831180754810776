// Texts about a flight, for lists and headers.
import type { FlightTimes, Meal } from '../records/flight'

/**
 * Returns 7.5折 for 0.75, and "" for the full fare or without a rate. Rounds the decimal number, so that 0.845 gives
 * 8.5折 although its binary value is slightly smaller.
 */
export function discountText(rate: number | undefined): string {
  if (!rate || rate < 0 || rate >= 1) return ''
  const percent = Math.round(Number((rate * 100).toPrecision(12)))
  return `${(percent / 10).toFixed(1)}折`
}

/** 320(窄体客机), or 其他机型ABC for an aircraft type without a name of its own */
export const aircraftText = ({
  planeName,
  planeShort,
}: Partial<Pick<FlightTimes, 'planeName' | 'planeShort'>>): string =>
  planeName && planeName !== '其他机型'
    ? `${planeShort ?? ''}(${planeName})`
    : (planeName ?? '') + (planeShort ?? '')

/** 首都机场T2 */
export const airportText = (airport: string | undefined, terminal: string | undefined): string =>
  (airport ?? '') + (terminal ?? '')

/** Returns 经停 for a flight with stops, otherwise "". */
export const stopText = (stops: number | string | undefined): string => (Number(stops) > 0 ? '经停' : '')

/** Returns 有餐食 for a flight with a meal, the server's own text if it sends one, otherwise "". */
export const mealText = (meal: Meal | undefined): string => (meal === true ? '有餐食' : meal || '')
