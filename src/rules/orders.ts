// The kinds of orders, and what the states of all of them have in common.
import { readCode } from '../shared/codes/code'
import { OrderTab } from '../shared/codes/orders'
import type { PagePath, ParameterName } from '../shared/tables'

interface Kind {
  title: string
  /** its pictures: of its tab, and of the ways there from the personal centre and from the older one */
  icons: { tab: string; entry: string; older?: string }
  /** what its tab shows: a host of lists, or the only list */
  page: PagePath
  /** the user's orders in one state */
  list: PagePath
  /** who counts them, the channel on which lists tell their counts, and the parameters with the first ones */
  counts?: { operation: string; badge: string; given: [underWay: ParameterName, confirmed: ParameterName] }
  /** the time in which it has to be approved, and where the approver's whole opinion is read */
  approval?: { window: 1 | 2; opinion: string; from: string }
}

/** In the order of their tabs. */
export const orderKinds = {
  flight: {
    title: '机票',
    icons: { tab: 'order_fly', entry: 'mine_plane', older: 'icon_fly' },
    page: 'components/personal/order/fly-main-order',
    list: 'components/personal/order/fly-order',
    counts: { operation: 'flyQueryCount', badge: 'flystate', given: ['fp', 'fc'] },
    approval: { window: 1, opinion: 'flyDes', from: '1' },
  },
  hotel: {
    title: '酒店',
    icons: { tab: 'order_hotel', entry: 'consume_hotel', older: 'icon_fee' },
    page: 'components/personal/order/hotel-main-order',
    list: 'components/personal/order/hotel-order',
    counts: { operation: 'hotelQueryCount', badge: 'hotelstate', given: ['hp', 'hc'] },
    approval: { window: 2, opinion: 'hotelDes', from: '0' },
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
    counts: { operation: 'flyInsCount', badge: 'insstate', given: ['ip', 'ic'] },
  },
} as const satisfies Record<string, Kind>

export type OrderKind = keyof typeof orderKinds

/** The place of its tab among the user's orders, and the same as that page is told. */
export const orderPlace = (kind: OrderKind) => Object.keys(orderKinds).indexOf(kind) as 0 | 1 | 2 | 3
export const orderTab = (kind: OrderKind) => `tab${orderPlace(kind)}` as const

/** What the states of every kind tell. */
export interface OrderState {
  /** the tab of its user's list */
  tab: Exclude<OrderTab, '0'>
}
type States<State extends string> = Record<State, OrderState>

/** Whether a tab lists an order; one that isn't known lists all. */
export function isListed<State extends string>(states: States<State>, state: State, tab: string): boolean {
  const asked = readCode(OrderTab, tab) ?? OrderTab.all
  return asked === OrderTab.all || asked === states[state].tab
}

/** It is under way or confirmed: its user still reckons with it. */
export const isStanding = <State extends string>(states: States<State>, state: State): boolean =>
  states[state].tab !== OrderTab.ended

interface Signs {
  /** on its card in a list */
  card: string
  /** on the coloured ground at the head of its own page */
  page: string
}
const sign = (card: string, page: string): Signs => ({
  card: `assets:${card}.png`,
  page: `assets:${page}.png`,
})

export const signs = {
  waiting: sign('status_sp', 'status_sp_b'),
  underWay: sign('status_cpz', 'status_cpz_b'),
  confirmed: sign('status_check', 'status_check_b'),
  failed: sign('status_bh', 'd_icon_sb'),
  changed: sign('status_change', 'status_change_b'),
  ended: sign('status_end', 'status_end_b'),
  arrived: sign('s_icon_rz', 'd_icon_rz'),
  left: sign('s_icon_ld', 'd_icon_ld'),
  notArrived: sign('status_check', 'd_icon_sb'),
} satisfies Record<string, Signs>
