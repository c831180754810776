// Toasts, messages and pickers as one page calls them, and the layers that the shell lays over the pages.
import { lateComponent } from '../load-order'
import type { PageInstance } from '../page'
import type { Answer, Dialogs } from '../types'
import { ask } from './boxes'
import MessageBox from './message-box.vue'
import { toast } from './toasts'

export { boxes, cancelTop } from './boxes'
export { isBusy, isFixed, isHeld } from './busy'
export { default as BusyLayer } from './busy-layer.vue'
export { default as DialogLayer } from './dialog-layer.vue'

const wheelSheet = lateComponent(() => import('./wheel-sheet.vue'))

export function createDialogs(page: PageInstance): Dialogs {
  const turnWheels = <T>(attributes: Record<string, unknown>) =>
    ask<Answer<T>>(page, { component: wheelSheet, attributes, cancelled: { result: 'cancel' } })

  return {
    toast,
    async alert({ message, ok = '确定' }) {
      await ask(page, { component: MessageBox, attributes: { message, ok }, cancelled: 'ok', stays: true })
    },
    async confirm({ message, ok = '确定', cancel = '取消' }) {
      const attributes = { message, ok, cancel }
      const pressed = await ask(page, { component: MessageBox, attributes, cancelled: '' })
      return pressed && (pressed === 'ok' ? ok : cancel)
    },
    pick: ({ items, index, name }) => turnWheels<number>({ kind: 'items', items, index, name }),
    pickDate: ({ value, min } = {}) => turnWheels<string>({ kind: 'date', value, min }),
    pickTime: ({ value } = {}) => turnWheels<string>({ kind: 'time', value }),
  }
}
