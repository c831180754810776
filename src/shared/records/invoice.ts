// Checked invoices and pictures of receipts.
import type { InvoiceCategory, TaxCheck } from '../codes/invoices'

export interface InvoiceParty {
  name: string
  taxCode: string
  addressPhone: string
  accountBank: string
}

/** A line of goods or services. */
interface InvoiceItem {
  specification: string
  name: string
  amount: number
  /** per cent, or in words: 免税 */
  taxRate: number | string
  taxAmount: number
}

export interface InvoiceData {
  code: string
  no: string
  /** check code, which special invoices don't have */
  vcode: string
  date: string
  buyer: InvoiceParty
  saler?: InvoiceParty
  items?: InvoiceItem[]
  /** without tax */
  amount: number
  taxAmount: number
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
  /** numbers of the claim and the consumption record that contain the invoice, or `notUsed` */
  reimNo: string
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

/** An uploaded picture. The upload returns it, and `reimUpload` registers it as a receipt. */
export interface UploadedFile {
  fileKey: string
  reimNo: string
}

/** The data of a checked invoice with which the form of a new consumption record starts. */
export interface InvoicePrefill extends Pick<InvoiceData, 'date' | 'category' | 'area'> {
  /** with tax; amounts are texts with two decimals here, and a zero is "0" */
  amount: string
  items: (Omit<InvoiceItem, 'amount' | 'taxAmount'> & { amount: string; taxAmount: string })[]
  fileId: string
  /** despite the name, the JSON text that the upload of the picture returned; "" without a picture */
  fileKey: string
  salername: string
}

/** A stored picture that was chosen for a claim. */
export interface ChosenPicture {
  fileId: string
  /** the address that the picture is shown from */
  resourcePath: string
}
