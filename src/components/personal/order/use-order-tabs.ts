import { OrderTab } from '#domain/codes/orders'
import { orderKinds, type OrderKind } from '@/between-pages/order-kinds'
import { useStatusTabs } from '@/composables/lists/use-status-tabs'

const { all, underWay, confirmed, ended } = OrderTab
const tabs = [
  ['全部', all],
  ['待处理', underWay],
  ['已确认', confirmed],
  ['已结束', ended],
] as const

/**
 * Returns the tabs for one kind of order, for the prop `tabItems` of the widget `w-tabbar`. 待处理 and 已确认 have a badge
 * with the number of their orders: at first the page parameters `p` and `c`, then the numbers that are loaded each time
 * the page appears. The tabs of restaurant payments have no badges.
 */
export function useOrderTabs(kind: OrderKind) {
  const order = orderKinds[kind]
  const badge = 'counts' in order ? order.counts.badge : undefined
  return useStatusTabs(
    tabs.map(([title, state]) => [title, [order.list, { state }]]),
    badge,
    badge && { [underWay]: 'p', [confirmed]: 'c' },
  )
}
