// Storage keys and page parameters for invoices and pictures of receipts.
import type { Flag } from '../codes/flags'
import type { PictureState } from '../codes/invoices'
import type { Invoice, InvoicePrefill } from '../records/invoice'
import type { ParamValue } from './page-params'

/** Stored records, by their storage key. */
export interface InvoiceStorage {
  /** the invoice that was just checked */
  billcheck: Invoice
  /** the invoice from which a consumption record is created */
  billdetail: InvoicePrefill
}

/** The parameters of each page. */
export interface InvoicePages {
  'components/bill/add-bill': Record<never, never>
  'components/bill/bill-add': Record<never, never>
  'components/bill/bill-detail': {
    /** "manual": the invoice was typed in; "qrcode": it was scanned; "bill": it was tapped in the list of invoices */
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
