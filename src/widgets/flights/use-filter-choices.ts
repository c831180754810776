import { computed, reactive } from 'vue'
import { useAirlineNames } from '@/composables/data/use-airlines'
import { useSecondaryData } from '@/composables/data/use-secondary-data'
import { useShared } from '@/shared'
import type { Airport, Flight } from '@/shared/records/flight'
import { airlineChoice, airlineOf, airportChoices } from './flight-filter'

/**
 * Returns what the filter of a flight list offers, as refs: the airlines (`filterFly`) and the airports of both cities
 * (`filterPort`). The airports load as soon as `startCode` and `dstCode` return the codes of the cities. An airline is
 * only offered once its flights were passed to `addAirlines`, and stays when the date changes.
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
    /** returns the name of an airline by its code, `""` if unknown */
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
