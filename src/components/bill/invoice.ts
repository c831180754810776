// The texts of a checked invoice, and its values for a new consumption record.
import { amountText, optionalText, toTwoDecimals } from '#domain/amounts'
import { InvoiceCategory, notUsed } from '#domain/codes/invoices'
import { dayOf } from '#domain/dates'
import type { Invoice } from '#domain/records/invoice'
import type { InvoicePrefill } from '@/between-pages/invoices'

const ordinary = 'assets:bill_header.png'
const pictures: Record<number, string | undefined> = {
  [InvoiceCategory.special]: 'assets:bill_zy_header.png',
  [InvoiceCategory.ordinary]: ordinary,
  [InvoiceCategory.electronic]: 'assets:bill_digital_header.png',
}

/**
 * Returns how an invoice of this category (`InvoiceCategory`) is shown. An unknown or missing category is shown like an
 * ordinary invoice.
 */
export const invoiceLayout = (category: number | undefined) => ({
  /** the picture of the invoice's heading */
  picture: pictures[category ?? 0] ?? ordinary,
  /** whether the invoice has a check code (校验码) */
  hasCheckCode: category !== InvoiceCategory.special,
})

/** Returns an invoice's amount with two decimals, such as 12.50. Returns "0" for zero, and "" if there is no amount. */
export const invoiceAmountText = (amount: number | undefined): string =>
  amount ? toTwoDecimals(amount) : amountText(amount)

/** Returns a tax rate as a text: 6% for 6. Keeps a rate in words, such as 免税. Returns "" without a rate. */
export const rateText = (rate: number | string | undefined): string =>
  optionalText`${rate}` && (Number.isNaN(Number(rate)) ? String(rate) : `${rate}%`)

/**
 * Returns whether an invoice already belongs to a claim or a consumption record. `listed` has the numbers of both from
 * the list of invoices. They are used if the invoice itself lacks a number.
 */
export function isUsed({ reimNo, lineNo }: Partial<Invoice>, listed: { reimno: string; lineno: string }) {
  return [reimNo || listed.reimno, lineNo || listed.lineno].some((no) => no && no !== notUsed)
}

/**
 * Returns the values of an invoice for the form of a new consumption record. Store them under `billdetail`, where the
 * page `add-consume` reads them. `uploaded` is the result of uploading the invoice's picture with `useUpload`.
 */
export function prefillOf({ fileId, invoiceId, data }: Invoice, uploaded = ''): InvoicePrefill {
  return {
    amount: invoiceAmountText(data.summaryAmount),
    date: dayOf(data.date),
    category: data.category,
    fileId: fileId || invoiceId,
    fileKey: uploaded,
    items: (data.items ?? []).map((item) => ({
      ...item,
      amount: invoiceAmountText(item.amount),
      taxAmount: invoiceAmountText(item.taxAmount),
    })),
    salername: data.saler?.name ?? '',
    area: data.area,
  }
}
