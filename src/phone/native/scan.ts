import { showDialog } from '../dialogs/show-dialog'
import { lazyComponent } from '../load-order'
import type { PageInstance } from '../page'

export interface ScanResult {
  result: 'success' | 'cancel'
  /** "manual" means that the user wants to type the data of the invoice */
  from?: 'qrcode' | 'pay' | 'manual'
  /** the text of the code, which may contain any character */
  data?: string
}

export interface ScanModule {
  /** Scans the code of an invoice. */
  scan(): Promise<ScanResult>
  /** Scans the code of a shop, to pay there. */
  pay(): Promise<ScanResult>
}

const scanBox = lazyComponent(() => import('./scan-box.vue'))

/** Creates a page's native module `scan`, which scans QR codes. */
export function createScan(page: PageInstance): ScanModule {
  const scan = (from: 'qrcode' | 'pay') =>
    showDialog<ScanResult>(page, {
      component: scanBox,
      attributes: { from },
      cancelled: { result: 'cancel' },
    })
  return { scan: () => scan('qrcode'), pay: () => scan('pay') }
}
