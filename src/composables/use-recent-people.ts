import { shallowReactive } from 'vue'
import { useShared } from '@/shared'
import { answered } from '@/shared/codes/answers'
import type { SentWith } from '@/shared/operations'
import type { BookablePerson } from '@/shared/records/traveller'
import { useBusy } from './use-busy'
import { useLatest } from './use-latest'

/** Whom the user has booked or chosen lately, as the entry of a people picker lists them. */
export function useRecentPeople() {
  const { api } = useShared()
  const busy = useBusy({ mayLeave: true })
  const latest = useLatest()
  const recent = shallowReactive({ people: [] as BookablePerson[], isMissing: false })

  return {
    recent,
    /** Those who are shown already stay when they can't be had anew. */
    load: (question: SentWith<'queryFrequentContacts'>) =>
      latest(busy(api.ask('queryFrequentContacts', question)), ({ retCode, data }) => {
        recent.isMissing = retCode !== answered.yes
        if (!recent.isMissing) recent.people = Array.isArray(data) ? data : []
      }),
  }
}
