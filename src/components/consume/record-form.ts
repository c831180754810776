// The form of a consumption record: what it starts with, what another kind of cost clears, what keeps it from being
// saved, and how it is sent.
import { hasField } from '@/rules/claims/fields'
import { toFormValues, validateRecordFields, type TypedRecord } from '@/rules/claims/records'
import { limits } from '@/rules/limits'
import type { ColleagueRecord } from '@/shared'
import { assign } from '@/shared/assign'
import { texts } from '@/shared/business/validators'
import { readCode } from '@/shared/codes/code'
import { CostKind, Payer } from '@/shared/codes/lines'
import type { InvoicePrefill } from '@/shared/records/invoice'
import type { LineInput, PassedLine } from '@/shared/records/line'
import { cut } from '@/shared/utils/checks'
import { dayOf } from '@/shared/utils/dates'

export interface RecordForm
  extends Omit<LineInput, keyof TypedRecord | 'acntDeptId' | 'accountingCode'>, TypedRecord {
  retinues: ColleagueRecord[]
}

/** Texts that go from a record into the form and back as they stand. */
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

/** A stored record in the form. Open stays the date of a copy, which hardly ever is the same. */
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

/** What a checked invoice tells; `reimItem` is the kind of cost that its goods are. */
export function formOfInvoice(invoice: InvoicePrefill, reimItem: CostKind | ''): RecordForm {
  const { amount, fileId, salername, area, date } = invoice
  const form = {
    ...newForm(),
    reimItem,
    reimAmount: amount,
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

/** Another kind of cost asks for other things. What fits many kinds stays, even where it is hidden now. */
export function changeItem(form: RecordForm, reimItem: CostKind): void {
  if (reimItem === form.reimItem) return
  assign(form, {
    reimItem,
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
  })
  if (!hasField(form, 'tripDir')) form.tripDir = ''
}

/**
 * The first thing that is missing or wrong, in the words of the form. `accounting` is what its accounting rows lack.
 */
export const validateRecord = (form: RecordForm, accounting?: string): string | undefined =>
  validateRecordFields(form) ?? accounting ?? (form.lineType ? undefined : '请选择付款方式')

/** What is sent of a form that has passed its checks. */
export function inputOf(form: RecordForm): Omit<LineInput, 'acntDeptId' | 'accountingCode'> {
  const { lineTime, reimItem, reimAmount, invoiceTax, ...rest } = form
  return {
    ...rest,
    reimItem: reimItem as CostKind,
    reimAmount: Number(reimAmount),
    lineDate: lineTime ? `${form.lineDate} ${lineTime}:00` : form.lineDate,
    invoiceTax: invoiceTax && texts.toDecimal(invoiceTax),
  }
}
