// The tabs and pictures for the states of flight orders, hotel orders and insurance policies.
import { readCode } from '../codes/code'
import { OrderTab } from '../codes/orders'
import type { Status } from './status'

export interface OrderState extends Status {
  /** the tab of the user's order list that shows orders in this state */
  tab: Exclude<OrderTab, '0'>
}
type States<State extends string> = Record<State, OrderState>

/**
 * Returns whether a tab of the user's order list shows orders in this `state`.
 * - `states` is the table for the kind of order, such as `flightStates`. It must contain `state`.
 * - `tab` is a code of `OrderTab`. An unknown code stands for the tab 全部, which shows all orders.
 */
export function isInTab<State extends string>(states: States<State>, state: State, tab: string): boolean {
  const chosen = readCode(OrderTab, tab) ?? OrderTab.all
  return chosen === OrderTab.all || chosen === states[state].tab
}

/**
 * Returns whether an order is in progress or confirmed; false for an ended, cancelled, rejected or failed order.
 * `states` is the table for the kind of order, such as `flightStates`. It must contain `state`.
 */
export const isActiveOrder = <State extends string>(states: States<State>, state: State): boolean =>
  states[state].tab !== OrderTab.ended

export interface StatusIcons {
  /** the picture on the order's card in a list */
  card: string
  /** the picture on the coloured header of the order's page */
  page: string
}
const icons = (card: string, page: string): StatusIcons => ({
  card: `assets:${card}`,
  page: `assets:${page}`,
})

export const statusIcons = {
  waiting: icons('status_sp.png', 'status_sp_b.png'),
  underWay: icons('status_cpz.png', 'status_cpz_b.png'),
  confirmed: icons('status_check.png', 'status_check_b.png'),
  failed: icons('status_bh.png', 'd_icon_sb.png'),
  changed: icons('status_change.png', 'status_change_b.png'),
  ended: icons('status_end.png', 'status_end_b.png'),
  arrived: icons('s_icon_rz.png', 'd_icon_rz.png'),
  left: icons('s_icon_ld.png', 'd_icon_ld.png'),
  notArrived: icons('status_check.png', 'd_icon_sb.png'),
}
