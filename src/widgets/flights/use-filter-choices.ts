import { computed, reactive } from 'vue'
import { useAirlineNames } from '@/composables/data/use-airlines'
import { useSecondaryData } from '@/composables/data/use-secondary-data'
import { useShared } from '@/shared'
import type { Airport, Flight } from '@/shared/records/flight'
import { airlineChoice, airlineOf, airportChoices } from './flight-filter'

/**
 * Returns the airlines and airports that the filter of a flight list offers. The airports of the two cities are loaded
 * as soon as the codes are known. Airlines are only offered once their flights were passed to `addAirlines`, and stay
 * when the date changes.
 */
export function useFilterChoices(startCode: () => string | undefined, dstCode: () => string | undefined) {
  const { api } = useShared()
  const airlineName = useAirlineNames()
  const codes = reactive(new Set<string>())

  function airportsOf(code: () => string | undefined) {
    const airports = useSecondaryData(code, (cityCode) => api.requestSilently('flyAirPortGet', { cityCode }))
    return computed((): Airport[] => airports.value?.[code() ?? ''] ?? [])
  }
  const [start, end] = [airportsOf(startCode), airportsOf(dstCode)]

  return {
    airlineName,
    /** the airports of both cities, `[]` until they are loaded */
    portParams: reactive({ start, end }),
    filterFly: computed(() =>
      [...codes].flatMap((code) => (airlineName(code) ? airlineChoice(code, airlineName(code)) : [])),
    ),
    filterPort: computed(() => airportChoices([start.value, end.value])),
    addAirlines(flights: Flight[]) {
      for (const flight of flights) codes.add(airlineOf(flight))
    },
  }
}
