import { showDialog } from '../dialogs/show-dialog'
import { lazyComponent } from '../load-order'
import type { PageInstance } from '../page'

export interface PayModule {
  /**
   * Asks for the payment password and resolves to it as `psd`. The caller then sends the payment. The dialog shows
   * `title` and `amount`, such as "￥12.50". The `result` is "forget" if the user has pressed 忘记密码, and "cancel" if
   * they close the dialog.
   */
  pay(title: string, amount: string): Promise<{ result: 'success' | 'forget' | 'cancel'; psd?: string }>
}

const passwordBox = lazyComponent(() => import('./password-box.vue'))

/**
 * Creates a page's native module `pay`. Its function `pay(title, amount)` shows both texts, asks for the payment
 * password and resolves to it as `psd`. It doesn't pay: the caller then sends the payment. The `result` is "forget" if
 * the user has pressed 忘记密码, and "cancel" if they close the dialog.
 */
export const createPay = (page: PageInstance): PayModule => ({
  pay: (title, amount) =>
    showDialog(page, {
      component: passwordBox,
      attributes: { title, amount },
      cancelled: { result: 'cancel' },
    }),
})
