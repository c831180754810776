// Sends a hotel order, from the booking form or from the page that shows its guarantee, `hotel-comfirm-info`.
import { findRecentHotelOrder } from '@/composables/sending/sent-kinds'
import { useNumberedForm } from '@/composables/sending/use-numbered-form'
import { useShared } from '@/shared'
import { HotelOrderState } from '@/shared/codes/hotels'
import type { HotelBooking } from '@/shared/records/hotel'

/** A hotel order without its number: `create` requests the number when it sends the order. */
export type RoomBooking = Omit<HotelBooking, 'affiliateConfirmationId'>

/**
 * Returns the booking without its contact, to compare it with a pending order. The form doesn't show the contact, so
 * the same booking with another contact is still the same order.
 */
function visibleForm(booking: RoomBooking): object {
  const { contact: _, ...visible } = booking
  return visible
}

/**
 * Returns functions that send a hotel order. `create` sends it, and however often the user taps the button, there is
 * only one order. A form with its own checks calls `begin` first.
 *
 * If the next page sends the order, the form calls `handOn` and passes the order's number to that page. There,
 * `handedOn` returns this number.
 */
export function useRoomOrder(handedOn?: () => Promise<string | undefined>) {
  const { api, utils } = useShared()
  const { submit, begin, handOn } = useNumberedForm('room', { handedOn, msg: '正在下单，请稍候' })
  /** whether an approver has to decide, from the server's response; `undefined` if the response was lost */
  let needApprove: boolean | undefined

  return {
    /** Returns the order's number for the page that sends the order. This page can't use the number any more. */
    handOn,
    /**
     * Call it before the form's own checks and questions. The result says whether to go on: see `begin` of
     * `useNumberedForm`.
     */
    begin: (booking: RoomBooking) => begin(visibleForm(booking)),
    /**
     * Sends the order, and returns whether it needs an approval. If the user has another order for the same hotel, they
     * have to confirm first. Returns `undefined` if the order wasn't sent or its outcome is unknown: the user has read
     * why. Also returns `undefined` if an earlier, different order has arrived, which is shown instead. `refused` runs
     * after the server has refused the order.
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
