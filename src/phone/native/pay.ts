import { defineAsyncComponent } from 'vue'
import { showDialog } from '../dialogs/show-dialog'
import type { PageInstance } from '../page'

export interface PayModule {
  /**
   * Only asks the user for the payment password, and returns it as `psd`: the caller then sends the payment. The dialog
   * shows `title` and `amount`, a text such as "￥12.50". The `result` is "forget" if the user has pressed 忘记密码.
   */
  pay(title: string, amount: string): Promise<{ result: 'success' | 'forget' | 'cancel'; psd?: string }>
}

const passwordBox = defineAsyncComponent(() => import('./password-box.vue'))

export const createPay = (page: PageInstance): PayModule => ({
  pay: (title, amount) =>
    showDialog(page, {
      component: passwordBox,
      attributes: { title, amount },
      cancelled: { result: 'cancel' },
    }),
})
