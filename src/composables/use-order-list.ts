import { usePhone } from '@/phone'
import { useShared, type Paged, type ResponseRecord } from '@/shared'
import type { BadgeChannel } from './use-badges'
import { cancelNews } from './use-order-cancel'
import { usePagedList } from './use-paged-list'

interface OrderListOptions<Row> {
  /** asks the server for one page of the orders in this list's state */
  ask: (query: { page: number; limit: number; state: string }) => Promise<ResponseRecord<Paged<Row>>>
  key: (order: Row) => unknown
  /** hears how many orders there are, for the badge of the list's tab */
  badge?: BadgeChannel
  /** where it hears that an order was given up on its own page */
  renewedBy?: keyof typeof cancelNews
}

/** The user's orders of one kind in one state: a tab of that kind's host. They are loaded whenever they are looked at. */
export function useOrderList<Row>({ ask, key, badge, renewedBy }: OrderListOptions<Row>) {
  const phone = usePhone()
  const state = useShared().utils.getUrlParam('state')
  const badges = badge && phone.channel(badge)

  const list = usePagedList({
    ask: (page) => ask({ page, limit: 10, state }),
    key,
    counted: (count) => badges?.post({ result: { index: state, count } }),
  })

  let isKnown = false
  phone.onAppear(() => {
    isKnown = true
    void list.renew()
  })
  // A list that nobody has looked at yet has nothing to renew.
  if (renewedBy)
    phone.channel(renewedBy).listen(({ data: { result } }) => {
      if (isKnown && result === cancelNews[renewedBy]) void list.renew()
    })

  return list
}
