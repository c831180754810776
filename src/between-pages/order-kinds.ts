import { CountDown } from '#domain/codes/approvals'
import type { OperationName } from '#domain/operations'
import type { OrderCounts } from '#domain/records/flight'
import type { PagePath, ParameterName, Stored } from '.'
import { OpinionOn } from './codes'
import type { PersonalChannels } from './personal'

interface Kind {
  title: string
  /** the names of the pictures for this kind of order: "order_fly" stands for order_fly.png */
  icons: {
    /** the picture of the tab on the page `order-main` */
    tab: string
    /** the picture of the link on the personal centre, `personal/main` */
    entry: string
    /** the picture of the link on the older personal centre, `personal/main-plk` */
    older?: string
  }
  /** the page that `order-main` embeds in the tab for this kind of order */
  page: PagePath
  /** the page that lists the orders of one status, embedded in tabs such as 待处理 */
  list: PagePath
  /** how the badges on the tabs 待处理 and 已确认 get their counts; missing if this kind has no badges */
  counts?: {
    /** the operation that returns how many orders are in progress, and how many are confirmed */
    operation: OperationName
    /** the channel on which the badges receive changed counts */
    badge: keyof PersonalChannels
    /** the names of the parameters in which `order-main` receives the counts: "fp" and "fc" for flights */
    params: [underWay: ParameterName, confirmed: ParameterName]
  }
  /** settings for the pages that show the approval of an order; missing if the orders of this kind need no approval */
  approval?: {
    /** the time that approvers have to decide on an order, as a code for `business.getCountDown` */
    window: CountDown
    /** the storage key of the approver's opinion on an order */
    opinion: keyof Stored
    /** the code of this kind of order for the page `check-des`, which shows the approver's opinion */
    from: OpinionOn
  }
}

export const noOrders: OrderCounts = { count: 0, processingCount: 0, completeCount: 0 }

/** The kinds of orders, in the same sequence as their tabs on the page `order-main`. */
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

/** The kinds of orders that have `counts`: all but meals. */
export const countedOrders = (Object.keys(orderKinds) as OrderKind[]).filter(
  (kind): kind is Counted => 'counts' in orderKinds[kind],
)

/** Returns the index of the tab for a kind of order on the page `order-main`: 0 for flights. */
export const orderIndex = (kind: OrderKind) => Object.keys(orderKinds).indexOf(kind) as 0 | 1 | 2 | 3

/** Returns the page parameter `selected` that opens `order-main` at the tab for `kind`: "tab0" for flights. */
export const orderTab = (kind: OrderKind) => `tab${orderIndex(kind)}` as const
