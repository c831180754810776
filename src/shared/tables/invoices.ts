// What crosses between pages, phone and server for invoices and pictures of receipts.
import type { Invoice, InvoicePrefill } from '../records/invoice'
import type { Given } from './given'

/** What is sent with each operation; what it answers stands beside the records. */
export interface InvoiceRequests {
  /** `time`: now in milliseconds */
  captchaGet: { time: number }
  billCheck: {
    code: string
    no: string
    /** the last six digits of the check code, "" for an invoice without one */
    vCode: string
    /** without tax */
    amount: number
    date: string
    captchaCode: string
    captchaKey: string
  }
  qrCodeQuery: { qrCode: string; reimNo: string }

  // The phone itself sends the files.
  fileUpload: undefined
}

/** Records under their storage key. */
export interface InvoiceStorage {
  captchaKey: string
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
    vcode?: Given
    params?: Given
    fileId?: Given
    reimno?: Given
    lineno?: Given
    fromtag?: 'consumelist'
  }
  'components/bill/bill-done': Record<never, never>
  'components/bill/bill-item': { state: '0' | '1'; check?: '0' | '1' }
  'components/bill/bill-main': { check?: '1' }
  'components/bill/bill-search': Record<never, never>
}
