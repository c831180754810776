// What a checked invoice shows, and what it gives to the consumption record that is made from it.
import { texts } from '@/shared/business/validators'
import { InvoiceCategory, noHolder } from '@/shared/codes/invoices'
import type { Invoice, InvoicePrefill } from '@/shared/records/invoice'
import { amountText, optionalText } from '@/shared/utils/amounts'
import { dayOf } from '@/shared/utils/dates'

const ordinary = 'assets:bill_header.png'
const pictures: Record<number, string | undefined> = {
  [InvoiceCategory.special]: 'assets:bill_zy_header.png',
  [InvoiceCategory.ordinary]: ordinary,
  [InvoiceCategory.electronic]: 'assets:bill_digital_header.png',
}

/** The heading of an invoice by its kind; only a special one has no check code. */
export const invoiceLayout = (category: number | undefined) => ({
  picture: pictures[category ?? 0] ?? ordinary,
  hasCheckCode: category !== InvoiceCategory.special,
})

/** Two decimals, but a plain zero; an amount that isn't told is left to whoever knows it. */
export const invoiceAmountText = (amount: number | undefined): string =>
  amount ? texts.toDecimal(amount) : amountText(amount)

/** 6%, and as it stands where it is told in words. */
export const rateText = (rate: number | string | undefined): string =>
  optionalText`${rate}` && (Number.isNaN(Number(rate)) ? String(rate) : `${rate}%`)

/**
 * Whether a consumption record or a claim holds the invoice already. The invoice itself knows best; where it says
 * nothing, the list that has opened it does.
 */
export function isUsed({ reimNo, lineNo }: Partial<Invoice>, given: { reimno: string; lineno: string }) {
  return [reimNo || given.reimno, lineNo || given.lineno].some((no) => no && no !== noHolder)
}

/** `uploaded` is what the upload of its picture has answered. */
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
