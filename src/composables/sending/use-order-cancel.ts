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
  },
} satisfies Record<string, Withdrawable>

export type Cancellable = keyof typeof kinds

/**
 * Returns a function that cancels an order by its number, or refunds an insurance policy by its id. The function asks
 * the user to confirm first. It resolves to
 * - true after a success. A toast has shown the server's message, and the caller updates its list or page;
 * - false if the user has declined, or has read that the request failed or that its outcome is unknown;
 * - undefined if an earlier call is still running.
 *
 * After a refusal, a failure or an unknown outcome, `reload` runs, because the order may have changed. For hotel
 * orders, `kind` is "hotelRow" in a list, and "hotel" on the order's own page.
 */
export const useOrderCancel = (kind: Cancellable, reload: () => unknown) =>
  useCancellation(kinds[kind], reload)

/**
 * The messages that make the lists of orders reload: the value of their field `result`, by channel. `cancelOrder` is
 * the channel for flights and hotels, `deleteRefund` the one for insurance.
 */
export const cancelMessages = { cancelOrder: 'cancel', deleteRefund: 'deleteRefund' } as const

/**
 * Returns the names of two channels for this kind of order:
 * - `cancelled`: an order's own page sends a message on this channel after the user has cancelled the order there. The
 *   lists of orders then reload.
 * - `badge`: the tab host of the order lists receives the numbers for its badges on this channel.
 */
export const channelsOf = (kind: Cancellable) => ({
  cancelled: kind === 'insurance' ? ('deleteRefund' as const) : ('cancelOrder' as const),
  badge: kinds[kind].badge,
})

/**
 * For the page of one order or insurance policy, whose number is the page parameter `no`. Returns a function without
 * arguments that asks the user to confirm, and then cancels the order or refunds the policy.
 *
 * After a success, a toast shows the server's message, the lists of orders reload, and the page closes. Otherwise the
 * page stays open: the user has declined, or has read that the request failed or that its outcome is unknown. `record`
 * is the page's data: it is reloaded after a refusal, a failure or an unknown outcome.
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
