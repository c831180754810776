// The attributes, defaults and events that the cards of applications and orders have in common.

import type { Booleanish } from '@/phone'
import { tones } from '@/shared/tones'

export interface CardAttributes {
  date?: string
  /** the subject, such as a route or a hotel */
  label?: string
  statusimg?: string
  statustxt?: string
  statuscolor?: string
  /** the code of the state that `statustxt` shows */
  status?: string
  /** the index of the card in its list */
  index?: number | string
  detailtxt?: string
  showcancel?: Booleanish
  canceltxt?: string
  cancelcolor?: string
  showagain?: Booleanish
  againltxt?: string
  againcolor?: string
  showconfirm?: Booleanish
  confirmtxt?: string
  confirmcolor?: string
}

/** The attributes of cards for orders, insurance policies and loans. */
export interface OrderAttributes extends CardAttributes {
  /** the number of the order, policy or loan */
  orderno?: string
  /** the amount at the lower left, such as ￥407.5. The widget `list-ins-item` expects 407.5. */
  number?: number | string
  /** the colours of the button 查看详情: grey if `quiet`, blue if `active` */
  tone?: 'quiet' | 'active'
  /** the border colour of the button 查看详情; by default `tone` decides it */
  bcolor?: string
  /** the text colour of the button 查看详情; by default `tone` decides it */
  tcolor?: string
}

/** Default attributes of the cards of applications. */
export const cardDefaults = {
  statuscolor: tones.active,
  status: '',
  index: '',
  detailtxt: '查看详情',
  canceltxt: '取消申请',
  cancelcolor: tones.active,
  againltxt: '重新填报',
  againcolor: tones.active,
  confirmtxt: '确认还款',
  confirmcolor: tones.active,
}

/** Default attributes of the cards of flight, hotel and restaurant orders. */
export const orderDefaults = {
  ...cardDefaults,
  orderno: '',
  canceltxt: '取消预订',
  tone: 'quiet' as const,
}

/** Default attributes of the cards of insurance policies and loans. */
export const contractDefaults = {
  ...orderDefaults,
  cancelcolor: tones.quiet,
  confirmtxt: '申请退款',
  tone: 'active' as const,
}

/**
 * The handlers of a card's buttons, such as 查看详情 (`detail`), 取消申请 (`cancel`), 重新填报 (`again`) and 确认还款
 * (`confirm`).
 */
export type CardTapHandlers = Record<'detail' | 'cancel' | 'again' | 'confirm', () => void>

/**
 * The events of a card's buttons. `no` is the number of the application or order, `s` the code of its state, and
 * `index` the index of the card in its list.
 */
export interface CardEvents {
  (event: 'onDetail', detail: { no: string; s: string }): void
  /** `index`: the index of an application's card in its list; missing for other cards */
  (event: 'onCancel', detail: { no: string; index?: number | string }): void
  (event: 'onAgain', detail: { index: number | string }): void
  /** the button `confirmtxt`, such as 申请退款. `no`: the number of an insurance policy or loan; missing for other cards */
  (event: 'onConfirm', detail: { no?: string }): void
}

type Order = { orderno: string; status: string; index: number | string }

/**
 * Returns the attribute `taps` of the widget `order-card`, for a flight, hotel or restaurant order:
 * - `detail` emits `onDetail` with the order's number and state.
 * - `cancel` emits `onCancel` with the order's number.
 * - `again` emits `onAgain` with the card's index.
 * - `confirm` emits `onConfirm` with an empty object.
 */
export const orderTapHandlers = (card: Order, emit: CardEvents): CardTapHandlers => ({
  detail: () => emit('onDetail', { no: card.orderno, s: card.status }),
  cancel: () => emit('onCancel', { no: card.orderno }),
  again: () => emit('onAgain', { index: card.index }),
  confirm: () => emit('onConfirm', {}),
})

/**
 * Returns the attribute `taps` of the widget `order-card`, for an insurance policy or a loan:
 * - `detail` emits `onDetail` with the number and state of the policy or loan.
 * - `cancel` emits `onCancel` with the number.
 * - `again` emits `onAgain` with the card's index.
 * - `confirm` emits `onConfirm` with the number.
 */
export const contractTapHandlers = (card: Order, emit: CardEvents): CardTapHandlers => ({
  ...orderTapHandlers(card, emit),
  confirm: () => emit('onConfirm', { no: card.orderno }),
})
