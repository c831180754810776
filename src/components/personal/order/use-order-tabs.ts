import { useStatusTabs } from '@/composables/lists/use-status-tabs'
import { OrderTab } from '@/shared/codes/orders'
import { orderKinds, type OrderKind } from '@/shared/tables/order-kinds'

const { all, underWay, confirmed, ended } = OrderTab
const tabs = [
  ['全部', all],
  ['待处理', underWay],
  ['已确认', confirmed],
  ['已结束', ended],
] as const

/**
 * Returns the tabs 全部, 待处理, 已确认 and 已结束 for one kind of order, as the attribute `tabItems` of the widget
 * `w-tabbar`. Each tab embeds the list of the orders in this state.
 *
 * 待处理 and 已确认 have a badge with the number of their orders. At first, the badges show the page parameters `p`
 * (待处理) and `c` (已确认). The numbers are loaded each time the page appears. If that fails, the badges stay as they
 * are. The tabs of restaurant payments have no badges.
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
