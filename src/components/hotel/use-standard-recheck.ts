import { watch, type Ref } from 'vue'
import { useOptionalData } from '@/composables/forms/use-optional-data'
import { useBusy } from '@/composables/sending/use-busy'
import type { PassengerRecord } from '@/shared'
import { CostKind } from '@/shared/codes/lines'
import { StaffState } from '@/shared/codes/people'
import { optionalData } from '@/shared/outcomes'
import { standardColour } from '@/shared/states/verdicts'

/** What guests are booked for. */
interface Night {
  /** of an average night */
  price: string
  cityCode: string
}

/**
 * The travel standard has judged the guests by the price at which they were chosen. Once the offer is another one they
 * are judged anew. Answers what a booking waits for.
 */
export function useStandardRecheck(guests: Ref<PassengerRecord[]>, offer: () => Night | undefined) {
  const busy = useBusy()
  const { load, ready } = useOptionalData('消费标准', async (ask) => {
    const { price, cityCode } = offer()!
    const question = { reimItem: CostKind.stay, planeSpace: '', deptId: '', userStatus: StaffState.active }
    const found = await Promise.all(
      guests.value.map(({ name: userName }) =>
        optionalData(ask('queryAllByApp', { ...question, price, cityCode, userName, page: 1 }), []),
      ),
    )
    const people = found.flatMap((people) => people ?? [])
    guests.value = guests.value.map((guest) => {
      const person = people.find(({ userId }) => userId === guest.userId)
      if (!person) return guest
      const { overProf, needReason, overProfMsg } = person
      return { ...guest, overProf, needReason, overProfMsg, recentCheckedBg: standardColour(overProf) }
    })
    return found.every(Boolean)
  })
  watch(offer, (now, former) => now && former && guests.value.length && busy(load()))
  return ready
}
