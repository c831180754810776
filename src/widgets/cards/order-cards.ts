// The attributes, defaults and events that the cards of applications and orders have in common. The pages pass all
// texts, pictures and colours.

import type { Booleanish } from '@/phone'
import { tones } from '@/shared/tones'

export interface CardAttributes {
  date?: string
  /** the subject, such as a route or a hotel */
  label?: string
  statusimg?: string
  statustxt?: string
  statuscolor?: string
  status?: string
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

/**
 * Cards of orders also have the order's number (`orderno`) and amount (`number`), and colours for the detail button.
 */
export interface OrderAttributes extends CardAttributes {
  orderno?: string
  number?: number | string
  tone?: 'quiet' | 'active'
  bcolor?: string
  tcolor?: string
}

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

/** the defaults for flights, hotels and restaurants */
export const orderDefaults = {
  ...cardDefaults,
  orderno: '',
  canceltxt: '取消预订',
  tone: 'quiet' as const,
}

/** the defaults for insurance policies and loans */
export const contractDefaults = {
  ...orderDefaults,
  cancelcolor: tones.quiet,
  confirmtxt: '申请退款',
  tone: 'active' as const,
}

/** the tap handlers of a card's buttons */
export type CardTaps = Record<'detail' | 'cancel' | 'again' | 'confirm', () => void>

export interface CardEvents {
  (event: 'onDetail', detail: { no: string; s: string }): void
  (event: 'onCancel', detail: { no: string; index?: number | string }): void
  (event: 'onAgain', detail: { index: number | string }): void
  (event: 'onConfirm', detail: { no?: string }): void
}

type Order = { orderno: string; status: string; index: number | string }

/** Returns the tap handlers of an order's card, which emit the card's events. */
export const orderTaps = (card: Order, emit: CardEvents): CardTaps => ({
  detail: () => emit('onDetail', { no: card.orderno, s: card.status }),
  cancel: () => emit('onCancel', { no: card.orderno }),
  again: () => emit('onAgain', { index: card.index }),
  confirm: () => emit('onConfirm', {}),
})
/** Like `orderTaps`, for insurance policies and loans: `onConfirm` contains the number. */
export const contractTaps = (card: Order, emit: CardEvents): CardTaps => ({
  ...orderTaps(card, emit),
  confirm: () => emit('onConfirm', { no: card.orderno }),
})
