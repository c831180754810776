// Rooms at one rate plan while they are being booked: what is offered, what the user has set, and what follows from it.
import { computed, ref, shallowRef } from 'vue'
import { useRecord } from '@/composables/use-record'
import { useShared } from '@/shared'
import type { ArrivalChoiceRecord } from '@/shared/business/hotels'
import type { HotelToBook, StaySummary } from '@/shared/records/hotel'
import { offerOf, priceDetail, stayOf } from './booking'
import { amountOf, arrivalChoices, isLate, needsGuarantee, ruleOf } from './guarantee'

export function useRoomBooking() {
  const { business, utils } = useShared()

  const record = useRecord(async () => {
    const [search, hotel, notice] = await Promise.all([
      utils.read('hotelList'),
      utils.read('hotelDetail'),
      utils.read('bookinginformation'),
    ])
    const [roomId, planId] = [utils.getUrlParam('roomid'), utils.getUrlParam('planid')]
    const offer = hotel && 'rooms' in hotel && offerOf(hotel as HotelToBook, roomId, planId)
    if (!search || !offer) return undefined
    const rule = ruleOf(offer.plan, offer.hotel.guaranteeRules)
    const guarantee = amountOf(offer.plan, rule)
    return {
      ...offer,
      search,
      notice,
      rule,
      guarantee,
      choices: arrivalChoices(search.arrivalDate, rule, guarantee, business),
      stay: stayOf(offer, search, business),
    }
  })

  const roomcount = ref(1)
  /** whether the user has set the number of rooms: one that nobody chose asks for no guarantee */
  const isCounted = ref(false)
  const arrival = shallowRef<ArrivalChoiceRecord>()

  const late = computed(() => {
    const { rule, search } = record.data ?? {}
    return isLate(rule, search?.arrivalDate ?? '', arrival.value?.datetime ?? '', business)
  })
  const needGuarantee = computed(() =>
    needsGuarantee(record.data?.rule, late.value, isCounted.value ? roomcount.value : undefined),
  )

  return {
    record,
    roomcount,
    setRooms(count: number) {
      if (count < 0) return
      roomcount.value = count
      isCounted.value = true
    },
    arrival,
    needGuarantee,
    dataResult: computed((): StaySummary | undefined => {
      const stay = record.data?.stay
      return (
        stay && {
          ...stay,
          planRule: late.value === undefined ? stay.planRule : late.value ? '限时取消' : '免费取消',
          plangurand: needGuarantee.value ? '有担保' : '',
          roomcount: roomcount.value,
        }
      )
    }),
    priceDetail: computed(() => {
      const { plan, guarantee } = record.data ?? {}
      return plan && priceDetail(plan, roomcount.value, needGuarantee.value ? guarantee : undefined)
    }),
  }
}
