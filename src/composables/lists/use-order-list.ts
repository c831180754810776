import { usePhone } from '@/phone'
import {
  cancelMessages,
  channelsOf,
  useOrderCancel,
  type Cancellable,
} from '@/composables/sending/use-order-cancel'
import { usePageParams, type Paged, type ResponseRecord } from '@/shared'
import { OrderTab } from '@/shared/codes/orders'
import { usePagedList } from './use-paged-list'

interface OrderListOptions<Row> {
  /** requests one page of the orders with this `state` */
  requestRows: (query: {
    page: number
    limit: number
    state: OrderTab | ''
  }) => Promise<ResponseRecord<Paged<Row>>>
  key: (order: Row) => unknown
  /**
   * the kind of order that `onCancel` cancels. Without it the orders can't be cancelled, and their tab has no badge.
   */
  kind?: Cancellable
}

/**
 * For a page with the user's orders of one kind and one state, which the page parameter `state` names.
 * `requestRows({ page, limit, state })` requests one page of these orders, and `key(order)` returns an order's id.
 *
 * Returns
 * - `list`, the list of the orders. Pass it to the widget `paged-list`. It loads each time the page appears.
 * - `onCancel(no)`, which asks the user to confirm, cancels the order with this number or refunds the insurance policy
 *   with this id, shows the result as a toast, and reloads the list.
 *
 * `kind` is the kind of order that `onCancel` cancels. Without it `onCancel` does nothing, and the page's tab has no
 * badge with the number of orders.
 */
export function useOrderList<Row>({ requestRows, key, kind }: OrderListOptions<Row>) {
  const phone = usePhone()
  const { state } = usePageParams(
    'components/personal/order/fly-order',
    'components/personal/order/hotel-order',
    'components/personal/order/insurance-order',
    'components/personal/order/meal-order',
  )
  const channels = kind && channelsOf(kind)
  const badge = channels && phone.channel(channels.badge)
  const cancel = kind && useOrderCancel(kind, () => void list.reload())

  const list = usePagedList({
    requestRows: (page, limit) => requestRows({ page, limit, state }),
    key,
    onTotal: (count, requestedAt) => badge?.post({ result: { index: state, count, requestedAt } }),
  })

  let hasAppeared = false
  phone.onAppear(() => {
    hasAppeared = true
    void list.reload()
  })
  // The order's own page posts a message on this channel when the user cancels the order there. A list that hasn't
  // appeared yet can ignore the message, because it loads when it appears.
  if (channels)
    phone.channel(channels.cancelled).listen(({ data: { result } }) => {
      if (hasAppeared && result === cancelMessages[channels.cancelled]) void list.reload()
    })

  return {
    list,
    async onCancel(no: string): Promise<void> {
      if (await cancel?.(no)) void list.reload()
    },
  }
}
