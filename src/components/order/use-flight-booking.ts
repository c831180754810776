// Sends the booking of a flight. The page that confirms it does, under a number that it draws; the form beneath, where
// it can be corrected, lets nothing follow before it is clear what became of an earlier one.
import { useNumberedForm } from '@/composables/sending/use-numbered-form'
import { rowsOf, unsureText } from '@/composables/sending/use-sending'
import { useShared } from '@/shared'
import { OrderTab } from '@/shared/codes/orders'

export function useFlightBooking(draw?: () => Promise<string | undefined>) {
  const { api, utils } = useShared()
  return useNumberedForm({
    async isThere(no) {
      const newest = await rowsOf(api.ask('flyOrderQuery', { page: 1, limit: 10, state: OrderTab.all }))
      return newest?.some(({ orderNo }) => orderNo === no)
    },
    draw,
    shared: 'flightOrdered',
    msg: '正在下单，请稍候',
    unsure: unsureText('我的订单'),
    onEarlier: (no) => utils.open('components/order/order-detail', { no }),
  })
}
