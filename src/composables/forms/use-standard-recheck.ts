import { watch, type Ref } from 'vue'
import { StaffState } from '#domain/codes/people'
import type { RequestOf } from '#domain/operations'
import type { PassengerRecord } from '#domain/records/shared'
import { useBusy } from '@/composables/screen/use-busy'
import { useShared } from '@/shared'
import { optionalData } from '@/shared/outcomes'
import { verdictBackground } from '@/shared/tones'
import { useOptionalData } from './use-optional-data'

/** The flight or hotel stay for which the server checks each person's travel standard. */
type Offer = Pick<RequestOf<'queryAllByApp'>, 'reimItem' | 'planeSpace' | 'cityCode' | 'price'>

/**
 * Checks the `people` of a booking against the travel standard each time its prices have been reloaded, and updates
 * their verdicts. Blocks the page meanwhile. The first check is made by the page on which the user picks the people.
 * `offer` returns undefined until the prices have loaded.
 *
 * Returns a function that waits for the check, and repeats it if it has failed. When the user submits the form, pass
 * its promise to `useSubmitBlockers`: if the check fails again, the user is asked whether to submit the booking with
 * the old verdicts.
 */
export function useStandardRecheck(people: Ref<PassengerRecord[]>, offer: () => Offer | undefined) {
  const { api } = useShared()
  const busy = useBusy()
  const { load, ready } = useOptionalData('消费标准', async () => {
    const query = { ...offer()!, deptId: '', userStatus: StaffState.active, page: 1 }
    const found = await Promise.all(
      people.value.map(({ name: userName }) =>
        // Don't use `request` of `useOptionalData`: its retry would keep the page blocked.
        optionalData(api.requestSilently('queryAllByApp', { ...query, userName }), []),
      ),
    )
    const current = found.flatMap((matches) => matches ?? [])
    people.value = people.value.map((person) => {
      const verdict = current.find(({ userId }) => userId === person.userId)
      if (!verdict) return person
      const { overProf, needReason, overProfMsg } = verdict
      return { ...person, overProf, needReason, overProfMsg, recentCheckedBg: verdictBackground(overProf) }
    })
    return found.every(Boolean)
  })
  watch(offer, (current, previous) => current && previous && people.value.length && busy(load()))
  return ready
}
