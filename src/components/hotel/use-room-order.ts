// Sends a hotel order, from the booking form or from the step that confirms its guarantee.
import { findRecentHotelOrder } from '@/composables/sending/sent-kinds'
import { useNumberedForm } from '@/composables/sending/use-numbered-form'
import { useShared } from '@/shared'
import { HotelOrderState } from '@/shared/codes/hotels'
import type { HotelBooking } from '@/shared/records/hotel'

/** A hotel order without its number, which is requested when it is sent. */
export type RoomBooking = Omit<HotelBooking, 'affiliateConfirmationId'>

/** The contact is loaded, and the form doesn't show it: another one doesn't make it another order. */
function visibleForm(booking: RoomBooking): object {
  const { contact: _, ...visible } = booking
  return visible
}

/** Sends a hotel order once, however often the button is tapped. `handedOn` returns the order's number if a form has it. */
export function useRoomOrder(handedOn?: () => Promise<string | undefined>) {
  const { api, utils } = useShared()
  const { submit, begin, handOn } = useNumberedForm('room', { handedOn, msg: '正在下单，请稍候' })
  /** from the server's response; undefined if that was lost */
  let needApprove: boolean | undefined

  return {
    handOn,
    /** Call it before the form's own checks and questions: see `begin` of `useNumberedForm`. */
    begin: (booking: RoomBooking) => begin(visibleForm(booking)),
    /**
     * Sends the order, after a question if the user has another one for the same hotel. Returns undefined if there is no
     * order, and if an earlier one turned out to have arrived: that is shown instead. `refused` runs if the server refuses.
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
