// Cancels flight and hotel orders, and refunds insurance, from a list or from the order's own page.
import { usePhone } from '@/phone'
import { CancelReason } from '#domain/codes/hotels'
import { orderKinds } from '@/between-pages/order-kinds'
import type { PageData } from '@/composables/data/use-page-data'
import { usePageParams, useShared } from '@/shared'
import { useCancellation, type Withdrawable } from './use-withdrawal'

const hotel = {
  question: '确认取消预订?',
  badge: orderKinds.hotel.counts.badge,
  cancelled: 'cancelOrder',
} as const

interface Kind extends Withdrawable {
  /** the channel on which an order's own page reports that the user has cancelled the order: the lists then reload */
  cancelled: 'cancelOrder' | 'deleteRefund'
}

/** The kinds of order that the user can cancel. */
export const cancellable = {
  flight: {
    question: '确认取消该次航班?',
    withdraw: (api, orderNo) => api.requestSilently('flyOrderCancel', { orderNo, canclePNR: 1 }),
    badge: orderKinds.flight.counts.badge,
    cancelled: 'cancelOrder',
  },
  hotel: {
    ...hotel,
    withdraw: (api, affiliateConfirmationId) =>
      api.requestSilently('hotelOrderCancel', { affiliateConfirmationId }),
  },
  /** a hotel order that the user cancels in the list, not on the order's own page */
  hotelRow: {
    ...hotel,
    withdraw: (api, no) =>
      api.requestSilently('hotelOrderCancel', {
        affiliateConfirmationId: no,
        cancelCode: CancelReason.unspecified,
        reason: '',
      }),
  },
  insurance: {
    question: '是否决定退款？',
    withdraw: (api, detailId) => api.requestSilently('flyInsRefund', { detailId }),
    badge: orderKinds.insurance.counts.badge,
    cancelled: 'deleteRefund',
  },
} satisfies Record<string, Kind>

export type Cancellable = keyof typeof cancellable

/**
 * Returns a function that cancels an order by its number, or refunds an insurance policy by its id. It asks the user to
 * confirm first, and resolves to true after a success. For other results and for `reload`, see `useCancellation`.
 */
export const useOrderCancel = (kind: Cancellable, reload: () => unknown) =>
  useCancellation(cancellable[kind], reload)

/**
 * For the page of one order or insurance policy, whose number is the page parameter `no`. Returns a function that
 * cancels the order or refunds the policy, like `useOrderCancel`. After a success, the lists of orders reload, and the
 * page closes. Otherwise the page stays open. `record` is the page's data, which is reloaded if the order may have
 * changed.
 */
export function useCancelAndClose(kind: Cancellable, record: PageData<unknown>) {
  const { utils } = useShared()
  const { no } = usePageParams(
    'components/order/order-detail',
    'components/hotel/order-detail',
    'components/insurance/ins-detail',
  )
  const cancel = useOrderCancel(kind, record.load)
  const lists = usePhone().channel(cancellable[kind].cancelled)

  return async (): Promise<void> => {
    if (!(await cancel(no))) return
    lists.post({ result: kind === 'insurance' ? 'deleteRefund' : 'cancel' })
    utils.pop()
  }
}
