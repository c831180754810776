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
export const isStanding = <State extends string>(states: States<State>, state: State): boolean =>
  states[state].tab !== OrderTab.ended

export interface Signs {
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
}
