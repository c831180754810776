import { computed, ref, shallowRef, watch } from 'vue'
import { guaranteeAmount, guaranteeRuleOf } from '#domain/rules/hotels/guarantee'
import { maxRooms } from '#domain/rules/limits'
import type { HotelToBook } from '@/between-pages/hotels'
import { useOfferRefresh } from '@/composables/data/use-offer-refresh'
import { usePageData } from '@/composables/data/use-page-data'
import { useClock } from '@/composables/screen/use-clock'
import { usePageParams, useShared } from '@/shared'
import type { ArrivalChoiceRecord } from '@/shared/business/hotels'
import { arrivalChoices, bookingView, offerOf } from './booking'
import { planNotice, planView, withPlanTexts } from './plan-texts'
import { useReloadRooms } from './use-reload-rooms'

/**
 * Returns the state of the hotel booking form, for the room and the rate plan that the user has chosen on the previous
 * page. To send the booking, use `useRoomOrder`.
 *
 * The price is reloaded when a new day begins, and when another page reports that an order was refused or that a room
 * is sold out. If the plan can't be booked any more, the page closes.
 */
export function useRoomBooking() {
  const { business, utils } = useShared()
  const { roomid: roomId, planid: planId } = usePageParams('components/hotel/hotel-confirm')

  function bookingOf(hotel: HotelToBook) {
    const offer = offerOf(hotel, roomId, planId)
    if (!offer) return undefined
    const { plan } = offer
    const { asked, guaranteeRules } = hotel
    const rule = guaranteeRuleOf(plan, guaranteeRules)
    const notice = planNotice(planView(plan, hotel, asked.arrivalDate, business))
    return { ...offer, asked, notice, rule, guarantee: guaranteeAmount(plan, rule) }
  }
  const record = usePageData(async () => {
    const hotel = await utils.receive('hotelDetail')
    return hotel && 'rooms' in hotel ? bookingOf(hotel) : undefined
  })

  const reloadRooms = useReloadRooms()
  async function reload() {
    const hotel = record.data && (await reloadRooms(record.data.hotel))
    if (hotel === undefined) return
    const booking = hotel && bookingOf(withPlanTexts(hotel, roomId, record.data!.plan.roomTypeId, business))
    if (booking) record.data = booking
    else {
      if (hotel) utils.toast('该房型已售完，请重新选择')
      markOffersStale()
      utils.pop()
    }
  }
  const markOffersStale = useOfferRefresh(reload)

  const roomcount = ref(1)
  const arrival = shallowRef<ArrivalChoiceRecord>()
  const choices = shallowRef<ArrivalChoiceRecord[]>([])
  const minute = useClock(() => utils.sinceTime('yyyy-MM-dd hh:mm'))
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

  const view = computed(() => {
    const entered = { rooms: roomcount.value, latestArrival: arrival.value?.datetime }
    return record.data && bookingView(record.data, entered, business)
  })

  return {
    record,
    /** Reloads the price here and on the previous pages, after the server has refused the booking. */
    onRefused() {
      markOffersStale()
      return reload()
    },
    /** the number of rooms. It can be 0: validate it before you send the booking. */
    roomcount,
    /** Changes the number of rooms, or shows a toast if an order can't have so many. */
    setRooms(count: number) {
      if (count > maxRooms) return utils.toast(`一个订单最多预订${maxRooms}间房`)
      if (count >= 0) roomcount.value = count
    },
    /**
     * the latest arrival: the form sets it to one of the `choices`. It becomes undefined again when that time has
     * passed.
     */
    arrival,
    /** the times that the user can choose as the latest arrival */
    choices,
    /** what the user sees of the booking. It depends on `arrival` and `roomcount`. */
    view,
    /** the notice on the rate plan, which is sent with the order */
    notice: computed(() => {
      const notice = record.data?.notice
      return notice && { ...notice, dRule: view.value?.dataResult.changeType ?? '' }
    }),
  }
}
