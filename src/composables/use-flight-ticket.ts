import { computed, reactive, watch } from 'vue'
import { useShared } from '@/shared'
import type { DataOf } from '@/shared/operations'
import type { OrderedFlight } from '@/shared/records/flight'
import { useAirlines } from './use-airlines'

/** 0830 → 08:30; a time that has its colon already stays as it is. */
export const clockTime = (time = ''): string => time.replace(/^(\d{2})(\d{2})$/, '$1:$2')

/**
 * The flight of an order or of a change, as the cards that look like a ticket take it. Its airports are asked for as
 * soon as it is there.
 */
export function useFlightTicket(flight: () => OrderedFlight | undefined) {
  const { api, business } = useShared()
  const withAirline = useAirlines()

  const places = reactive<Record<string, DataOf<'flyCodeGet'> | undefined>>({})
  const ask = async (cityCode: string) => (places[cityCode] = await api.get('flyCodeGet', { cityCode }))
  watch(
    flight,
    (asked) => {
      if (!asked) return
      void ask(asked.depCode)
      void ask(asked.arrCode)
    },
    { immediate: true },
  )

  return computed(() => {
    const shown = flight()
    if (!shown) return {}
    const [from, to] = [places[shown.depCode], places[shown.arrCode]]
    const [starttime, endtime] = [clockTime(shown.depTime), clockTime(shown.arrTime)]
    const way = starttime && endtime ? business.duration(starttime, endtime) : undefined
    return {
      date: `${business.getShortDate(shown.depDate)} ${business.getWeek(shown.depDate, true)}`,
      starttime,
      endtime,
      days: way?.day,
      duration: way?.duration,
      startcity: from?.cityName ?? shown.depName,
      destcity: to?.cityName ?? shown.arrName,
      startplace: from && from.airportShortName + (shown.orgJetquay ?? ''),
      destplace: to && to.airportShortName + (shown.dstJetquay ?? ''),
      stopover: Number(shown.stopNum) > 0 ? '经停' : '',
      flyclass: shown.seatClassName,
      flyno: withAirline(shown.flightNo),
      flytype: shown.planeType,
      foods: shown.meal,
    }
  })
}
