// Sends a booking of rooms, whether the form does it or the step that confirms its guarantee: an earlier order for the
// same hotel is asked about first, and however often the button is tapped there is one order.
import { useNumberedForm } from '@/composables/sending/use-numbered-form'
import { rowsOf, unsureText } from '@/composables/sending/use-sending'
import { useShared } from '@/shared'
import { answered } from '@/shared/codes/answers'
import { HotelOrderState } from '@/shared/codes/hotels'
import { OrderTab } from '@/shared/codes/orders'
import type { HotelBooking } from '@/shared/records/hotel'

/** Its number is drawn by whoever sends it. */
export type RoomBooking = Omit<HotelBooking, 'affiliateConfirmationId'>

/** `handedOn` gives the order's number, where a form has drawn it already. */
export function useRoomOrder(handedOn?: () => Promise<string | undefined>) {
  const { api, utils } = useShared()

  let needApprove = false
  const { submit, ...steps } = useNumberedForm({
    async isThere(no) {
      const own = await rowsOf(api.ask('hotelRecordMy', { page: 1, limit: 10, state: OrderTab.all }))
      const order = own?.find(({ hotelOrderNo }) => hotelOrderNo === no)
      needApprove = order?.hotelOrderStatus === HotelOrderState.open
      return own && !!order
    },
    draw: handedOn ?? ((api) => api.get('hotelOrderGet')),
    shared: 'hotelOrdered',
    msg: '正在下单，请稍候',
    unsure: unsureText('我的订单'),
    onEarlier: (no) => utils.open('components/hotel/order-detail', { no }),
  })

  return {
    ...steps,
    /**
     * Answers the order; false when the server has refused it, nothing when there is none for another reason, or when
     * an earlier one stands, which is shown then.
     */
    async create(booking: RoomBooking): Promise<{ needApprove: boolean } | false | undefined> {
      const no = await submit({
        shown: booking,
        async check() {
          const checked = await api.send('hotelOrderCheck', { hotelId: booking.hotelId })
          if (steps.isRepeated() || checked.retCode !== answered.yes || checked.data === false) return checked
          const isMeant = await utils.isMeant('有重复订单，是否继续下单？', '继续下单', '取消下单')
          return isMeant ? checked : undefined
        },
        async send(affiliateConfirmationId) {
          const answer = await api.send('hotelOrderCreate', { ...booking, affiliateConfirmationId })
          needApprove = !!answer.data?.needApprove
          return answer
        },
      })
      return no ? { needApprove } : (no as false | undefined)
    },
  }
}
