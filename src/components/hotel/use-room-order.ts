// Sends a booking of rooms, whether the form does it or the step that confirms its guarantee: an earlier order for the
// same hotel is asked about first, and however often the button is tapped there is one order.
import { ref } from 'vue'
import { once } from '@/composables/once'
import { useBusy } from '@/composables/use-busy'
import { useNumberedForm } from '@/composables/use-numbered-form'
import { useRefusal } from '@/composables/use-refusal'
import { useShared, type Api } from '@/shared'
import type { HotelBooking } from '@/shared/records/hotel'

/** Its number is drawn by whoever sends it. */
export type RoomBooking = Omit<HotelBooking, 'affiliateConfirmationId'>

/** `number` gives the order's number, where a form has drawn it already. */
export function useRoomOrder(number = (api: Api): Promise<string | undefined> => api.get('hotelOrderGet')) {
  const { api, utils } = useShared()
  const busy = useBusy()
  const tellRefusal = useRefusal()

  let needApprove = false
  const submit = useNumberedForm(async (no) => {
    const own = await api.get('hotelRecordMy', { page: 1, limit: 10, state: '0' })
    const order = own?.items.find(({ hotelOrderNo }) => hotelOrderNo === no)
    needApprove = order?.hotelOrderStatus === '1'
    return own && !!order
  }, number)

  async function isWanted(hotelId: string): Promise<boolean> {
    const answer = await api.ask('hotelOrderCheck', { hotelId })
    if (answer.retCode !== '200') {
      tellRefusal(answer)
      return false
    }
    if (answer.data === false) return true
    return utils.isMeant('有重复订单，是否继续下单？', '继续下单', '取消下单')
  }

  async function create(booking: RoomBooking): Promise<{ needApprove: boolean } | undefined> {
    if (!(await isWanted(booking.hotelId))) return undefined
    const no = await busy(
      submit(async (affiliateConfirmationId) => {
        const answer = await api.ask('hotelOrderCreate', { ...booking, affiliateConfirmationId })
        needApprove = !!answer.data?.needApprove
        return answer
      }),
      '正在下单，请稍候',
    )
    return no ? { needApprove } : undefined
  }

  const isRunning = ref(false)
  return {
    /** hands the number on instead, once */
    submit,
    /** nothing when there is no order */
    create: once(async (booking: RoomBooking) => {
      isRunning.value = true
      try {
        return await create(booking)
      } finally {
        isRunning.value = false
      }
    }),
    isRunning,
  }
}
