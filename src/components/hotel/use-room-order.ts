// Sends a hotel order, from the booking form or from the step that confirms its guarantee.
import { findRecentHotelOrder } from '@/composables/sending/sent-kinds'
import { useNumberedForm } from '@/composables/sending/use-numbered-form'
import { useShared } from '@/shared'
import { HotelOrderState } from '@/shared/codes/hotels'
import type { HotelBooking } from '@/shared/records/hotel'

/** A hotel order without its number, which is requested when it is sent. */
export type RoomBooking = Omit<HotelBooking, 'affiliateConfirmationId'>

/**
 * Returns the booking without the contact, which the form doesn't show. Another contact doesn't make it another order.
 */
function visibleForm(booking: RoomBooking): object {
  const { contact: _, ...visible } = booking
  return visible
}

/**
 * Returns the functions that send a hotel order, only once however often the user taps the button. `handedOn` returns
 * the order's number, for the page that gets it from the booking form: see `useNumberedForm`.
 */
export function useRoomOrder(handedOn?: () => Promise<string | undefined>) {
  const { api, utils } = useShared()
  const { submit, begin, handOn } = useNumberedForm('room', { handedOn, msg: '正在下单，请稍候' })
  /** whether an approver has to decide, from the server's response; `undefined` if the response was lost */
  let needApprove: boolean | undefined

  return {
    /** Returns the order's number for the page that confirms the guarantee and sends the order. */
    handOn,
    /** Call it before the form's own checks and questions: see `begin` of `useNumberedForm`. */
    begin: (booking: RoomBooking) => begin(visibleForm(booking)),
    /**
     * Sends the order. If the user has another one for the same hotel, they have to confirm first. Returns `undefined`
     * if the order wasn't sent or its outcome is unknown, and if an earlier, different order has arrived: that one is
     * shown instead. `refused` runs after the server has refused the order.
     */
    async create(
      booking: RoomBooking,
      refused: () => unknown,
    ): Promise<{ needApprove: boolean } | undefined> {
      const no = await submit({
        visibleForm: visibleForm(booking),
        refused,
        async check({ isRetry }) {
          const checked = await api.requestSilently('hotelOrderCheck', { hotelId: booking.hotelId })
          if (isRetry || !checked.data) return checked
          const isConfirmed = await utils.confirm('有重复订单，是否继续下单？', '继续下单', '取消下单')
          return isConfirmed ? checked : undefined
        },
        async send(affiliateConfirmationId) {
          const response = await api.requestSilently('hotelOrderCreate', {
            ...booking,
            affiliateConfirmationId,
          })
          needApprove = response.data?.needApprove
          return response
        },
      })
      if (!no) return undefined
      if (needApprove === undefined) {
        const found = await findRecentHotelOrder(api, no)
        needApprove = found && found.hotelOrderStatus === HotelOrderState.open
      }
      return { needApprove: !!needApprove }
    },
  }
}
