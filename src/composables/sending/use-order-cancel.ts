// Cancels flight and hotel orders, and refunds insurance, from a list or from the order's own page.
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
  /** a hotel order that is cancelled from a list */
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
  },
} satisfies Record<string, Withdrawable>

export type Cancellable = keyof typeof kinds

/**
 * Returns a function that cancels an order by its number, or refunds an insurance policy, after asking the user. It
 * resolves to true once the server has done it: the caller then updates its list or page. Otherwise the user knows why,
 * and `reload` runs if the order may have changed.
 */
export const useOrderCancel = (kind: Cancellable, reload: () => unknown) =>
  useCancellation(kinds[kind], reload)

/** The message on each channel after an order was cancelled or refunded on its own page. */
export const cancelMessages = { cancelOrder: 'cancel', deleteRefund: 'deleteRefund' } as const

/** The channels between the pages and the lists of one kind of order. */
export const channelsOf = (kind: Cancellable) => ({
  /** tells the lists that an order was cancelled on its own page */
  cancelled: kind === 'insurance' ? ('deleteRefund' as const) : ('cancelOrder' as const),
  /** sends the number of orders to their badge */
  badge: kinds[kind].badge,
})

/**
 * Returns a function for the page of one order or insurance policy. After asking the user, it cancels or refunds the
 * one that the page shows, makes the lists reload, and closes the page. If that fails, the page stays open, and
 * `record` is loaded again if the order may have changed.
 */
export function useCancelAndClose(kind: Cancellable, record: PageData<unknown>) {
  const { utils } = useShared()
  const { no } = usePageParams(
    'components/order/order-detail',
    'components/hotel/order-detail',
    'components/insurance/ins-detail',
  )
  const cancel = useOrderCancel(kind, record.load)
  const { cancelled } = channelsOf(kind)
  const lists = usePhone().channel(cancelled)

  return async (): Promise<void> => {
    if (!(await cancel(no))) return
    lists.post({ result: cancelMessages[cancelled] })
    utils.pop()
  }
}
