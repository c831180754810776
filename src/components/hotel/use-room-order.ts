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
 * Sends a hotel order. Even if the user taps the button several times, only one order is created. If another page has
 * requested the order's number with `handOn`, `handedOn` resolves to this number.
 */
export function useRoomOrder(handedOn?: () => Promise<string | undefined>) {
  const { api, utils } = useShared()
  const { submit, checkPending, handOn } = useNumberedForm('room', { handedOn, msg: '正在下单，请稍候' })
  /** whether the order needs an approval, from the server's response; undefined if the response was lost */
  let needApprove: boolean | undefined

  return {
    /** Resolves to the order's number, "" if requesting it fails. Call `handOn` if another page sends the order. */
    handOn,
    /**
     * Finds out whether an earlier order is pending: `PendingForm` says what to do then. Call this function first when
     * the user submits the form. After `blocked` and `arrived`, the user has already been told. After `missing`, pass
     * the same `overProfDesc` to `create`, without asking the user again.
     */
    checkPending: (booking: RoomBooking) => checkPending(visibleForm(booking)),
    /**
     * Sends the order. If the user already has an open order for the same hotel, a dialog asks whether to continue.
     * `refused` runs after the server has refused the order: reload the price there.
     *
     * Resolves to undefined if the user cancelled, or has already read about the outcome: show nothing then.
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
