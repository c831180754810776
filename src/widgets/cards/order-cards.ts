// What the cards of applications and orders have in common. Pages work out every text, picture and colour.

import type { Booleanish } from '@/phone'
import { tones } from '@/shared/tones'

export interface CardAttributes {
  date?: string
  /** what the card is about */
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

/** The cards of orders know the order's number beside its amount, and let pages colour the detail button. */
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

/** Flights, hotels and restaurants. */
export const orderDefaults = {
  ...cardDefaults,
  orderno: '',
  canceltxt: '取消预订',
  tone: 'quiet' as const,
}

/** Policies and loans. */
export const contractDefaults = {
  ...orderDefaults,
  cancelcolor: tones.quiet,
  confirmtxt: '申请退款',
  tone: 'active' as const,
}

/** What a tap on each of a card's buttons does. */
export type CardTaps = Record<'detail' | 'cancel' | 'again' | 'confirm', () => void>

export interface CardEvents {
  (event: 'onDetail', detail: { no: string; s: string }): void
  (event: 'onCancel', detail: { no: string; index?: number | string }): void
  (event: 'onAgain', detail: { index: number | string }): void
  (event: 'onConfirm', detail: { no?: string }): void
}

type Order = { orderno: string; status: string; index: number | string }

export const orderTaps = (card: Order, emit: CardEvents): CardTaps => ({
  detail: () => emit('onDetail', { no: card.orderno, s: card.status }),
  cancel: () => emit('onCancel', { no: card.orderno }),
  again: () => emit('onAgain', { index: card.index }),
  confirm: () => emit('onConfirm', {}),
})
export const contractTaps = (card: Order, emit: CardEvents): CardTaps => ({
  ...orderTaps(card, emit),
  confirm: () => emit('onConfirm', { no: card.orderno }),
})
