// The kinds of orders.
import type { PagePath, ParameterName, Stored } from '.'
import { CountDown } from '../business/dates'
import { OpinionOn } from '../codes/pages'
import type { OperationName } from '../operations'
import type { OrderCounts } from '../records/flight'
import type { PersonalChannels } from './personal'

interface Kind {
  title: string
  /** its pictures: of its tab, and of the ways there from the personal centre and from the older one */
  icons: { tab: string; entry: string; older?: string }
  /** what its tab shows: a host of lists, or the only list */
  page: PagePath
  /** the user's orders in one state */
  list: PagePath
  /** who counts them, the channel on which lists tell their counts, and the parameters with the first ones */
  counts?: {
    operation: OperationName
    badge: keyof PersonalChannels
    params: [underWay: ParameterName, confirmed: ParameterName]
  }
  /** the time in which it has to be approved, and where the approver's whole opinion is read */
  approval?: { window: CountDown; opinion: keyof Stored; from: OpinionOn }
}

/** What is counted where there are none. */
export const noOrders: OrderCounts = { count: 0, processingCount: 0, completeCount: 0 }

/** In the order of their tabs. */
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

/** Nobody counts meals. */
export const countedOrders = (Object.keys(orderKinds) as OrderKind[]).filter(
  (kind): kind is Counted => 'counts' in orderKinds[kind],
)

/** The place of its tab among the user's orders, and the same as that page is told. */
export const orderIndex = (kind: OrderKind) => Object.keys(orderKinds).indexOf(kind) as 0 | 1 | 2 | 3
export const orderTab = (kind: OrderKind) => `tab${orderIndex(kind)}` as const
