// Sends a booking of rooms, whether the form does it or the step that confirms its guarantee: an earlier order for the
// same hotel is asked about first, and however often the button is tapped there is one order.
import { findRecentHotelOrder } from '@/composables/sending/sent-kinds'
import { useNumberedForm } from '@/composables/sending/use-numbered-form'
import { useShared } from '@/shared'
import { HotelOrderState } from '@/shared/codes/hotels'
import type { HotelBooking } from '@/shared/records/hotel'

/** Its number is drawn by whoever sends it. */
export type RoomBooking = Omit<HotelBooking, 'affiliateConfirmationId'>

/** `handedOn` gives the order's number, where a form has drawn it already. */
export function useRoomOrder(handedOn?: () => Promise<string | undefined>) {
  const { api, utils } = useShared()
  const { submit, ...steps } = useNumberedForm('room', { handedOn, msg: '正在下单，请稍候' })
  /** as the server has answered it */
  let needApprove: boolean | undefined

  return {
    ...steps,
    /** Answers the order; nothing when there is none, or when an earlier one stands, which is shown then. */
    async create(
      booking: RoomBooking,
      refused: () => unknown,
    ): Promise<{ needApprove: boolean } | undefined> {
      const no = await submit({
        visibleForm: booking,
        refused,
        async check({ isRetry }) {
          const checked = await api.requestSilently('hotelOrderCheck', { hotelId: booking.hotelId })
          if (isRetry || !checked.data) return checked
          const isMeant = await utils.confirm('有重复订单，是否继续下单？', '继续下单', '取消下单')
          return isMeant ? checked : undefined
        },
        async send(affiliateConfirmationId) {
          const answer = await api.requestSilently('hotelOrderCreate', {
            ...booking,
            affiliateConfirmationId,
          })
          needApprove = answer.data?.needApprove
          return answer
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
