import { defineAsyncComponent } from 'vue'
import { showDialog } from '../dialogs/show-dialog'
import type { PageInstance } from '../page'

export interface ScanResult {
  result: 'success' | 'cancel'
  /**
   * "qrcode" after `scan`, "pay" after `pay`, or "manual" if the user wants to enter the invoice's data in a form:
   * there is no `data` then
   */
  from?: 'qrcode' | 'pay' | 'manual'
  /** the code's text, such as "01,04,…". It may contain any character. */
  data?: string
}

export interface ScanModule {
  /**
   * Lets the user scan the QR code of an invoice. They can also choose a picture, type the code's text, or ask for a
   * form to enter the invoice's data.
   */
  scan(): Promise<ScanResult>
  /** Lets the user scan the QR code of a shop, to pay there. They can also choose a picture or type the code's text. */
  pay(): Promise<ScanResult>
}

const scanBox = defineAsyncComponent(() => import('./scan-box.vue'))

export function createScan(page: PageInstance): ScanModule {
  const scan = (from: 'qrcode' | 'pay') =>
    showDialog<ScanResult>(page, {
      component: scanBox,
      attributes: { from },
      cancelled: { result: 'cancel' },
    })
  return { scan: () => scan('qrcode'), pay: () => scan('pay') }
}
