import { showDialog } from '../dialogs/boxes'
import { lazyComponent } from '../load-order'
import type { PageInstance } from '../page'

export interface PayModule {
  /** Asks for the payment password; "forget" when the user can't tell it. */
  pay(title: string, amount: string): Promise<{ result: 'success' | 'forget' | 'cancel'; psd?: string }>
}

const passwordBox = lazyComponent(() => import('./password-box.vue'))

export const createPay = (page: PageInstance): PayModule => ({
  pay: (title, amount) =>
    showDialog(page, {
      component: passwordBox,
      attributes: { title, amount },
      cancelled: { result: 'cancel' },
    }),
})
