import { showDialog } from '../dialogs/show-dialog'
import { lazyComponent } from '../load-order'
import type { PageInstance } from '../page'

export interface ScanResult {
  result: 'success' | 'cancel'
  /**
   * "qrcode" for the code of an invoice, "pay" for the code of a shop; "manual" if the user wants to type the invoice's
   * data instead
   */
  from?: 'qrcode' | 'pay' | 'manual'
  /** the text of the code, which may contain any character; undefined if `from` is "manual" */
  data?: string
}

export interface ScanModule {
  /** Lets the user scan the code of an invoice. */
  scan(): Promise<ScanResult>
  /** Lets the user scan the code of a shop, to pay there. */
  pay(): Promise<ScanResult>
}

const scanBox = lazyComponent(() => import('./scan-box.vue'))

/**
 * Creates a page's native module `scan`. `scan()` reads the QR code of an invoice, `pay()` that of a shop. Both open a
 * scanner over the page, in which the user can also choose a picture or type the code's text. Both resolve to this text
 * as `data`. If the user wants to type the invoice's data instead, `scan()` resolves to `from: "manual"` without
 * `data`. The `result` is "cancel" if the user closes the scanner.
 */
export function createScan(page: PageInstance): ScanModule {
  const scan = (from: 'qrcode' | 'pay') =>
    showDialog<ScanResult>(page, {
      component: scanBox,
      attributes: { from },
      cancelled: { result: 'cancel' },
    })
  return { scan: () => scan('qrcode'), pay: () => scan('pay') }
}
