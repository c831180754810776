import { shallowReactive } from 'vue'
import type { RequestOf } from '#domain/operations'
import type { BookablePerson } from '#domain/records/traveller'
import { loadErrorOf, type LoadError } from '@/composables/data/use-error-toast'
import { useLatestRequest } from '@/composables/data/use-latest-request'
import { useBusy } from '@/composables/screen/use-busy'
import { useShared } from '@/shared'

interface RecentPeople {
  /** `[]` until the people have loaded */
  people: BookablePerson[]
  /** why the last request has failed. People who were loaded before stay. */
  loadError?: LoadError
}

/** For the first page of a people picker: loads the people whom the user has booked or chosen recently. */
export function useRecentPeople() {
  const { api } = useShared()
  const busy = useBusy({ mayLeave: true })
  const latest = useLatestRequest()
  const recent = shallowReactive<RecentPeople>({ people: [] })

  return {
    recent,
    /**
     * Loads the people. Call it when the page appears. `query` has the flight or hotel stay for which the server checks
     * each person's travel standard.
     */
    load: (query: RequestOf<'queryFrequentContacts'>) =>
      latest(busy(api.request('queryFrequentContacts', query)), (response) => {
        recent.loadError = loadErrorOf(response)
        if (!recent.loadError) recent.people = Array.isArray(response.data) ? response.data : []
      }),
  }
}
