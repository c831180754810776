import type { CodeOf } from './code'

/** The kinds of VAT invoices (code table INVOICE_KIND). The user enters the tax only for special invoices. */
export const InvoiceKind = { special: '1', ordinary: '2' } as const
export type InvoiceKind = CodeOf<typeof InvoiceKind>

/** The tax office's codes for the kinds of invoices. */
export const InvoiceCategory = { special: 10, ordinary: 20, electronic: 30 } as const
export type InvoiceCategory = CodeOf<typeof InvoiceCategory>

/** Whether the tax office has confirmed an invoice. Pictures of receipts have `none`. */
export const TaxCheck = { none: '', passed: '1' } as const
export type TaxCheck = CodeOf<typeof TaxCheck>

/** Whether the picture of a receipt belongs to an active claim. */
export const PictureState = { free: '0', claimed: '1' } as const
export type PictureState = CodeOf<typeof PictureState>

/** The `reimNo` of an invoice without a claim, and the `lineNo` or `lineId` of one without a consumption record. */
export const notUsed = '0'
