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
  /** asks the server for one page of the orders in this list's state */
  requestRows: (query: {
    page: number
    limit: number
    state: OrderTab | ''
  }) => Promise<ResponseRecord<Paged<Row>>>
  key: (order: Row) => unknown
  /** what the user can give up here; the list's tab has a badge then */
  kind?: Cancellable
}

/** The user's orders of one kind in one state: a tab of that kind's host. They are loaded whenever they are looked at. */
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
    onTotal: (count, asked) => badge?.post({ result: { index: state, count, asked } }),
  })

  let isKnown = false
  phone.onAppear(() => {
    isKnown = true
    void list.reload()
  })
  // A list that nobody has looked at yet has nothing to renew.
  if (channels)
    phone.channel(channels.news).listen(({ data: { result } }) => {
      if (isKnown && result === cancelMessages[channels.news]) void list.reload()
    })

  return {
    list,
    async onCancel(no: string): Promise<void> {
      if (await cancel?.(no)) void list.reload()
    },
  }
}
