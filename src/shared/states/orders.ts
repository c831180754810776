// What the states of flight orders, hotel orders and policies have in common.
import { readCode } from '../codes/code'
import { OrderTab } from '../codes/orders'
import type { Status } from './status'

/** What the states of every kind tell. */
export interface OrderState extends Status {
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
export const isActiveOrder = <State extends string>(states: States<State>, state: State): boolean =>
  states[state].tab !== OrderTab.ended

export interface StatusIcons {
  /** on its card in a list */
  card: string
  /** on the coloured ground at the head of its own page */
  page: string
}
const sign = (card: string, page: string): StatusIcons => ({
  card: `assets:${card}`,
  page: `assets:${page}`,
})

export const statusIcons = {
  waiting: sign('status_sp.png', 'status_sp_b.png'),
  underWay: sign('status_cpz.png', 'status_cpz_b.png'),
  confirmed: sign('status_check.png', 'status_check_b.png'),
  failed: sign('status_bh.png', 'd_icon_sb.png'),
  changed: sign('status_change.png', 'status_change_b.png'),
  ended: sign('status_end.png', 'status_end_b.png'),
  arrived: sign('s_icon_rz.png', 'd_icon_rz.png'),
  left: sign('s_icon_ld.png', 'd_icon_ld.png'),
  notArrived: sign('status_check.png', 'd_icon_sb.png'),
}
