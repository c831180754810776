import { useStatusTabs } from '@/composables/use-status-tabs'

type OrderList = `components/personal/order/${'fly' | 'hotel' | 'insurance' | 'meal'}-order`

/** The states by which the user's orders of every kind are listed; with a badge, two of them count what they hold. */
export const useOrderTabs = (list: OrderList, badge?: 'flystate' | 'hotelstate' | 'insstate') =>
  useStatusTabs(
    ['全部', '待处理', '已确认', '已结束'].map((title, state) => [title, [list, { state }]]),
    badge,
    badge && { '1': 'p', '2': 'c' },
  )
