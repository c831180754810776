// Invoices and pictures of receipts.
import type { CodeOf } from './code'

/** INVOICE_KIND: only a special one tells its tax. */
export const InvoiceKind = { special: '1', ordinary: '2' } as const
export type InvoiceKind = CodeOf<typeof InvoiceKind>

/** The kinds as the tax office tells them apart. */
export const InvoiceCategory = { special: 10, ordinary: 20, electronic: 30 } as const
export type InvoiceCategory = CodeOf<typeof InvoiceCategory>

export const TaxCheck = { none: '', passed: '1' } as const
export type TaxCheck = CodeOf<typeof TaxCheck>

/** Whether a claim holds a picture. */
export const PictureState = { free: '0', claimed: '1' } as const
export type PictureState = CodeOf<typeof PictureState>

/** Stands in place of the record or the claim that would hold an invoice. */
export const noHolder = '0'
