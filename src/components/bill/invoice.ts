// The texts of a checked invoice, and its values for a new consumption record.
import { texts } from '@/shared/business/validators'
import { InvoiceCategory, notUsed } from '@/shared/codes/invoices'
import type { Invoice, InvoicePrefill } from '@/shared/records/invoice'
import { amountText, optionalText } from '@/shared/utils/amounts'
import { dayOf } from '@/shared/utils/dates'

const ordinary = 'assets:bill_header.png'
const pictures: Record<number, string | undefined> = {
  [InvoiceCategory.special]: 'assets:bill_zy_header.png',
  [InvoiceCategory.ordinary]: ordinary,
  [InvoiceCategory.electronic]: 'assets:bill_digital_header.png',
}

/** Returns the picture above an invoice, and whether it has a check code (校验码): only special invoices have none. */
export const invoiceLayout = (category: number | undefined) => ({
  picture: pictures[category ?? 0] ?? ordinary,
  hasCheckCode: category !== InvoiceCategory.special,
})

/** Returns an amount with two decimals, but `"0"` for zero, and `""` if there is none. */
export const invoiceAmountText = (amount: number | undefined): string =>
  amount ? texts.toDecimal(amount) : amountText(amount)

/** Returns a rate as 6%. A rate in words, as 免税, stays as it is; without a rate returns `""`. */
export const rateText = (rate: number | string | undefined): string =>
  optionalText`${rate}` && (Number.isNaN(Number(rate)) ? String(rate) : `${rate}%`)

/**
 * Whether the invoice belongs to a claim or a consumption record already. `listed` are the numbers in the list that
 * opened the invoice: they count if the invoice itself has none.
 */
export function isUsed({ reimNo, lineNo }: Partial<Invoice>, listed: { reimno: string; lineno: string }) {
  return [reimNo || listed.reimno, lineNo || listed.lineno].some((no) => no && no !== notUsed)
}

/** Returns the invoice's values for a new consumption record. `uploaded` is what the upload of its picture returned. */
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
