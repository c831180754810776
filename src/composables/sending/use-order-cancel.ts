// How the user gives up an order of each kind.
import { usePhone } from '@/phone'
import type { PageData } from '@/composables/data/use-page-data'
import { usePageParams, useShared } from '@/shared'
import { CancelReason } from '@/shared/codes/hotels'
import { orderKinds } from '@/shared/tables/order-kinds'
import { useCancellation, type Withdrawable } from './use-withdrawal'

const hotel = {
  question: '确认取消预订?',
  badge: orderKinds.hotel.counts.badge,
} as const

const kinds = {
  flight: {
    question: '确认取消该次航班?',
    withdraw: (api, orderNo) => api.requestSilently('flyOrderCancel', { orderNo, canclePNR: 1 }),
    badge: orderKinds.flight.counts.badge,
  },
  hotel: {
    ...hotel,
    withdraw: (api, affiliateConfirmationId) =>
      api.requestSilently('hotelOrderCancel', { affiliateConfirmationId }),
  },
  /** the same from a list */
  hotelRow: {
    ...hotel,
    withdraw: (api, no) =>
      api.requestSilently('hotelOrderCancel', {
        affiliateConfirmationId: no,
        cancelCode: CancelReason.untold,
        reason: '',
      }),
  },
  insurance: {
    question: '是否决定退款？',
    withdraw: (api, detailId) => api.requestSilently('flyInsRefund', { detailId }),
    badge: orderKinds.insurance.counts.badge,
  },
} satisfies Record<string, Withdrawable>

export type Cancellable = keyof typeof kinds

export const useOrderCancel = (kind: Cancellable, reload: () => unknown) =>
  useCancellation(kinds[kind], reload)

/** What the lists hear on each channel when an order was given up on its own page. */
export const cancelMessages = { cancelOrder: 'cancel', deleteRefund: 'deleteRefund' } as const

/** Where a kind's lists hear of it, and where they tell how many orders there are. */
export const channelsOf = (kind: Cancellable) => ({
  news: kind === 'insurance' ? ('deleteRefund' as const) : ('cancelOrder' as const),
  badge: kinds[kind].badge,
})

/** On the order's own page, which closes then. */
export function useCancelAndClose(kind: Cancellable, record: PageData<unknown>) {
  const { utils } = useShared()
  const { no } = usePageParams(
    'components/order/order-detail',
    'components/hotel/order-detail',
    'components/insurance/ins-detail',
  )
  const cancel = useOrderCancel(kind, record.load)
  const { news } = channelsOf(kind)
  const lists = usePhone().channel(news)

  return async (): Promise<void> => {
    if (!(await cancel(no))) return
    lists.post({ result: cancelMessages[news] })
    utils.pop()
  }
}
