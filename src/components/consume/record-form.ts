// The form of a consumption record: its initial values, its rules, and what is sent.
import { toTwoDecimals } from '#domain/amounts'
import { assign } from '#domain/assign'
import { readCode } from '#domain/codes/code'
import { CostKind, Payer } from '#domain/codes/lines'
import { dayOf } from '#domain/dates'
import type { LineInput, PassedLine } from '#domain/records/line'
import type { ColleagueRecord } from '#domain/records/shared'
import { hasField } from '#domain/rules/claims/fields'
import { toFormValues, validateRecordFields, type RecordValues } from '#domain/rules/claims/records'
import { limits } from '#domain/rules/limits'
import type { InvoicePrefill } from '@/between-pages/invoices'
import { cut } from '@/shared/utils/checks'

export interface RecordForm
  extends Omit<LineInput, keyof RecordValues | 'acntDeptId' | 'accountingCode'>, RecordValues {
  retinues: ColleagueRecord[]
}

/** Fields that need no conversion: they have the same format in a stored record, in the form and in the request. */
const plain = [
  'reimItem',
  'startPoint',
  'endPoint',
  'travelCity',
  'hotelName',
  'merchantName',
  'flightNo',
  'flightRoute',
  'insuranceType',
  'wentPlace',
  'remarks',
  'tripDir',
  'invoiceKind',
] as const

/** Returns the form for a new record. It is empty, except that the employee is the payer. */
export const newForm = (): RecordForm => ({
  ...(Object.fromEntries(plain.map((field) => [field, ''])) as Record<(typeof plain)[number], ''>),
  invoiceId: '',
  reimAmount: '',
  lineDate: '',
  lineTime: '',
  startDate: '',
  endDate: '',
  purpose: '',
  invoiceTax: '',
  lineType: Payer.person,
  retinues: [],
  fileIds: [],
})

/**
 * Returns the form for a stored record, without the cost department, the accounting information and the link to an
 * invoice. With `isCopy`, the form is for a new record with the same content, but `lineDate` and `lineTime` are empty:
 * the user has to enter those of the new expense. A hotel stay keeps its days.
 */
export function formOf(line: Partial<PassedLine>, isCopy = false): RecordForm {
  const { lineType, retinues, fileIds } = line
  return {
    ...(Object.fromEntries(plain.map((field) => [field, line[field] ?? ''])) as Pick<
      RecordForm,
      (typeof plain)[number]
    >),
    ...toFormValues(isCopy ? { ...line, lineDate: '' } : line),
    startDate: dayOf(line.startDate),
    endDate: dayOf(line.endDate),
    lineType: readCode(Payer, lineType ?? '') ?? Payer.person,
    retinues: (retinues ?? []).map(({ userId, userName }) => ({ userId, userName })),
    fileIds: (fileIds ?? []).map(({ fileId, resourcePath }) => ({ fileId, resourcePath })),
    invoiceId: '',
    purpose: '',
  }
}

/**
 * Returns the form for a new record that is made from a checked invoice. `reimItem` is the result of
 * `business.getReimItemType` for the invoice's goods. Only the form for a meal has the invoice's date. Add the
 * invoice's picture with `addInvoicePicture` of `useRecordPictures`.
 */
export function formOfInvoice(invoice: InvoicePrefill, reimItem: CostKind | ''): RecordForm {
  const { amount, fileId, salername, area, date } = invoice
  const form = {
    ...newForm(),
    reimItem,
    // Some tickets have no total: the user types the amount.
    reimAmount: Number(amount) ? amount : '',
    invoiceId: fileId,
    merchantName: cut(salername, limits.record.merchantName.max),
  }
  if (reimItem === CostKind.meal) form.lineDate = dayOf(date)
  if (reimItem === CostKind.stay) {
    const { travelCity, hotelName } = limits.record
    assign(form, { travelCity: cut(area, travelCity.max), hotelName: cut(salername, hotelName.max) })
  }
  return form
}

/** The fields that keep their value when the user changes the cost kind, `tripDir` only if the new kind has it. */
type KeptField =
  | 'reimAmount'
  | 'invoiceId'
  | 'startPoint'
  | 'endPoint'
  | 'travelCity'
  | 'hotelName'
  | 'merchantName'
  | 'tripDir'
  | 'purpose'
  | 'remarks'
  | 'lineType'
  | 'retinues'
  | 'fileIds'

const clearedFields: Record<Exclude<keyof RecordForm, KeptField | 'reimItem'>, ''> = {
  lineDate: '',
  lineTime: '',
  startDate: '',
  endDate: '',
  invoiceKind: '',
  invoiceTax: '',
  wentPlace: '',
  flightRoute: '',
  flightNo: '',
  insuranceType: '',
}

/**
 * Changes the cost kind in a record's form, and clears the dates and other fields that the user has to enter again.
 * Does nothing if the form already has this kind.
 */
export function changeKind(form: RecordForm, reimItem: CostKind): void {
  if (reimItem === form.reimItem) return
  assign(form, clearedFields, { reimItem })
  if (!hasField(form, 'tripDir')) form.tripDir = ''
}

/**
 * Returns the first validation error of a record's form. `accounting` is the result of `validate()` of `useAccounting`.
 */
export const validateRecord = (form: RecordForm, accounting?: string): string | undefined =>
  validateRecordFields(form) ?? accounting ?? (form.lineType ? undefined : '请选择付款方式')

/**
 * Returns the form as the server expects it. Validate the form first. `lineDate` includes the time if the form has one:
 * "2024-05-01 08:30:00". The caller adds `acntDeptId` and `accountingCode`.
 */
export function inputOf(form: RecordForm): Omit<LineInput, 'acntDeptId' | 'accountingCode'> {
  const { lineTime, reimItem, reimAmount, invoiceTax, ...rest } = form
  return {
    ...rest,
    reimItem: reimItem as CostKind,
    reimAmount: Number(reimAmount),
    lineDate: lineTime ? `${form.lineDate} ${lineTime}:00` : form.lineDate,
    invoiceTax: invoiceTax && toTwoDecimals(invoiceTax),
  }
}
