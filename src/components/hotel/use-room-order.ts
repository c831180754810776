// Sends a hotel order, from the booking form or from the page that shows its guarantee, `hotel-comfirm-info`.
import { findRecentHotelOrder } from '@/composables/sending/sent-kinds'
import { useNumberedForm } from '@/composables/sending/use-numbered-form'
import { useShared } from '@/shared'
import { HotelOrderState } from '@/shared/codes/hotels'
import type { HotelBooking } from '@/shared/records/hotel'

/** A hotel order without its number, which `create` adds. */
export type RoomBooking = Omit<HotelBooking, 'affiliateConfirmationId'>

/**
 * Returns the booking without its contact, to compare it with a pending order. The form doesn't show the contact, so a
 * booking that differs only in the contact is the same order.
 */
function visibleForm(booking: RoomBooking): object {
  const { contact: _, ...visible } = booking
  return visible
}

/**
 * Returns functions that send a hotel order. However often the user taps the button, there is only one order.
 * - `checkPending(booking)` finds out whether an earlier order is pending. Call it before the form's own checks and
 *   questions. If it resolves to `new`, go on with both. `missing` means that the same order was sent before: repeat
 *   the checks, but not the questions. After `unknown`, skip both, and call `create`. After `blocked` or `arrived`,
 *   stop: the user has read why.
 * - `create(booking, refused)` sends the order. It resolves to `{ needApprove }` once the server has the order: the
 *   caller shows the success, and whether an approver has to decide. Otherwise it resolves to `undefined`, and the
 *   caller has nothing to show. `refused` runs after the server has refused the order.
 * - `handOn()` resolves to the order's number, for another page that sends the order. That page passes a function
 *   `handedOn`, which resolves to this number.
 */
export function useRoomOrder(handedOn?: () => Promise<string | undefined>) {
  const { api, utils } = useShared()
  const { submit, checkPending, handOn } = useNumberedForm('room', { handedOn, msg: '正在下单，请稍候' })
  /** whether an approver has to decide, from the server's response; `undefined` if the response was lost */
  let needApprove: boolean | undefined

  return {
    /**
     * Resolves to the order's number, for another page that sends the order; `""` if none can be requested. This page
     * can't use the number any more.
     */
    handOn,
    /**
     * Finds out whether an earlier order is pending. Call it before the form's own checks and questions. The comment on
     * `useRoomOrder` explains the results.
     */
    checkPending: (booking: RoomBooking) => checkPending(visibleForm(booking)),
    /**
     * Sends the order. If the user has another order for the same hotel, they have to confirm first. Resolves to
     * `{ needApprove }` once the server has the order.
     *
     * Otherwise resolves to `undefined`, and the caller has nothing to show: the user cancelled, has read what went
     * wrong, or sees an earlier, different order that has reached the server. `refused` runs after the server has
     * refused the order or its check, unless an earlier try is still pending.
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
