// Rooms at one rate plan while they are being booked: what is offered, what the user has set, and what follows from it.
import { computed, ref, shallowRef } from 'vue'
import { useOffers } from '@/composables/use-offers'
import { useRecord } from '@/composables/use-record'
import { useGiven, useShared } from '@/shared'
import type { ArrivalChoiceRecord } from '@/shared/business/hotels'
import type { HotelToBook, PlanNotice, StaySummary } from '@/shared/records/hotel'
import { offerOf, priceDetail, stayOf } from './booking'
import { amountOf, arrivalChoices, isLate, needsGuarantee, ruleOf } from './guarantee'
import { noticeOn, plansOf, toBook } from './plan-texts'
import { useRoomsNow } from './use-rooms-now'

export function useRoomBooking() {
  const { business, utils } = useShared()
  const { roomid: roomId, planid: planId } = useGiven('components/hotel/hotel-confirm')

  function bookingOf(hotel: HotelToBook, notice?: PlanNotice) {
    const offer = offerOf(hotel, roomId, planId)
    if (!offer) return undefined
    const { asked } = hotel
    const rule = ruleOf(offer.plan, offer.hotel.guaranteeRules)
    const guarantee = amountOf(offer.plan, rule)
    return {
      ...offer,
      asked,
      notice,
      rule,
      guarantee,
      choices: arrivalChoices(asked.arrivalDate, rule, guarantee, business),
      stay: stayOf(offer, asked, business),
    }
  }
  const record = useRecord(async () => {
    const [hotel, notice] = await Promise.all([utils.read('hotelDetail'), utils.read('bookinginformation')])
    return hotel && 'rooms' in hotel ? bookingOf(hotel, notice) : undefined
  })

  const roomsNow = useRoomsNow()
  /** The booking goes on with what its plan costs by now; without the plan there is nothing to book. */
  async function renew() {
    const now = record.data && (await roomsNow(record.data.hotel))
    if (now === undefined) return
    const plan = now && plansOf(now, roomId, business).find(({ ratePlanId }) => ratePlanId === planId)
    if (plan) record.data = bookingOf(toBook(now, roomId, business), noticeOn(plan))
    else {
      if (now) utils.toast('该房型已售完，请重新选择')
      tellChange()
      utils.pop()
    }
  }
  const tellChange = useOffers(renew)

  const roomcount = ref(1)
  /** whether the user has set the number of rooms: one that nobody chose asks for no guarantee */
  const isCounted = ref(false)
  const arrival = shallowRef<ArrivalChoiceRecord>()

  const late = computed(() => {
    const { rule, asked } = record.data ?? {}
    return isLate(rule, asked?.arrivalDate ?? '', arrival.value?.datetime ?? '', business)
  })
  const needGuarantee = computed(() =>
    needsGuarantee(record.data?.rule, late.value, isCounted.value ? roomcount.value : undefined),
  )

  return {
    record,
    /** the server has refused the booking */
    onRefused() {
      tellChange()
      return renew()
    },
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
