import { defineAsyncComponent } from 'vue'
import MessageBox from '../dialogs/message-box.vue'
import { showDialog } from '../dialogs/show-dialog'
import type { PageInstance } from '../page'

export interface OpinionRequest {
  /** the dialog's title, by default 审批意见 */
  title?: string
  /** says what the approver decides, and for whom */
  message?: string
  /** the text that the field contains at first */
  msg?: string
  /** the maximum number of characters */
  limit?: number
}

export interface DialogModule {
  /** Lets an approver type an opinion (审批意见). The result has the opinion as `msg`, which may be "". */
  confirm(request?: OpinionRequest): Promise<{ result: 'success' | 'cancel'; msg?: string }>
  /**
   * Shows a message with one button. Resolves when the user has pressed the button, or when the page is closed. Back
   * doesn't close the message.
   */
  confirmDialog(title: string, message: string, button: string): Promise<void>
}

const opinionBox = defineAsyncComponent(() => import('./opinion-box.vue'))

export const createDialog = (page: PageInstance): DialogModule => ({
  confirm: (options) =>
    showDialog(page, { component: opinionBox, attributes: { ...options }, cancelled: { result: 'cancel' } }),
  async confirmDialog(title, message, button) {
    const attributes = { title, message, ok: button }
    await showDialog(page, { component: MessageBox, attributes, cancelled: 'ok', ignoresBack: true })
  },
})
