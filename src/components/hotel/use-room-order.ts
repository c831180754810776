import { findRecentHotelOrder } from '@/composables/sending/sent-kinds'
import { useNumberedForm } from '@/composables/sending/use-numbered-form'
import { useShared } from '@/shared'
import { HotelOrderState } from '@/shared/codes/hotels'
import type { HotelBooking } from '@/shared/records/hotel'

/** A hotel order that has no number yet. */
export type RoomBooking = Omit<HotelBooking, 'affiliateConfirmationId'>

/** Returns the data by which a retry is recognized: the booking without its contact, which the form doesn't show. */
function visibleForm(booking: RoomBooking): object {
  const { contact: _, ...visible } = booking
  return visible
}

/**
 * Returns functions that send a hotel order. Even if the user taps the button several times, only one order is created.
 *
 * `checkPending(booking)` finds out whether an earlier order is pending. Call it first when the user submits the form.
 * It resolves to
 * - `new`: no order is pending. Validate the form, ask for a reason if a guest exceeds the travel standard, and call
 *   `create`.
 * - `missing`: the same order was sent before, but hasn't reached the server yet. Validate the form, and call `create`
 *   with the same reason, without asking again.
 * - `unknown`: the same order was sent before, and the server may have it. Call `create` at once.
 * - `blocked`: a different order is pending. Stop: a toast has told the user.
 * - `arrived`: the server has the pending order. Stop: the user has been told, and sees that order.
 *
 * `create(booking, refused)` sends the order. If the user already has an open order for the same hotel, a dialog asks
 * whether to continue. `create` resolves to
 * - `{ needApprove }` if the server has the order: show the success, and whether the order needs an approval.
 * - undefined if not: show nothing, because the user has cancelled or has read why the order failed.
 *
 * `refused` runs after the server has refused the order: reload the price there.
 *
 * If another page sends the order, pass it the order's number:
 * - In the form, call `handOn()`. It resolves to the number, or to "" if no number can be requested.
 * - On the other page, call `useRoomOrder(handedOn)`. `handedOn` is a function that resolves to the number.
 */
export function useRoomOrder(handedOn?: () => Promise<string | undefined>) {
  const { api, utils } = useShared()
  const { submit, checkPending, handOn } = useNumberedForm('room', { handedOn, msg: '正在下单，请稍候' })
  /** whether the order needs an approval, from the server's response; undefined if the response was lost */
  let needApprove: boolean | undefined

  return {
    handOn,
    checkPending: (booking: RoomBooking) => checkPending(visibleForm(booking)),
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
