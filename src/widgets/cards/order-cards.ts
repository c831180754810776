// The attributes, defaults and events that the cards of applications and orders have in common.

import type { Booleanish } from '@/phone'
import { tones } from '@/shared/tones'

export interface CardAttributes {
  date?: string
  /** the subject, such as a route or a hotel; for an application, the label of its amount */
  label?: string
  statusimg?: string
  statustxt?: string
  statuscolor?: string
  /** the code of the state, which is sent with the event `onDetail` */
  status?: string
  /** the index of the card in its list */
  index?: number | string
  detailtxt?: string
  showcancel?: Booleanish
  canceltxt?: string
  cancelcolor?: string
  /** whether to show the button 重新填报 */
  showagain?: Booleanish
  againltxt?: string
  againcolor?: string
  /** whether to show the button `confirmtxt`, such as 申请退款 */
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

/** The default props of application cards. */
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

/** The defaults for flight, hotel and restaurant orders. */
export const orderDefaults = {
  ...cardDefaults,
  orderno: '',
  canceltxt: '取消预订',
  tone: 'quiet' as const,
}

/** The defaults for insurance policies and loans. */
export const contractDefaults = {
  ...orderDefaults,
  cancelcolor: tones.quiet,
  confirmtxt: '申请退款',
  tone: 'active' as const,
}

/** The handlers of a card's buttons: the prop `taps` of the widget `order-card`. */
export type CardTapHandlers = Record<'detail' | 'cancel' | 'again' | 'confirm', () => void>

/** The events of a card's buttons. `no` is the number of the application or order, and `index` the prop `index`. */
export interface CardEvents {
  /** `s`: the prop `status` */
  (event: 'onDetail', detail: { no: string; s: string }): void
  /** `index` is sent only for applications. */
  (event: 'onCancel', detail: { no: string; index?: number | string }): void
  (event: 'onAgain', detail: { index: number | string }): void
  /** `no` is sent only for insurance policies and loans. */
  (event: 'onConfirm', detail: { no?: string }): void
}

type Order = { orderno: string; status: string; index: number | string }

/** Returns the `taps` of a card, which emit `CardEvents`, for a flight, hotel or restaurant order. */
export const orderTapHandlers = (card: Order, emit: CardEvents): CardTapHandlers => ({
  detail: () => emit('onDetail', { no: card.orderno, s: card.status }),
  cancel: () => emit('onCancel', { no: card.orderno }),
  again: () => emit('onAgain', { index: card.index }),
  confirm: () => emit('onConfirm', {}),
})

/** Like `orderTapHandlers`, but for an insurance policy or a loan. */
export const contractTapHandlers = (card: Order, emit: CardEvents): CardTapHandlers => ({
  ...orderTapHandlers(card, emit),
  confirm: () => emit('onConfirm', { no: card.orderno }),
})
