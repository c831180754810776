import { shallowReactive } from 'vue'
import { loadErrorOf, type LoadError } from '@/composables/data/use-error-toast'
import { useLatestRequest } from '@/composables/data/use-latest-request'
import { useBusy } from '@/composables/sending/use-busy'
import { useShared } from '@/shared'
import type { SentWith } from '@/shared/operations'
import type { BookablePerson } from '@/shared/records/traveller'

/** Whom the user has booked or chosen lately, as the entry of a people picker lists them. */
export function useRecentPeople() {
  const { api } = useShared()
  const busy = useBusy({ mayLeave: true })
  const latest = useLatestRequest()
  const recent = shallowReactive<{ people: BookablePerson[]; loadError?: LoadError }>({ people: [] })

  return {
    recent,
    /** Those who are shown already stay when they can't be had anew. */
    load: (question: SentWith<'queryFrequentContacts'>) =>
      latest(busy(api.request('queryFrequentContacts', question)), (answer) => {
        recent.loadError = loadErrorOf(answer)
        if (!recent.loadError) recent.people = Array.isArray(answer.data) ? answer.data : []
      }),
  }
}
