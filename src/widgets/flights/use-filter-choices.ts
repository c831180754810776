import { computed, reactive, shallowReactive } from 'vue'
import { useAirlineNames } from '@/composables/use-airlines'
import { useShared } from '@/shared'
import type { Airport, Flight } from '@/shared/records/flight'
import { airlineChoice, airlineOf, airportChoices } from './flight-filter'

/** The airlines and airports that a list's filter offers. They grow with every day that is looked at. */
export function useFilterChoices() {
  const { api } = useShared()
  const airlineName = useAirlineNames()
  const codes = reactive(new Set<string>())
  const portParams = shallowReactive<{ start: Airport[]; end: Airport[] }>({ start: [], end: [] })

  async function initPort(side: 'start' | 'end', cityCode: string) {
    portParams[side] = (await api.get('flyAirPortGet', { cityCode }))?.[cityCode] ?? []
  }

  return {
    airlineName,
    /** the airports of the cities of departure and arrival */
    portParams,
    filterFly: computed(() =>
      [...codes].flatMap((code) => (airlineName(code) ? airlineChoice(code, airlineName(code)) : [])),
    ),
    filterPort: computed(() => airportChoices([portParams.start, portParams.end])),
    initPorts(startCode: string, dstCode: string) {
      void initPort('start', startCode)
      void initPort('end', dstCode)
    },
    addAirlines(flights: Flight[]) {
      for (const flight of flights) codes.add(airlineOf(flight))
    },
  }
}
