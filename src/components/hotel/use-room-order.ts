// Sends a booking of rooms, whether the form does it or the step that confirms its guarantee: an earlier order for the
// same hotel is asked about first, and however often the button is tapped there is one order.
import { usePhone } from '@/phone'
import { useNumberedForm } from '@/composables/use-numbered-form'
import { refused, unsureText } from '@/composables/use-sending'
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
  const { submit, number, forget } = useNumberedForm({
    async isThere(no) {
      const own = await api.get('hotelRecordMy', { page: 1, limit: 10, state: OrderTab.all })
      const order = own?.items.find(({ hotelOrderNo }) => hotelOrderNo === no)
      needApprove = order?.hotelOrderStatus === HotelOrderState.open
      return own && !!order
    },
    draw: handedOn ?? ((api) => api.get('hotelOrderGet')),
    isHandedOn: !!handedOn,
    msg: '正在下单，请稍候',
    unsure: unsureText('我的订单'),
  })

  // Of an order that stands the form beneath hears too: what it books next is another one.
  const orders = usePhone().channel('hotelOrdered')
  orders.listen(forget)

  return {
    number,
    /**
     * Answers the order; false when the server has refused it, nothing when there is none for another reason, or when
     * an earlier one stands, which is shown then.
     */
    async create(booking: RoomBooking): Promise<{ needApprove: boolean } | false | undefined> {
      let isRefused = false
      const arrived = await submit(booking, async (affiliateConfirmationId) => {
        const checked = await api.send('hotelOrderCheck', { hotelId: booking.hotelId })
        if (checked.retCode !== answered.yes) return refused(checked)
        const isWanted =
          checked.data === false ||
          (await utils.isMeant('有重复订单，是否继续下单？', '继续下单', '取消下单'))
        if (!isWanted) return undefined
        const answer = await api.send('hotelOrderCreate', { ...booking, affiliateConfirmationId })
        needApprove = !!answer.data?.needApprove
        isRefused = answer.retCode === answered.no
        return answer
      })
      if (!arrived) return arrived === false && isRefused ? false : undefined
      orders.post(arrived.no)
      if (!arrived.isEarlier) return { needApprove }
      utils.open('components/hotel/order-detail', { no: arrived.no })
      return undefined
    },
  }
}
