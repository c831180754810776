// What crosses between pages for invoices and pictures of receipts.
import type { Flag } from '../codes/flags'
import type { PictureState } from '../codes/invoices'
import type { Invoice, InvoicePrefill } from '../records/invoice'
import type { ParamValue } from './page-params'

/** Records under their storage key. */
export interface InvoiceStorage {
  /** the invoice that was just checked */
  billcheck: Invoice
  /** the invoice that a consumption record is made from */
  billdetail: InvoicePrefill
}

/** What each page is opened with. */
export interface InvoicePages {
  'components/bill/add-bill': Record<never, never>
  'components/bill/bill-add': Record<never, never>
  'components/bill/bill-detail': {
    /** typed, scanned, or kept among the user's invoices */
    from: 'manual' | 'qrcode' | 'bill'
    vcode?: ParamValue
    params?: ParamValue
    fileId?: ParamValue
    reimno?: ParamValue
    lineno?: ParamValue
    fromtag?: 'consumelist'
  }
  'components/bill/bill-done': Record<never, never>
  'components/bill/bill-item': { state: PictureState; check?: Flag }
  'components/bill/bill-main': { check?: Flag }
  'components/bill/bill-search': Record<never, never>
}
