import { usePhone } from '@/phone'
import { OrderTab } from '#domain/codes/orders'
import type { Paged, ResponseRecord } from '#domain/records/response'
import { cancellable, useOrderCancel, type Cancellable } from '@/composables/sending/use-order-cancel'
import { usePageParams } from '@/shared'
import { usePagedList } from './use-paged-list'

interface OrderListOptions<Row> {
  /** Requests one page of the orders in this state. */
  requestRows: (query: {
    page: number
    limit: number
    state: OrderTab | ''
  }) => Promise<ResponseRecord<Paged<Row>>>
  /** Returns an order's id. */
  key: (order: Row) => unknown
  /** "hotelRow" for hotel orders; missing for restaurant payments, which can't be cancelled and have no badges */
  kind?: Cancellable
}

/**
 * For a page that lists the user's orders of one kind, such as flights, in one state. The page is inside a tab, and its
 * parameter `state` says which state: "1" for the orders in progress (see `OrderTab`).
 */
export function useOrderList<Row>({ requestRows, key, kind }: OrderListOptions<Row>) {
  const phone = usePhone()
  const { state } = usePageParams(
    'components/personal/order/fly-order',
    'components/personal/order/hotel-order',
    'components/personal/order/insurance-order',
    'components/personal/order/meal-order',
  )
  const channels = kind && cancellable[kind]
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
  // The order's own page posts this message when the user has cancelled the order there. A list that hasn't appeared
  // yet needn't reload: it loads when it appears.
  if (channels)
    phone.channel(channels.cancelled).listen(() => {
      if (hasAppeared) void list.reload()
    })

  return {
    /**
     * the orders, for the widget `paged-list`. The list loads each time the page appears, and then updates the number
     * in the tab's badge.
     */
    list,
    /**
     * Cancels the order with this number, or refunds the insurance policy with this id, if the user confirms it. Then
     * shows the result as a toast, and reloads the list.
     */
    async onCancel(no: string): Promise<void> {
      if (await cancel?.(no)) void list.reload()
    },
  }
}
