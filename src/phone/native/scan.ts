import { showDialog } from '../dialogs/show-dialog'
import { lazyComponent } from '../load-order'
import type { PageInstance } from '../page'

/** The result of a scan. `createScan` describes the possible results. */
export interface ScanResult {
  result: 'success' | 'cancel'
  from?: 'qrcode' | 'pay' | 'manual'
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
 * Creates a page's native module `scan`. `scan()` reads the QR code of an invoice, `pay()` the QR code of a shop. Both
 * open a scanner over the page, in which the user can also choose a picture or type the code's text. They resolve to:
 * - `{ result: "success", from: "qrcode", data: "01,04,…" }` after `scan()`. `data` is the code's text, which may
 *   contain any character. After `pay()`, `from` is "pay".
 * - `{ result: "success", from: "manual" }` if the user wants to enter the invoice's data in a form. Only `scan()`
 *   offers this.
 * - `{ result: "cancel" }` if the user has closed the scanner.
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
