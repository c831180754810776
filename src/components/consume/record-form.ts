// The form of a consumption record: what it starts with, what another kind of cost clears, what keeps it from being
// saved, and how it is sent.
import { needsRoute, tells, type NeededField } from '@/rules/claims/cost-kinds'
import { refusalOfTax } from '@/rules/claims/invoice-tax'
import { limits } from '@/rules/limits'
import type { ColleagueRecord } from '@/shared'
import { checks, texts } from '@/shared/business/validators'
import { isOneOf } from '@/shared/codes/code'
import { AutoState, CostKind, freeKinds, Payer } from '@/shared/codes/lines'
import { put } from '@/shared/put'
import type { InvoicePrefill } from '@/shared/records/invoice'
import type { HandedLine, LineInput } from '@/shared/records/line'
import { cut } from '@/shared/utils/checks'
import { dayOf, readDate, timeText } from '@/shared/utils/dates'

export interface RecordForm extends Omit<
  LineInput,
  'reimItem' | 'reimAmount' | 'retinues' | 'acntDeptId' | 'accountingCode'
> {
  reimItem: CostKind | ''
  /** as typed; the number 0 is an amount that the record brought and that nobody has typed */
  reimAmount: string | 0
  /** of a departure, beside the day in `lineDate` */
  lineTime: string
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

/**
 * A stored record in the form. Open stay the date of a copy, which hardly ever is the same, and the amount of a record
 * that the system has noted without one.
 */
export function formOf(line: Partial<HandedLine>, isCopy = false): RecordForm {
  const { lineDate, reimAmount, invoiceTax, lineType, retinues, fileIds, autoStatus } = line
  const isFree = reimAmount === 0 && autoStatus !== AutoState.noted
  const hasTax = invoiceTax !== undefined && invoiceTax !== null && invoiceTax !== ''
  const form: RecordForm = {
    ...newForm(),
    ...(Object.fromEntries(plain.map((field) => [field, line[field] ?? ''])) as Pick<
      RecordForm,
      (typeof plain)[number]
    >),
    reimAmount: reimAmount ? texts.toDecimal(reimAmount) : isFree ? 0 : '',
    startDate: dayOf(line.startDate),
    endDate: dayOf(line.endDate),
    invoiceTax: hasTax ? texts.toDecimal(invoiceTax) : '',
    lineType: lineType || Payer.person,
    retinues: (retinues ?? []).map(({ userId, userName }) => ({ userId, userName })),
    fileIds: (fileIds ?? []).map(({ fileId, resourcePath }) => ({ fileId, resourcePath })),
  }
  if (lineDate && !isCopy) {
    form.lineDate = dayOf(lineDate)
    if (tells(form, 'lineTime')) form.lineTime = timeText(readDate(lineDate))
  }
  return form
}

/** What a checked invoice tells; `reimItem` is the kind of cost that its goods are. */
export function formOfInvoice(invoice: InvoicePrefill, reimItem: CostKind | ''): RecordForm {
  const { amount, fileId, salername, area, date } = invoice
  const form = {
    ...newForm(),
    reimItem,
    reimAmount: amount,
    invoiceId: fileId,
    merchantName: cut(salername, limits.record.merchantName.most),
  }
  if (reimItem === CostKind.meal) form.lineDate = dayOf(date)
  if (reimItem === CostKind.stay) {
    const { travelCity, hotelName } = limits.record
    put(form, { travelCity: cut(area, travelCity.most), hotelName: cut(salername, hotelName.most) })
  }
  return form
}

/** Another kind of cost asks for other things. What fits many kinds stays, even where it is hidden now. */
export function changeItem(form: RecordForm, reimItem: CostKind): void {
  if (reimItem === form.reimItem) return
  put(form, {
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
  if (!tells(form, 'tripDir')) form.tripDir = ''
}

/**
 * The first thing that is missing or wrong, in the words of the form. `accounting` is what its accounting rows lack.
 */
export function checkRecord(form: RecordForm, accounting?: string): string | undefined {
  const { reimItem, reimAmount, lineType, startDate, endDate, flightRoute } = form
  const lacks = (field: NeededField) => tells(form, field) && !form[field]
  const amount = Number(reimAmount)

  if (!reimItem) return '请选择消费类型'
  if (!form.retinues.length) return '请添加消费者'
  if (reimAmount === '') return '请输入金额'
  if (!checks.isFloat(amount) && !(amount === 0 && isOneOf(reimItem, ...freeKinds)))
    return '请输入正确的金额(保留小数点后面两位)'
  if (lacks('wentPlace')) return '请输入办事单位'
  if (lacks('lineDate')) return '请选择日期'
  if (lacks('lineTime')) return '请选择时间'
  if (lacks('startPoint')) return '请输入出发地'
  if (lacks('endPoint')) return '请输入目的地'
  if (lacks('invoiceKind')) return '发票性质不能为空'
  const refusal = tells(form, 'invoiceTax') && refusalOfTax(form.invoiceTax, reimAmount)
  if (refusal) return refusal
  if (startDate && endDate && endDate < startDate) return '离店日期不能早于入住日期'
  if (lacks('travelCity')) return '请输入酒店城市'
  if (lacks('hotelName')) return '请输入酒店名称'
  if (lacks('insuranceType')) return '请选择险种'
  if (needsRoute(form) && !flightRoute) return '请填写关联航程'
  return accounting ?? (lineType ? undefined : '请选择付款方式')
}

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
