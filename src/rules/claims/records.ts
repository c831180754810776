// The data that a consumption record needs before it can be claimed. The record's form and the server use the same
// rules.
import { isOneOf } from '../../shared/codes/code'
import { AutoState, CostKind, Payer, zeroCostKinds } from '../../shared/codes/lines'
import type { LineInput, PassedLine } from '../../shared/records/line'
import { isFloat, toTwoDecimals } from '../../shared/utils/amounts'
import { dayOf, readDate, timeText } from '../../shared/utils/dates'
import { hasField } from './fields'
import { validateTax } from './invoice-tax'

/** Values of a consumption record as its form has them. `toFormValues` converts them from a stored record. */
interface FormValues {
  /** the amount as typed, such as "12.5"; the number 0 for a stored expense that was free */
  reimAmount: string | 0
  invoiceTax: string
  lineDate: string
  /** the time of a departure, HH:mm; `lineDate` is the day */
  lineTime: string
}

type RequiredField =
  | 'wentPlace'
  | 'lineDate'
  | 'lineTime'
  | 'startPoint'
  | 'endPoint'
  | 'invoiceKind'
  | 'travelCity'
  | 'hotelName'
  | 'insuranceType'

/** The data of a consumption record that `validateRecordFields` checks, as the record's form has them. */
export interface RecordValues
  extends
    FormValues,
    Pick<LineInput, Exclude<RequiredField, keyof FormValues> | 'startDate' | 'endDate' | 'flightRoute'> {
  reimItem: CostKind | ''
  lineType: Payer
  retinues: readonly unknown[]
}

/**
 * Returns the four values of a stored record that its form needs in another format: the amount and the tax ("12.50"),
 * the day ("2024-05-01") and the time ("08:30"). A missing value becomes "". The time is also "" if the form has no
 * field for it.
 *
 * An amount of 0 stays the number 0, because the expense was free. But if the system has created the record, 0 means
 * that the amount is unknown, and becomes "". A tax of 0 becomes "0.00".
 */
export function toFormValues(line: Partial<PassedLine>): FormValues {
  const { reimItem = '', invoiceKind = '', reimAmount, invoiceTax, lineDate, autoStatus } = line
  const isFree = reimAmount === 0 && autoStatus !== AutoState.created
  const hasTax = invoiceTax !== undefined && invoiceTax !== null && invoiceTax !== ''
  const hasTime = hasField({ reimItem, invoiceKind }, 'lineTime') && lineDate?.includes(':')
  return {
    reimAmount: reimAmount ? toTwoDecimals(reimAmount) : isFree ? 0 : '',
    invoiceTax: hasTax ? toTwoDecimals(invoiceTax) : '',
    lineDate: dayOf(lineDate),
    lineTime: hasTime ? timeText(readDate(lineDate)) : '',
  }
}

/** Returns whether the record must have a route: for ticket changes, and for insurance that the company has paid. */
const needsRoute = ({ reimItem, lineType }: RecordValues) =>
  reimItem === CostKind.ticketChange || (reimItem === CostKind.insurance && lineType === Payer.company)

/**
 * Returns the validation error of the first invalid field, in the order of the form; undefined if the record has all
 * the data that a claim requires. An amount of zero is valid only for the cost kinds in `zeroCostKinds`.
 *
 * Doesn't check the accounting information and the payer: the form calls `validateRecord`, which does.
 */
export function validateRecordFields(record: RecordValues): string | undefined {
  const { reimItem, reimAmount, startDate, endDate, flightRoute } = record
  const isMissing = (field: RequiredField) => hasField(record, field) && !record[field]
  const amount = Number(reimAmount)

  if (!reimItem) return '请选择消费类型'
  if (!record.retinues.length) return '请添加消费者'
  if (reimAmount === '') return '请输入金额'
  if (!isFloat(amount) && !(amount === 0 && isOneOf(reimItem, ...zeroCostKinds)))
    return '请输入正确的金额(保留小数点后面两位)'
  if (isMissing('wentPlace')) return '请输入办事单位'
  if (isMissing('lineDate')) return '请选择日期'
  if (isMissing('lineTime')) return '请选择时间'
  if (isMissing('startPoint')) return '请输入出发地'
  if (isMissing('endPoint')) return '请输入目的地'
  if (isMissing('invoiceKind')) return '发票性质不能为空'
  const error = hasField(record, 'invoiceTax') && validateTax(record.invoiceTax, reimAmount)
  if (error) return error
  if (startDate && endDate && endDate < startDate) return '离店日期不能早于入住日期'
  if (isMissing('travelCity')) return '请输入酒店城市'
  if (isMissing('hotelName')) return '请输入酒店名称'
  if (isMissing('insuranceType')) return '请选择险种'
  return needsRoute(record) && !flightRoute ? '请填写关联航程' : undefined
}
