import { shallowReactive } from 'vue'
import { loadErrorOf, type LoadError } from '@/composables/data/use-error-toast'
import { useLatestRequest } from '@/composables/data/use-latest-request'
import { useBusy } from '@/composables/sending/use-busy'
import { useShared } from '@/shared'
import type { RequestOf } from '@/shared/operations'
import type { BookablePerson } from '@/shared/records/traveller'

/**
 * For the first page of a people picker: loads the people whom the user has booked or chosen recently. Returns
 * - `load(query)`, which loads them. Call it when the page appears. `query` has the flight or hotel stay for which the
 *   server checks each person's travel standard;
 * - `recent`, a reactive object. `recent.people` has the people, and is `[]` until they have loaded. If loading fails,
 *   `recent.loadError` says why, and people who were loaded before stay.
 */
export function useRecentPeople() {
  const { api } = useShared()
  const busy = useBusy({ mayLeave: true })
  const latest = useLatestRequest()
  const recent = shallowReactive<{ people: BookablePerson[]; loadError?: LoadError }>({ people: [] })

  return {
    recent,
    load: (query: RequestOf<'queryFrequentContacts'>) =>
      latest(busy(api.request('queryFrequentContacts', query)), (response) => {
        recent.loadError = loadErrorOf(response)
        if (!recent.loadError) recent.people = Array.isArray(response.data) ? response.data : []
      }),
  }
}
