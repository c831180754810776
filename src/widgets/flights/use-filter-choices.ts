import { computed, reactive } from 'vue'
import { useAirlineNames } from '@/composables/data/use-airlines'
import { useSecondaryData } from '@/composables/data/use-secondary-data'
import { useShared } from '@/shared'
import type { Airport, Flight } from '@/shared/records/flight'
import { airlineChoice, airlineOf, airportChoices } from './flight-filter'

/**
 * Returns the airlines and airports for a list of flights and its filter. `startCode` and `dstCode` return the codes of
 * the two cities: their airports load as soon as there are codes.
 * - `filterFly`, a ref: the airlines that the filter offers. Call `addAirlines` with the flights of each day: it adds
 *   their airlines, and the earlier ones stay.
 * - `filterPort`, a ref: the airports that the filter offers. It leaves out cities with a single airport.
 * - `portParams`, a reactive object: `start` and `end` have the airports of the two cities, each `[]` until loaded
 * - `airlineName(code)` returns an airline's name; `""` if it is unknown.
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
