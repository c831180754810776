import { showDialog } from '../dialogs/boxes'
import { lazyComponent } from '../load-order'
import type { PageInstance } from '../page'

export interface ScanAnswer {
  result: 'success' | 'cancel'
  /** "manual": the user would rather type the invoice */
  from?: 'qrcode' | 'pay' | 'manual'
  /** the text of the code; may hold any character */
  data?: string
}

export interface ScanModule {
  /** the code of an invoice */
  scan(): Promise<ScanAnswer>
  /** the code of a shop that is to be paid */
  pay(): Promise<ScanAnswer>
}

const scanBox = lazyComponent(() => import('./scan-box.vue'))

export function createScan(page: PageInstance): ScanModule {
  const scan = (from: 'qrcode' | 'pay') =>
    showDialog<ScanAnswer>(page, {
      component: scanBox,
      attributes: { from },
      cancelled: { result: 'cancel' },
    })
  return { scan: () => scan('qrcode'), pay: () => scan('pay') }
}
