// What a consumption record must tell before it can be claimed. Its form and the server ask the same.
import { isOneOf } from '../../shared/codes/code'
import { AutoState, CostKind, freeKinds, Payer } from '../../shared/codes/lines'
import type { LineInput, PassedLine } from '../../shared/records/line'
import { isFloat, toCents } from '../../shared/utils/amounts'
import { dayOf, readDate, timeText } from '../../shared/utils/dates'
import { hasField } from './fields'
import { validateTax } from './invoice-tax'

/** What stands otherwise in a form than in its record. */
interface Typed {
  /** as typed; the number 0 is an amount that the record brought and that nobody has typed */
  reimAmount: string | 0
  invoiceTax: string
  lineDate: string
  /** of a departure, beside the day in `lineDate` */
  lineTime: string
}

type Needed =
  | 'wentPlace'
  | 'lineDate'
  | 'lineTime'
  | 'startPoint'
  | 'endPoint'
  | 'invoiceKind'
  | 'travelCity'
  | 'hotelName'
  | 'insuranceType'

/** A record as its form has it. */
export interface TypedRecord
  extends Typed, Pick<LineInput, Exclude<Needed, keyof Typed> | 'startDate' | 'endDate' | 'flightRoute'> {
  reimItem: CostKind | ''
  lineType: Payer
  retinues: readonly unknown[]
}

/** A stored record in its form. One that was noted without an amount doesn't say that it has cost nothing. */
export function toFormValues(line: Partial<PassedLine>): Typed {
  const { reimItem = '', invoiceKind = '', reimAmount, invoiceTax, lineDate, autoStatus } = line
  const isFree = reimAmount === 0 && autoStatus !== AutoState.noted
  const hasTax = invoiceTax !== undefined && invoiceTax !== null && invoiceTax !== ''
  const hasTime = hasField({ reimItem, invoiceKind }, 'lineTime') && lineDate?.includes(':')
  return {
    reimAmount: reimAmount ? toCents(reimAmount) : isFree ? 0 : '',
    invoiceTax: hasTax ? toCents(invoiceTax) : '',
    lineDate: dayOf(lineDate),
    lineTime: hasTime ? timeText(readDate(lineDate)) : '',
  }
}

/** Who has paid for his own insurance need not say what for. */
const needsRoute = ({ reimItem, lineType }: TypedRecord) =>
  reimItem === CostKind.ticketChange || (reimItem === CostKind.insurance && lineType === Payer.company)

/** The first thing that is missing or wrong, in the order and the words of the form. */
export function validateRecordFields(record: TypedRecord): string | undefined {
  const { reimItem, reimAmount, startDate, endDate, flightRoute } = record
  const isMissing = (field: Needed) => hasField(record, field) && !record[field]
  const amount = Number(reimAmount)

  if (!reimItem) return '请选择消费类型'
  if (!record.retinues.length) return '请添加消费者'
  if (reimAmount === '') return '请输入金额'
  if (!isFloat(amount) && !(amount === 0 && isOneOf(reimItem, ...freeKinds)))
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
