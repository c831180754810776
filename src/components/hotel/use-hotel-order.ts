import { computed } from 'vue'
import { yuan } from '#domain/amounts'
import { hotelStates } from '#domain/states/hotels'
import { namesOf, overStandardText } from '#domain/states/verdicts'
import { usePageData } from '@/composables/data/use-page-data'
import { usePageParams } from '@/shared'

/** Loads the hotel order whose number is in the page's parameters, for its detail page and its approval page. */
export function useHotelOrder() {
  const { no } = usePageParams('components/hotel/order-detail', 'components/hotel/order-approval')
  const record = usePageData(
    ({ requestData }) => requestData('hotelOrderDetailX', { affiliateConfirmationId: no }),
    '正在努力加载中，请稍后',
  )
  const order = computed(() => record.data)
  const guests = computed(() => order.value?.customers ?? [])

  return {
    record,
    order,
    /** `[]` until the order has loaded */
    guests,
    /**
     * who exceeds the travel standard, and the booker's reason: 张三超标原因为会议. "" if nobody does. If the order has no
     * guests, only the reason: 会议.
     */
    over: computed(() => {
      const reason = order.value?.overProfDesc ?? ''
      return guests.value.length ? overStandardText(guests.value, reason) : reason
    }),
    /** the text of the dialog in which the approver confirms the decision: 张三 示例酒店 ￥838 */
    decisionSummary: computed(() => {
      const { hotelName, totalPrice } = order.value ?? {}
      return `${namesOf(guests.value)} ${hotelName ?? ''} ${yuan(totalPrice)}`
    }),
    /** the props of the widget `order-frame` */
    frame: computed(() => {
      const status = order.value?.showStatus
      return {
        kind: 'hotel' as const,
        no,
        record,
        state: status && { ...hotelStates[status], sign: hotelStates[status]?.sign.page },
        amount: order.value?.totalPrice,
      }
    }),
  }
}
