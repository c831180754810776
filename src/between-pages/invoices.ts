// Storage keys and page parameters for invoices and pictures of receipts.
import type { Flag } from '#domain/codes/flags'
import type { PictureState } from '#domain/codes/invoices'
import type { Invoice, InvoiceData, InvoiceItem } from '#domain/records/invoice'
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

/** The values of a checked invoice that are filled into the form of a new consumption record. */
export interface InvoicePrefill extends Pick<InvoiceData, 'date' | 'category' | 'area'> {
  /** the total with tax: "12.50", "0" for zero, "" if unknown */
  amount: string
  items: (Omit<InvoiceItem, 'amount' | 'taxAmount'> & { amount: string; taxAmount: string })[]
  fileId: string
  /** the uploaded picture: an `UploadedFile[]` as JSON, "" without a picture */
  fileKey: string
  salername: string
}

/** A stored picture of a receipt, such as a picture chosen for a claim. */
export interface ChosenPicture {
  fileId: string
  /** the picture's URL */
  resourcePath: string
}
