import { showDialog } from '../dialogs/show-dialog'
import { lazyComponent } from '../load-order'
import type { PageInstance } from '../page'

export interface PayModule {
  /** Asks for the payment password and returns it as `psd`. "forget" means that the user has forgotten it. */
  pay(title: string, amount: string): Promise<{ result: 'success' | 'forget' | 'cancel'; psd?: string }>
}

const passwordBox = lazyComponent(() => import('./password-box.vue'))

/** Creates a page's native module `pay`, which asks for the payment password. */
export const createPay = (page: PageInstance): PayModule => ({
  pay: (title, amount) =>
    showDialog(page, {
      component: passwordBox,
      attributes: { title, amount },
      cancelled: { result: 'cancel' },
    }),
})
