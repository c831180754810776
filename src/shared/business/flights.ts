// What lists and headers say of a flight, put together from what the server tells.
import type { FlightTimes, Meal } from '../records/flight'

/** 7.5折 for 0.75, nothing for the full fare. Rounded as people do it: 0.845 gives 8.5, whatever binary makes of it. */
export function discountText(share: number | undefined): string {
  if (!share || share < 0 || share >= 1) return ''
  const percent = Math.round(Number((share * 100).toPrecision(12)))
  return `${(percent / 10).toFixed(1)}折`
}

/** 320(窄体客机); the name says nothing of a type that has none of its own. */
export const aircraftText = ({
  planeName,
  planeShort,
}: Partial<Pick<FlightTimes, 'planeName' | 'planeShort'>>): string =>
  planeName && planeName !== '其他机型'
    ? `${planeShort ?? ''}(${planeName})`
    : (planeName ?? '') + (planeShort ?? '')

/** 首都机场T2 */
export const placeText = (airport: string | undefined, terminal: string | undefined): string =>
  (airport ?? '') + (terminal ?? '')

export const stopText = (stops: number | string | undefined): string => (Number(stops) > 0 ? '经停' : '')

export const mealText = (meal: Meal | undefined): string => (meal === true ? '有餐食' : meal || '')
