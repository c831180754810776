import { computed } from 'vue'
import type { OrderedFlight } from '#domain/records/flight'
import { useShared } from '@/shared'
import { airportText, mealText, stopText } from '@/shared/business/flights'
import { useFlightLabel } from './use-code-names'
import { useSecondaryData } from './use-secondary-data'

/** Returns a time with its colon: 08:30 for "0830", "830" and "08:30". Returns "" for undefined. */
export const clockTime = (time: string | undefined): string =>
  (time ?? '').replace(/^\d{1,4}$/, (digits) => digits.padStart(4, '0').replace(/..$/, ':$&'))

/**
 * Returns a ref with the names of an airport and its city. `code` returns the airport's code. For PVG the ref has the
 * `airportShortName` 浦东机场, the `airportName` 上海浦东国际机场, the `cityName` 上海 and the `cityCode` SHA.
 *
 * The ref is undefined until the names have loaded, if `code` returns undefined, and if the server doesn't know the
 * airport. After a lost response, the names are requested again.
 */
export function useAirport(code: () => string | undefined) {
  const { api } = useShared()
  return useSecondaryData(code, (cityCode) => api.requestSilently('flyCodeGet', { cityCode }))
}

/**
 * Returns a ref with the texts about an ordered flight, such as its number, date, times and airports. Pass them to the
 * widget `flight-two-header` or `flight-three-header`: `v-bind="ticket"`.
 *
 * `flight` returns the flight. While it returns undefined, the ref is `{}`. The names of the airline and the airports
 * are added once they have loaded.
 */
export function useFlightTicket(flight: () => OrderedFlight | undefined) {
  const { business } = useShared()
  const withAirline = useFlightLabel()
  const from = useAirport(() => flight()?.depCode)
  const to = useAirport(() => flight()?.arrCode)

  return computed(() => {
    const shown = flight()
    if (!shown) return {}
    const [starttime, endtime] = [clockTime(shown.depTime), clockTime(shown.arrTime)]
    const flightTime = starttime && endtime ? business.duration(starttime, endtime) : undefined
    return {
      date: `${business.getShortDate(shown.depDate)} ${business.getWeek(shown.depDate, true)}`,
      starttime,
      endtime,
      days: flightTime?.day,
      duration: flightTime?.duration,
      startcity: from.value?.cityName ?? shown.depName,
      destcity: to.value?.cityName ?? shown.arrName,
      startplace: from.value && airportText(from.value.airportShortName, shown.orgJetquay),
      destplace: to.value && airportText(to.value.airportShortName, shown.dstJetquay),
      stopover: stopText(shown.stopNum),
      flyclass: shown.seatClassName,
      flyno: withAirline(shown.flightNo),
      flytype: shown.planeType,
      foods: mealText(shown.meal),
    }
  })
}
