import { ask } from '../dialogs/boxes'
import { lateComponent } from '../late'
import MessageBox from '../dialogs/message-box.vue'
import type { PageInstance } from '../page'

export interface DialogModule {
  /** Asks for an opinion, which may stay empty. */
  confirm(): Promise<{ result: string; msg?: string }>
  /** A message with one button and no other way out; answers when it is pressed. */
  confirmDialog(title: string, message: string, button: string): Promise<void>
}

const opinionBox = lateComponent(() => import('./opinion-box.vue'))

export const createDialog = (page: PageInstance): DialogModule => ({
  confirm: () => ask(page, { component: opinionBox, cancelled: { result: 'cancel' } }),
  async confirmDialog(title, message, button) {
    const attributes = { title, message, ok: button }
    await ask(page, { component: MessageBox, attributes, cancelled: 'ok', stays: true })
  },
})
