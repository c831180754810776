// The data that a consumption record needs before it can be claimed.
import { isFloat, toTwoDecimals } from '../../amounts'
import { isOneOf } from '../../codes/code'
import { AutoState, ChangeState, CostKind, Payer, zeroCostKinds } from '../../codes/lines'
import { dayOf, readDate, timeText } from '../../dates'
import type { LineInput, PassedLine } from '../../records/line'
import { readNumber } from '../../typed-texts'
import { hasField } from './fields'
import { validateTax } from './invoice-tax'

interface FormValues {
  /** the amount as typed, such as "12.5"; the number 0 if the stored expense was free of charge */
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

/** The values of a consumption record that `validateRecordFields` checks. */
export interface RecordValues
  extends
    FormValues,
    Pick<LineInput, Exclude<RequiredField, keyof FormValues> | 'startDate' | 'endDate' | 'flightRoute'> {
  reimItem: CostKind | ''
  lineType: Payer
  retinues: readonly unknown[]
}

/**
 * Converts values of a stored consumption record to texts for its form: the amount and the tax ("12.50"), the day
 * ("2024-05-01") and the time of departure ("08:30"). Missing values become "". The time is also "" for cost kinds
 * without a departure, such as meals.
 *
 * The amount of a free expense stays the number 0. In a record that the system has created and the user hasn't saved
 * yet, 0 stands for an unknown amount and becomes "".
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

/**
 * Returns which fields of a stored consumption record the user can't change. If a locked record lacks its amount, its
 * day or its time of departure, the user can add them: without them, the record can't be claimed.
 */
export function lockedFields(line: Partial<PassedLine>) {
  const { modifyState, modifyItemState, modifyAmountState } = line
  const { reimAmount, lineDate, lineTime } = toFormValues(line)
  const isLocked = modifyState === ChangeState.locked
  return {
    reimItem: isLocked || modifyItemState === ChangeState.locked,
    reimAmount: isLocked && reimAmount !== '' && modifyAmountState !== ChangeState.open,
    lineDate: isLocked && !!lineDate,
    lineTime: isLocked && !!lineTime,
    startDate: isLocked,
    endDate: isLocked,
    lineType: isLocked,
  }
}

const needsRoute = ({ reimItem, lineType }: RecordValues) =>
  reimItem === CostKind.ticketChange || (reimItem === CostKind.insurance && lineType === Payer.company)

/**
 * Returns the validation error for the first invalid field of a consumption record, undefined if all fields are valid.
 * For a stored record, pass `{ ...line, ...toFormValues(line) }`.
 *
 * The record's form calls `validateRecord` instead, which also checks the accounting information and the payer.
 */
export function validateRecordFields(record: RecordValues): string | undefined {
  const { reimItem, reimAmount, startDate, endDate, flightRoute } = record
  const isMissing = (field: RequiredField) => hasField(record, field) && !record[field].trim()
  const amount = readNumber(reimAmount)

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
  return needsRoute(record) && !flightRoute.trim() ? '请填写关联航程' : undefined
}
