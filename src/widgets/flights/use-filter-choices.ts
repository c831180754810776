import { computed, reactive } from 'vue'
import type { Airport, Flight } from '#domain/records/flight'
import { useCodeNames } from '@/composables/data/use-code-names'
import { useSecondaryData } from '@/composables/data/use-secondary-data'
import { useShared } from '@/shared'
import { airlineChoice, airlineOf, airportChoices } from './flight-filter'

/**
 * Returns the airlines and airports that the filter of a flight list offers. `startCode` and `dstCode` return the codes
 * of the two cities, or undefined while they are unknown. The airports of a city load as soon as its code is known, and
 * again when the code changes.
 */
export function useFilterChoices(startCode: () => string | undefined, dstCode: () => string | undefined) {
  const { api } = useShared()
  const nameOf = useCodeNames('')
  const airlineName = (code: string) => nameOf('AIRLINES', code) ?? ''
  const codes = reactive(new Set<string>())

  function airportsOf(code: () => string | undefined) {
    const airports = useSecondaryData(code, (cityCode) => api.requestSilently('flyAirPortGet', { cityCode }))
    return computed((): Airport[] => airports.value?.[code() ?? ''] ?? [])
  }
  const [start, end] = [airportsOf(startCode), airportsOf(dstCode)]

  return {
    /**
     * Returns the short name of an airline, such as 东晨. Returns `""` if the code is unknown, and until the company's
     * code tables have loaded.
     */
    airlineName,
    /** all airports of the two cities, each list `[]` until it has loaded */
    portParams: reactive({ start, end }),
    /** the airlines for the filter, without those whose name is unknown */
    filterFly: computed(() =>
      [...codes].flatMap((code) => (airlineName(code) ? airlineChoice(code, airlineName(code)) : [])),
    ),
    /** the airports for the filter. A city with a single airport is left out. */
    filterPort: computed(() => airportChoices([start.value, end.value])),
    /** Adds the airlines of these flights to the filter. Call it whenever flights have loaded. */
    addAirlines(flights: Flight[]) {
      for (const flight of flights) codes.add(airlineOf(flight))
    },
  }
}
