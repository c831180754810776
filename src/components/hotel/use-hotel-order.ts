import { computed } from 'vue'
import { usePageData } from '@/composables/data/use-page-data'
import { usePageParams, useShared } from '@/shared'
import { hotelStates } from '@/shared/states/hotels'
import { namesOf, overStandard } from '@/shared/states/verdicts'
import { yuan } from '@/shared/utils/amounts'

/** A hotel order, as the pages of whoever made it and of whoever approves it have it in common. */
export function useHotelOrder() {
  const { business } = useShared()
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
    guests,
    /** A reason without guests stands for itself. */
    over: computed(() => {
      const reason = order.value?.overProfDesc ?? ''
      return guests.value.length ? overStandard(guests.value, reason) : reason
    }),
    /** what an approver decides, and for whom */
    about: computed(() => {
      const { hotelName, totalPrice } = order.value ?? {}
      return `${namesOf(guests.value)} ${hotelName ?? ''} ${yuan(totalPrice)}`
    }),
    /** what the frame shows of it */
    frame: computed(() => {
      const status = order.value?.showStatus
      return {
        kind: 'hotel' as const,
        no,
        record,
        state: status && { ...business.getHotelStatus(status), sign: hotelStates[status]?.sign.page },
        amount: order.value?.totalPrice,
      }
    }),
  }
}
