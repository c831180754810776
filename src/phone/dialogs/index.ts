// Toasts, messages and pickers as one page calls them, and the layers that the shell lays over the pages.
import { lazyComponent } from '../load-order'
import type { PageInstance } from '../page'
import type { Dialogs, NativeResult } from '../types'
import { showDialog } from './boxes'
import MessageBox from './message-box.vue'
import { toast } from './toasts'

export { openDialogs, cancelTop } from './boxes'
export { isBusy, isPageLocked, isBackBlocked } from './busy'
export { default as BusyLayer } from './busy-layer.vue'
export { default as DialogLayer } from './dialog-layer.vue'

const wheelSheet = lazyComponent(() => import('./wheel-sheet.vue'))

export function createDialogs(page: PageInstance): Dialogs {
  const turnWheels = <T>(attributes: Record<string, unknown>) =>
    showDialog<NativeResult<T>>(page, { component: wheelSheet, attributes, cancelled: { result: 'cancel' } })

  return {
    toast,
    async alert({ message, ok = '确定' }) {
      await showDialog(page, {
        component: MessageBox,
        attributes: { message, ok },
        cancelled: 'ok',
        stays: true,
      })
    },
    async confirm({ message, ok = '确定', cancel = '取消' }) {
      const attributes = { message, ok, cancel }
      const pressed = await showDialog(page, { component: MessageBox, attributes, cancelled: '' })
      return pressed && (pressed === 'ok' ? ok : cancel)
    },
    pick: ({ items, index, name }) => turnWheels<number>({ kind: 'items', items, index, name }),
    pickDate: ({ value, min } = {}) => turnWheels<string>({ kind: 'date', value, min }),
    pickTime: ({ value } = {}) => turnWheels<string>({ kind: 'time', value }),
  }
}
