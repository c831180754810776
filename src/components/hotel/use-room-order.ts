import { HotelOrderState } from '#domain/codes/hotels'
import type { HotelBooking, RatePlan } from '#domain/records/hotel'
import type { HotelDraft } from '@/between-pages/hotels'
import { useBusy } from '@/composables/screen/use-busy'
import { readForm, type FormAtTap } from '@/composables/sending/form-at-tap'
import { retryOnce } from '@/composables/sending/outcomes'
import { findRecentHotelOrder } from '@/composables/sending/sent-kinds'
import type { SubmitBlocker } from '@/composables/sending/submit-blockers'
import { useNumberedForm } from '@/composables/sending/use-numbered-form'
import { useShared } from '@/shared'
import { dataOrEmpty } from '@/shared/outcomes'
import { bookingView } from './booking'
import { hotelParts, offeredHotel } from './offers'

/** A hotel order that has no number yet. */
export type RoomBooking = Omit<HotelBooking, 'affiliateConfirmationId'>

/** A hotel booking, and what the user sees of its price and terms. */
type ShownBooking = Pick<HotelDraft, 'dataResult' | 'priceDetail'> & { orderParams: RoomBooking }

/** Returns the terms that the user sees, and that the server doesn't compare with the order. */
const termsOf = ({ dataResult, priceDetail }: Omit<ShownBooking, 'orderParams'>) => {
  const { orderType, changeType, planRule, planDes, plangurand } = dataResult
  const breakfasts = priceDetail.details.map(({ des }) => des)
  return [orderType, changeType, planRule, planDes, plangurand, priceDetail.gmoney, breakfasts]
}

interface RoomOrderOptions {
  /** Returns the booking as the page shows it. */
  read: () => ShownBooking
  /** Returns the form's validation error. */
  validate?: () => string | undefined
  /** Reloads the price and the terms, after the server has refused the order, or if the terms have changed. */
  reload: () => unknown
  /** resolves to the order's number, if another page has requested it with `handOn` */
  number?: Promise<string | undefined>
}

/** Sends a hotel order. Even if the user taps the button several times, only one order is created. */
export function useRoomOrder({ read, validate, reload, number }: RoomOrderOptions) {
  const { api, business, utils } = useShared()
  const busy = useBusy()
  const msg = '正在下单，请稍候'
  const { submit, checkPending, handOn } = useNumberedForm('room', { number, msg })
  /** whether the order needs an approval, from the server's response; undefined if the response was lost */
  let needApprove: boolean | undefined

  /** Loads the room again, and compares its terms with those on the page. */
  async function checkTerms(): Promise<SubmitBlocker | undefined> {
    const { orderParams, ...shown } = read()
    const { hotelId, arrivalDate, departureDate, cityCode, latestArrivalTime, numberOfRooms } = orderParams
    const asked = { arrivalDate, departureDate, hotelIds: hotelId, options: hotelParts, cityId: cityCode }
    const hotels = await dataOrEmpty(
      retryOnce(() => api.requestSilently('hotelDetail', asked)),
      [],
    )
    if (!hotels) return { missing: '最新预订条件（可能已变动）' }
    const isBooked = ({ roomTypeId, ratePlanId }: RatePlan) =>
      roomTypeId === orderParams.roomTypeId && ratePlanId === orderParams.ratePlanId
    const hotel = hotels[0] && { ...offeredHotel(hotels[0]), asked }
    const room = hotel?.rooms.find(({ ratePlans }) => ratePlans.some(isBooked))
    // If the room is sold out, the server refuses the order, unless it has the order already.
    if (!room) return undefined
    const offer = { hotel: hotel!, room, plan: room.ratePlans.find(isBooked)! }
    const current = bookingView(offer, { rooms: numberOfRooms, latestArrival: latestArrivalTime }, business)
    if (JSON.stringify(termsOf(current)) === JSON.stringify(termsOf(shown))) return undefined
    await reload()
    return '预订条件已变动，请核对后提交'
  }

  return {
    /**
     * Reads the booking when the user taps the button: pass the result to `checkPending` and `create`. Leaves out the
     * contact, which the form doesn't show, and the reason for exceeding the travel standard, which is asked for later.
     */
    readBooking: () =>
      readForm(
        () => {
          const { orderParams, ...shown } = read()
          const { contact: _, overProfDesc: __, customers, ...booking } = orderParams
          const guests = customers.map(({ overProf: ___, ...guest }) => guest)
          return { ...booking, guests, terms: termsOf(shown) }
        },
        { validate },
      ),
    /** See `checkPending` of `useNumberedForm`. */
    checkPending,
    /** See `handOn` of `useNumberedForm`. */
    handOn,
    /**
     * Sends the order. If the user already has an open order for the same hotel, a dialog asks whether to continue.
     *
     * Resolves to undefined if the user cancelled, or has already read about the outcome: show nothing then.
     */
    async create(atTap: FormAtTap): Promise<{ needApprove: boolean } | undefined> {
      const no = await submit({
        atTap,
        reload,
        async check() {
          const { hotelId } = read().orderParams
          const checked = await api.requestSilently('hotelOrderCheck', { hotelId })
          if (!checked.data) return checked
          const isConfirmed = await utils.confirm('有重复订单，是否继续下单？', '继续下单', '取消下单')
          return isConfirmed ? checked : undefined
        },
        terms: checkTerms,
        async send(affiliateConfirmationId) {
          const response = await api.requestSilently('hotelOrderCreate', {
            ...read().orderParams,
            affiliateConfirmationId,
          })
          needApprove = response.data?.needApprove
          return response
        },
      })
      if (!no) return undefined
      if (needApprove === undefined) {
        const found = await busy(findRecentHotelOrder(api, no), msg)
        needApprove = found && found.hotelOrderStatus === HotelOrderState.open
      }
      return { needApprove: !!needApprove }
    },
  }
}
