import { watch, type Ref } from 'vue'
import { CostKind } from '#domain/codes/lines'
import { StaffState } from '#domain/codes/people'
import type { PassengerRecord } from '#domain/records/shared'
import { useOptionalData } from '@/composables/forms/use-optional-data'
import { useBusy } from '@/composables/screen/use-busy'
import { optionalData } from '@/shared/outcomes'
import { verdictBackground } from '@/shared/tones'

interface Offer {
  /** average price per night: "388.00" */
  price: string
  cityCode: string
}

/**
 * Checks the `guests` of a hotel booking against the travel standard each time the room's price has been reloaded, and
 * updates their verdicts. Blocks the page meanwhile. The first check is made by the page on which the user picks the
 * guests. `offer` returns undefined until the room has loaded.
 *
 * Returns a function that waits for the check, and repeats it if it has failed. When the user submits the form, pass
 * its promise to `useSubmitBlockers`: if the check fails again, the user is asked whether to submit the
 * booking with the old verdicts.
 */
export function useStandardRecheck(guests: Ref<PassengerRecord[]>, offer: () => Offer | undefined) {
  const busy = useBusy()
  const { load, ready } = useOptionalData('消费标准', async (request) => {
    const { price, cityCode } = offer()!
    const query = { reimItem: CostKind.stay, planeSpace: '', deptId: '', userStatus: StaffState.active }
    const found = await Promise.all(
      guests.value.map(({ name: userName }) =>
        optionalData(request('queryAllByApp', { ...query, price, cityCode, userName, page: 1 }), []),
      ),
    )
    const people = found.flatMap((people) => people ?? [])
    guests.value = guests.value.map((guest) => {
      const person = people.find(({ userId }) => userId === guest.userId)
      if (!person) return guest
      const { overProf, needReason, overProfMsg } = person
      const recentCheckedBg = verdictBackground(overProf)
      return { ...guest, overProf, needReason, overProfMsg, recentCheckedBg }
    })
    return found.every(Boolean)
  })
  watch(offer, (current, previous) => current && previous && guests.value.length && busy(load()))
  return ready
}
