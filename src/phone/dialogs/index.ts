// Toasts, dialogs and the busy indicator: the functions for pages, and the components that `phone.vue` renders.
import { defineAsyncComponent } from 'vue'
import type { PageInstance } from '../page'
import type { Dialogs, NativeResult } from '../types'
import MessageBox from './message-box.vue'
import { showDialog } from './show-dialog'
import { toast } from './toasts'

export { openDialogs } from './show-dialog'
export { busyMark, isPageLocked, isBackBlocked } from './busy'
export { default as BusyLayer } from './busy-layer.vue'
export { default as DialogLayer } from './dialog-layer.vue'

const wheelSheet = defineAsyncComponent(() => import('./wheel-sheet.vue'))

/** Creates the functions with which a page shows toasts and dialogs. */
export function createDialogs(page: PageInstance): Dialogs {
  const showWheels = <T>(attributes: Record<string, unknown>) =>
    showDialog<NativeResult<T>>(page, { component: wheelSheet, attributes, cancelled: { result: 'cancel' } })

  return {
    toast,
    async alert({ message, ok = '确定' }) {
      await showDialog(page, {
        component: MessageBox,
        attributes: { message, ok },
        cancelled: 'ok',
        ignoresBack: true,
      })
    },
    async confirm({ message, ok = '确定', cancel = '取消' }) {
      const attributes = { message, ok, cancel }
      const pressed = await showDialog(page, { component: MessageBox, attributes, cancelled: '' })
      return pressed && (pressed === 'ok' ? ok : cancel)
    },
    pick: ({ items, index, name }) => showWheels<number>({ kind: 'items', items, index, name }),
    pickDate: ({ value, min } = {}) => showWheels<string>({ kind: 'date', value, min }),
    pickTime: ({ value } = {}) => showWheels<string>({ kind: 'time', value }),
  }
}
