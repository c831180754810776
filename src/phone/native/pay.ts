import { showDialog } from '../dialogs/show-dialog'
import { lazyComponent } from '../load-order'
import type { PageInstance } from '../page'

export interface PayModule {
  /** Asks for the payment password and returns it as `psd`. Returns "forget" if the user has pressed 忘记密码. */
  pay(title: string, amount: string): Promise<{ result: 'success' | 'forget' | 'cancel'; psd?: string }>
}

const passwordBox = lazyComponent(() => import('./password-box.vue'))

/**
 * Creates a page's native module `pay`. Its function `pay` only asks for the payment password and returns it: the
 * caller sends the payment.
 */
export const createPay = (page: PageInstance): PayModule => ({
  pay: (title, amount) =>
    showDialog(page, {
      component: passwordBox,
      attributes: { title, amount },
      cancelled: { result: 'cancel' },
    }),
})
