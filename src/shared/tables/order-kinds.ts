// The kinds of orders, with their pages, counts and approvals.
import type { PagePath, ParameterName, Stored } from '.'
import { CountDown } from '../business/dates'
import { OpinionOn } from '../codes/pages'
import type { OperationName } from '../operations'
import type { OrderCounts } from '../records/flight'
import type { PersonalChannels } from './personal'

interface Kind {
  title: string
  /** names of pictures */
  icons: {
    /** for the tab on the page `order-main` */
    tab: string
    /** for the link on the personal centre, `personal/main` */
    entry: string
    /** for the link on the older personal centre, `personal/main-plk` */
    older?: string
  }
  /** the page in the tab for this kind: a host with several lists, or a single list */
  page: PagePath
  /** the list of the user's orders in one state */
  list: PagePath
  /** missing if the orders of this kind aren't counted */
  counts?: {
    /** returns how many orders are in progress, and how many are confirmed */
    operation: OperationName
    /** the channel on which the badges receive new counts */
    badge: keyof PersonalChannels
    /** the parameters of `order-main` with the first counts */
    params: [underWay: ParameterName, confirmed: ParameterName]
  }
  /** missing if the orders of this kind need no approval */
  approval?: {
    /** the time limit for the approval */
    window: CountDown
    /** the storage key under which the page `check-des` finds the approver's opinion */
    opinion: keyof Stored
    /** the parameter `from` with which `check-des` is opened */
    from: OpinionOn
  }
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

/** Returns the index of the tab for this kind on the page `order-main`, 0 for flights. */
export const orderIndex = (kind: OrderKind) => Object.keys(orderKinds).indexOf(kind) as 0 | 1 | 2 | 3
/** Returns the value of the parameter `selected` that opens `order-main` at this tab: "tab0" for flights. */
export const orderTab = (kind: OrderKind) => `tab${orderIndex(kind)}` as const
