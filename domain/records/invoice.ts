// Checked invoices and pictures of receipts.
import type { InvoiceCategory, TaxCheck } from '../codes/invoices'

export interface InvoiceParty {
  name: string
  taxCode: string
  addressPhone: string
  accountBank: string
}

export interface InvoiceItem {
  specification: string
  name: string
  amount: number
  /** the tax rate in per cent: 6 for 6%; or a text such as 免税 */
  taxRate: number | string
  taxAmount: number
}

export interface InvoiceData {
  code: string
  no: string
  /** the check code, which special invoices don't have */
  vcode: string
  date: string
  buyer: InvoiceParty
  saler?: InvoiceParty
  items?: InvoiceItem[]
  /** the total without tax */
  amount: number
  taxAmount: number
  /** the total with tax */
  summaryAmount: number
  area: string
  category: string
  machineNo: string
  status: string
  remark: string
}

export interface Invoice {
  fileId: string
  /** the same as `fileId` */
  invoiceId: string
  category: InvoiceCategory
  /** number of the active claim that contains the invoice, "0" (`notUsed`) if there is none */
  reimNo: string
  /** id of the consumption record that contains the invoice, "0" (`notUsed`) if there is none */
  lineNo: string
  data: InvoiceData
}

/** A row in the list of checked invoices, or in the list of receipt pictures. */
export interface InvoiceRow {
  fileId: string
  invoiceId: string
  invoiceTitle: string
  invoiceNo: string
  totalAmount: number
  invoiceCreateTime: string
  checkResult: TaxCheck
  reimNo: string
  lineId: string
  fileType: string
  resourcePath: string
}

/** An uploaded picture. The operation `reimUpload` registers the picture as a receipt. */
export interface UploadedFile {
  fileKey: string
  reimNo: string
}
