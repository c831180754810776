import { showDialog } from '../dialogs/show-dialog'
import { lazyComponent } from '../load-order'
import type { PageInstance } from '../page'

export interface PayModule {
  /** Asks for the payment password and returns it as `psd`. Returns "forget" if the user has pressed 忘记密码. */
  pay(title: string, amount: string): Promise<{ result: 'success' | 'forget' | 'cancel'; psd?: string }>
}

const passwordBox = lazyComponent(() => import('./password-box.vue'))

/**
 * Creates a page's native module `pay`. Its function `pay` asks for the payment password and returns it as `psd`. It
 * pays nothing: the caller sends the payment. The `result` is "forget" if the user has forgotten the password, and
 * "cancel" if they close the dialog.
 */
export const createPay = (page: PageInstance): PayModule => ({
  pay: (title, amount) =>
    showDialog(page, {
      component: passwordBox,
      attributes: { title, amount },
      cancelled: { result: 'cancel' },
    }),
})
