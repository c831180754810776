import MessageBox from '../dialogs/message-box.vue'
import { showDialog } from '../dialogs/show-dialog'
import { lazyComponent } from '../load-order'
import type { PageInstance } from '../page'

export interface OpinionRequest {
  title?: string
  message?: string
  msg?: string
  limit?: number
}

export interface DialogModule {
  confirm(request?: OpinionRequest): Promise<{ result: 'success' | 'cancel'; msg?: string }>
  confirmDialog(title: string, message: string, button: string): Promise<void>
}

const opinionBox = lazyComponent(() => import('./opinion-box.vue'))

/**
 * Creates a page's native module `dialog`:
 * - `confirm({ title, message, msg, limit })` lets an approver type an opinion (审批意见). Resolves to the opinion as
 *   `msg`, which may be "". If the approver cancels, the `result` is "cancel" instead of "success".
 * - `confirmDialog(title, message, button)` shows a message with one button. Resolves when the user has pressed the
 *   button: Back doesn't close the message.
 *
 * The options of `confirm` can be left out. `message` says what the approver decides, and for whom. `msg` is the text
 * that the field contains at first. `limit` is the maximum number of characters.
 */
export const createDialog = (page: PageInstance): DialogModule => ({
  confirm: (options) =>
    showDialog(page, { component: opinionBox, attributes: { ...options }, cancelled: { result: 'cancel' } }),
  async confirmDialog(title, message, button) {
    const attributes = { title, message, ok: button }
    await showDialog(page, { component: MessageBox, attributes, cancelled: 'ok', ignoresBack: true })
  },
})
