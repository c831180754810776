import { shallowReactive } from 'vue'
import { useLatest } from '@/composables/answers/use-latest'
import { lackOf, type Lack } from '@/composables/answers/use-refusal'
import { useBusy } from '@/composables/sending/use-busy'
import { useShared } from '@/shared'
import type { SentWith } from '@/shared/operations'
import type { BookablePerson } from '@/shared/records/traveller'

/** Whom the user has booked or chosen lately, as the entry of a people picker lists them. */
export function useRecentPeople() {
  const { api } = useShared()
  const busy = useBusy({ mayLeave: true })
  const latest = useLatest()
  const recent = shallowReactive<{ people: BookablePerson[]; lack?: Lack }>({ people: [] })

  return {
    recent,
    /** Those who are shown already stay when they can't be had anew. */
    load: (question: SentWith<'queryFrequentContacts'>) =>
      latest(busy(api.ask('queryFrequentContacts', question)), (answer) => {
        recent.lack = lackOf(answer)
        if (!recent.lack) recent.people = Array.isArray(answer.data) ? answer.data : []
      }),
  }
}
