// The kinds of orders, with their pages, counts and approvals.
import type { PagePath, ParameterName, Stored } from '.'
import { CountDown } from '../business/dates'
import { OpinionOn } from '../codes/pages'
import type { OperationName } from '../operations'
import type { OrderCounts } from '../records/flight'
import type { PersonalChannels } from './personal'

interface Kind {
  title: string
  /** pictures of its tab, and of the links to it on the personal centre (`entry`) and on the older one */
  icons: { tab: string; entry: string; older?: string }
  /** the page in its tab: a host of several lists, or a single list */
  page: PagePath
  /** the list of the user's orders in one state */
  list: PagePath
  /** the operation that counts the orders, the channel for new counts, and the page parameters with the initial ones */
  counts?: {
    operation: OperationName
    badge: keyof PersonalChannels
    params: [underWay: ParameterName, confirmed: ParameterName]
  }
  /** the time limit for the approval, and the storage key and page parameter to read the approver's full opinion */
  approval?: { window: CountDown; opinion: keyof Stored; from: OpinionOn }
}

/** The counts of a user without orders. */
export const noOrders: OrderCounts = { count: 0, processingCount: 0, completeCount: 0 }

/** The kinds of orders, in the order of their tabs. */
export const orderKinds = {
  flight: {
    title: '机票',
    icons: { tab: 'order_fly', entry: 'mine_plane', older: 'icon_fly' },
    page: 'components/personal/order/fly-main-order',
    list: 'components/personal/order/fly-order',
    counts: { operation: 'flyQueryCount', badge: 'flystate', params: ['fp', 'fc'] },
    approval: { window: CountDown.flight, opinion: 'flyDes', from: OpinionOn.flight },
  },
  hotel: {
    title: '酒店',
    icons: { tab: 'order_hotel', entry: 'consume_hotel', older: 'icon_fee' },
    page: 'components/personal/order/hotel-main-order',
    list: 'components/personal/order/hotel-order',
    counts: { operation: 'hotelQueryCount', badge: 'hotelstate', params: ['hp', 'hc'] },
    approval: { window: CountDown.hotel, opinion: 'hotelDes', from: OpinionOn.stay },
  },
  meal: {
    title: '餐饮',
    icons: { tab: 'order_meal', entry: 'mine_meal', older: 'icon_meal' },
    page: 'components/personal/order/meal-order',
    list: 'components/personal/order/meal-order',
  },
  insurance: {
    title: '保险',
    icons: { tab: 'order_ins', entry: 'mine_insurance' },
    page: 'components/personal/order/ins-main-order',
    list: 'components/personal/order/insurance-order',
    counts: { operation: 'flyInsCount', badge: 'insstate', params: ['ip', 'ic'] },
  },
} as const satisfies Record<string, Kind>

export type OrderKind = keyof typeof orderKinds
type Counted = {
  [Kind in OrderKind]: (typeof orderKinds)[Kind] extends { counts: object } ? Kind : never
}[OrderKind]

/** The kinds of orders that have counts: all but meals. */
export const countedOrders = (Object.keys(orderKinds) as OrderKind[]).filter(
  (kind): kind is Counted => 'counts' in orderKinds[kind],
)

/** Returns the index of the kind's tab on the page of the user's orders. */
export const orderIndex = (kind: OrderKind) => Object.keys(orderKinds).indexOf(kind) as 0 | 1 | 2 | 3
/** Returns the tab of the kind as a value of that page's parameter `selected`: "tab0". */
export const orderTab = (kind: OrderKind) => `tab${orderIndex(kind)}` as const
