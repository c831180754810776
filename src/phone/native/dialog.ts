import MessageBox from '../dialogs/message-box.vue'
import { showDialog } from '../dialogs/show-dialog'
import { lazyComponent } from '../load-order'
import type { PageInstance } from '../page'

export interface OpinionRequest {
  title?: string
  /** the text above the field: what the approver decides, and for whom */
  message?: string
  /** the text that the field contains at first */
  msg?: string
  /** the maximum number of characters */
  limit?: number
}

export interface DialogModule {
  /** Opens a dialog in which an approver types an opinion (审批意见). Resolves to the opinion as `msg`, which may be "". */
  confirm(request?: OpinionRequest): Promise<{ result: 'success' | 'cancel'; msg?: string }>
  /** Shows a message with one button. Resolves when the user has pressed the button: Back doesn't close the message. */
  confirmDialog(title: string, message: string, button: string): Promise<void>
}

const opinionBox = lazyComponent(() => import('./opinion-box.vue'))

/**
 * Creates a page's native module `dialog`:
 * - `confirm({ title, message, msg, limit })` lets an approver type an opinion of at most `limit` characters, and
 *   resolves to it as `msg`, which may be "". The `msg` that is passed is the text to start with. The `result` is
 *   "cancel" if the approver cancels.
 * - `confirmDialog(title, message, button)` shows a message with one button, and resolves when the user has pressed it.
 */
export const createDialog = (page: PageInstance): DialogModule => ({
  confirm: (options) =>
    showDialog(page, { component: opinionBox, attributes: { ...options }, cancelled: { result: 'cancel' } }),
  async confirmDialog(title, message, button) {
    const attributes = { title, message, ok: button }
    await showDialog(page, { component: MessageBox, attributes, cancelled: 'ok', ignoresBack: true })
  },
})
