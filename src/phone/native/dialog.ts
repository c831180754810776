import MessageBox from '../dialogs/message-box.vue'
import { showDialog } from '../dialogs/show-dialog'
import { lazyComponent } from '../load-order'
import type { PageInstance } from '../page'

export interface OpinionRequest {
  title?: string
  /** what is decided, and for whom */
  message?: string
  /** the text that the field contains at first */
  msg?: string
  /** the maximum number of characters */
  limit?: number
}

export interface DialogModule {
  /** Asks for an opinion and returns it as `msg`. It may be empty. */
  confirm(request?: OpinionRequest): Promise<{ result: 'success' | 'cancel'; msg?: string }>
  /** Shows a message with one button and resolves when that is pressed. Back doesn't close the message. */
  confirmDialog(title: string, message: string, button: string): Promise<void>
}

const opinionBox = lazyComponent(() => import('./opinion-box.vue'))

/** Creates a page's native module `dialog`, which asks for an opinion or shows a message. */
export const createDialog = (page: PageInstance): DialogModule => ({
  confirm: (options) =>
    showDialog(page, { component: opinionBox, attributes: { ...options }, cancelled: { result: 'cancel' } }),
  async confirmDialog(title, message, button) {
    const attributes = { title, message, ok: button }
    await showDialog(page, { component: MessageBox, attributes, cancelled: 'ok', ignoresBack: true })
  },
})
