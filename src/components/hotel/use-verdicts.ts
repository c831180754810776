import { watch, type Ref } from 'vue'
import { useBusy } from '@/composables/sending/use-busy'
import { standardColour } from '@/rules/over-standard'
import { useShared, type PassengerRecord } from '@/shared'
import { CostKind } from '@/shared/codes/lines'
import { StaffState } from '@/shared/codes/people'
import { help } from '@/shared/outcomes'

/** What guests are booked for. */
interface Night {
  /** of an average night */
  price: string
  cityCode: string
}

/**
 * The travel standard has judged the guests by the price at which they were chosen. Once the offer is another one they
 * are judged anew. Answers the question to be asked before a booking goes out: it asks again where nobody could tell.
 */
export function useVerdicts(guests: Ref<PassengerRecord[]>, offer: () => Night | undefined) {
  const { api } = useShared()
  const busy = useBusy()
  let isSure = true

  async function judge({ price, cityCode }: Night) {
    const question = { reimItem: CostKind.stay, planeSpace: '', deptId: '', userStatus: StaffState.active }
    const found = await Promise.all(
      guests.value.map(({ name: userName }) =>
        help(api.ask('queryAllByApp', { ...question, price, cityCode, userName, page: 1 }), []),
      ),
    )
    isSure = found.every(Boolean)
    const people = found.flatMap((people) => people ?? [])
    guests.value = guests.value.map((guest) => {
      const person = people.find(({ userId }) => userId === guest.userId)
      if (!person) return guest
      const { overProf, needReason, overProfMsg } = person
      return { ...guest, overProf, needReason, overProfMsg, recentCheckedBg: standardColour(overProf) }
    })
  }
  async function ready(): Promise<void> {
    const night = offer()
    if (!isSure && night) await busy(judge(night))
  }
  watch(offer, (_, former) => {
    if (!former || !guests.value.length) return
    isSure = false
    void ready()
  })
  return ready
}
