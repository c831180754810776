import { showDialog } from '../dialogs/boxes'
import MessageBox from '../dialogs/message-box.vue'
import { lazyComponent } from '../load-order'
import type { PageInstance } from '../page'

export interface OpinionRequest {
  title?: string
  /** what is decided, and for whom */
  message?: string
  /** what has been typed already */
  msg?: string
  /** the most characters it may have */
  limit?: number
}

export interface DialogModule {
  /** Asks for an opinion, which may stay empty. */
  confirm(request?: OpinionRequest): Promise<{ result: 'success' | 'cancel'; msg?: string }>
  /** A message with one button and no other way out; answers when it is pressed. */
  confirmDialog(title: string, message: string, button: string): Promise<void>
}

const opinionBox = lazyComponent(() => import('./opinion-box.vue'))

export const createDialog = (page: PageInstance): DialogModule => ({
  confirm: (request) =>
    showDialog(page, { component: opinionBox, attributes: { ...request }, cancelled: { result: 'cancel' } }),
  async confirmDialog(title, message, button) {
    const attributes = { title, message, ok: button }
    await showDialog(page, { component: MessageBox, attributes, cancelled: 'ok', stays: true })
  },
})
