import { ask } from '../dialogs/boxes'
import { lateComponent } from '../load-order'
import type { PageInstance } from '../page'

export interface PayModule {
  /** Asks for the payment password; "forget" when the user can't tell it. */
  pay(title: string, amount: string): Promise<{ result: 'success' | 'forget' | 'cancel'; psd?: string }>
}

const passwordBox = lateComponent(() => import('./password-box.vue'))

export const createPay = (page: PageInstance): PayModule => ({
  pay: (title, amount) =>
    ask(page, { component: passwordBox, attributes: { title, amount }, cancelled: { result: 'cancel' } }),
})
