// Rooms at one rate plan while they are being booked: what is offered, what the user has set, and what follows from it.
import { computed, ref, shallowRef, watch } from 'vue'
import { useOfferRefresh } from '@/composables/data/use-offer-refresh'
import { usePageData } from '@/composables/data/use-page-data'
import { useClock } from '@/composables/screen/use-clock'
import { guaranteeAmount, guaranteeRuleOf, isLateArrival, needsGuarantee } from '@/rules/hotels/guarantee'
import { maxRooms } from '@/rules/limits'
import { usePageParams, useShared } from '@/shared'
import type { ArrivalChoiceRecord } from '@/shared/business/hotels'
import type { HotelToBook, PlanNotice, StaySummary } from '@/shared/records/hotel'
import { arrivalChoices, offerOf, priceDetail, stayOf } from './booking'
import { planNotice, plansOf, planView, withPlanTexts } from './plan-texts'
import { useReloadRooms } from './use-reload-rooms'

export function useRoomBooking() {
  const { business, utils } = useShared()
  const { roomid: roomId, planid: planId } = usePageParams('components/hotel/hotel-confirm')

  function bookingOf(hotel: HotelToBook, notice?: PlanNotice) {
    const offer = offerOf(hotel, roomId, planId)
    const rule = offer && guaranteeRuleOf(offer.plan, hotel.guaranteeRules)
    return (
      offer && { ...offer, asked: hotel.asked, notice, rule, guarantee: guaranteeAmount(offer.plan, rule) }
    )
  }
  const record = usePageData(async () => {
    const [hotel, notice] = await Promise.all([utils.read('hotelDetail'), utils.read('bookinginformation')])
    return hotel && 'rooms' in hotel ? bookingOf(hotel, notice) : undefined
  })

  const roomsNow = useReloadRooms()
  /** The booking goes on with what its plan costs by now; without the plan there is nothing to book. */
  async function renew() {
    const now = record.data && (await roomsNow(record.data.hotel))
    if (now === undefined) return
    const plan = now && plansOf(now, roomId, business).find(({ ratePlanId }) => ratePlanId === planId)
    if (plan) record.data = bookingOf(withPlanTexts(now, roomId, business), planNotice(plan))
    else {
      if (now) utils.toast('该房型已售完，请重新选择')
      markOffersStale()
      utils.pop()
    }
  }
  const markOffersStale = useOfferRefresh(renew)

  const roomcount = ref(1)
  const arrival = shallowRef<ArrivalChoiceRecord>()
  const choices = shallowRef<ArrivalChoiceRecord[]>([])
  const minute = useClock(() => utils.sinceTime('yyyy-MM-dd hh:mm'))
  /** The hours go by the clock: one that has passed can't be meant any more. */
  watch(
    [() => record.data, minute],
    ([booking, now]) => {
      if (!booking) return
      const { asked, rule, guarantee } = booking
      choices.value = arrivalChoices(asked.arrivalDate, rule, guarantee, business)
      if (arrival.value && arrival.value.datetime <= now) arrival.value = undefined
    },
    { immediate: true },
  )

  const booked = computed(() => ({
    arrivalDate: record.data?.asked.arrivalDate ?? '',
    latestArrival: arrival.value?.datetime,
    rooms: roomcount.value,
  }))
  const needGuarantee = computed(() => needsGuarantee(record.data?.rule, booked.value))
  /** The plan in the words that hold for this booking: a room with a guarantee can't be given up like one without. */
  const plan = computed(() => {
    const { data } = record
    return data && planView(data.plan, data.hotel, data.asked.arrivalDate, business, needGuarantee.value)
  })

  return {
    record,
    /** the server has refused the booking */
    onRefused() {
      markOffersStale()
      return renew()
    },
    roomcount,
    setRooms(count: number) {
      if (count > maxRooms) return utils.toast(`一个订单最多预订${maxRooms}间房`)
      if (count >= 0) roomcount.value = count
    },
    arrival,
    choices,
    needGuarantee,
    /** the notice on the plan, which the order keeps */
    notice: computed(() => {
      const notice = record.data?.notice
      return notice && { ...notice, dRule: plan.value?.rule ?? '' }
    }),
    dataResult: computed((): StaySummary | undefined => {
      const { data } = record
      if (!data || !plan.value) return undefined
      const stay = stayOf({ ...data, plan: plan.value }, data.asked, business)
      const isLimited = isLateArrival(data.rule, booked.value) && stay.planRule === '免费取消'
      return {
        ...stay,
        planRule: isLimited ? '限时取消' : stay.planRule,
        plangurand: needGuarantee.value ? '有担保' : '',
        roomcount: roomcount.value,
      }
    }),
    priceDetail: computed(() => {
      const { data } = record
      return data && priceDetail(data.plan, roomcount.value, needGuarantee.value ? data.guarantee : undefined)
    }),
  }
}
