// Storage keys and page parameters for invoices and pictures of receipts.
import type { Flag } from '../codes/flags'
import type { PictureState } from '../codes/invoices'
import type { Invoice, InvoicePrefill } from '../records/invoice'
import type { ParamValue } from './page-params'

export interface InvoiceStorage {
  /** the invoice that the user has typed in, after the server has checked it */
  billcheck: Invoice
  /** the values of an invoice that are filled into the form of a new consumption record */
  billdetail: InvoicePrefill
}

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
