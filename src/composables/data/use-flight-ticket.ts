import { computed } from 'vue'
import { useShared } from '@/shared'
import { mealText, placeText, stopText } from '@/shared/business/flights'
import type { OrderedFlight } from '@/shared/records/flight'
import { useFlightLabel } from './use-airlines'
import { useSecondaryData } from './use-secondary-data'

/** 0830 → 08:30, also where it was told as a number; a time that has its colon already stays as it is. */
export const clockTime = (time: string | undefined): string =>
  (time ?? '').replace(/^\d{1,4}$/, (digits) => digits.padStart(4, '0').replace(/..$/, ':$&'))

/** An airport and its city by the airport's code, as soon as that is known. */
export function useAirport(code: () => string | undefined) {
  const { api } = useShared()
  return useSecondaryData(code, (cityCode) => api.requestSilently('flyCodeGet', { cityCode }))
}

/** The flight of an order or of a change, as the cards that look like a ticket take it. */
export function useFlightTicket(flight: () => OrderedFlight | undefined) {
  const { business } = useShared()
  const withAirline = useFlightLabel()
  const from = useAirport(() => flight()?.depCode)
  const to = useAirport(() => flight()?.arrCode)

  return computed(() => {
    const shown = flight()
    if (!shown) return {}
    const [starttime, endtime] = [clockTime(shown.depTime), clockTime(shown.arrTime)]
    const way = starttime && endtime ? business.duration(starttime, endtime) : undefined
    return {
      date: `${business.getShortDate(shown.depDate)} ${business.getWeek(shown.depDate, true)}`,
      starttime,
      endtime,
      days: way?.day,
      duration: way?.duration,
      startcity: from.value?.cityName ?? shown.depName,
      destcity: to.value?.cityName ?? shown.arrName,
      startplace: from.value && placeText(from.value.airportShortName, shown.orgJetquay),
      destplace: to.value && placeText(to.value.airportShortName, shown.dstJetquay),
      stopover: stopText(shown.stopNum),
      flyclass: shown.seatClassName,
      flyno: withAirline(shown.flightNo),
      flytype: shown.planeType,
      foods: mealText(shown.meal),
    }
  })
}
