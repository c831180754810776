// The texts of a consumption record on its read-only page `consume-detail`.
import { amountText } from '#domain/amounts'
import { isOneOf } from '#domain/codes/code'
import { CostKind } from '#domain/codes/lines'
import { dayOf } from '#domain/dates'
import type { PassedLine } from '#domain/records/line'
import type { CodeNames, CodeTableRecord } from '#domain/records/shared'
import { hasField, type Field } from '#domain/rules/claims/fields'
import { toFormValues } from '#domain/rules/claims/records'
import { insurances, payers } from '@/shared/business/cost-kinds'

/** Fields that every cost kind has. For all others, `hasField` returns whether a kind has them. */
const common = ['reimItem', 'reimAmount', 'remarks', 'lineType'] as const
type RowField = (typeof common)[number] | Exclude<Field, 'lineTime'>

interface RecordText {
  field: RowField
  label: string
  value: string
  /** the text to show in place of an empty `value`, such as 请选择日期 */
  prompt?: string
}

/**
 * Returns the rows that the page `consume-detail` shows for a record. They depend on the cost kind and the kind of
 * invoice. `code` has the company's code tables: until they have loaded, `value` is "" in rows such as the cost kind.
 */
export function recordTexts(line: Partial<PassedLine>, code: CodeTableRecord | undefined): RecordText[] {
  const { reimItem = '', invoiceKind = '', tripDir = '', insuranceType = '' } = line
  const hasTime = hasField({ reimItem, invoiceKind }, 'lineTime')
  const { lineDate, lineTime } = toFormValues(line)
  // Returns `[name]` for a code, and `[undefined, prompt]` for "" or before the code tables have loaded.
  const named = (table: CodeNames<string> | undefined, value: string, prompt: string) =>
    [table?.[value], table && value ? undefined : prompt] as const
  const rows: Record<RowField, [label: string, value: string | undefined, prompt?: string]> = {
    reimItem: ['消费类型', ...named(code?.REIM_ITEM, reimItem, '请选择费用科目')],
    reimAmount: [reimItem === CostKind.stay ? '价税合计' : '金额', amountText(line.reimAmount)],
    tripDir: ['行程', ...named(code?.TRIP_DIR, tripDir, '请选择行程')],
    invoiceTax: ['专票税额', Number(line.invoiceTax) ? amountText(line.invoiceTax) : ''],
    wentPlace: ['办事单位', line.wentPlace],
    lineDate: [
      hasTime ? '时间' : '日期',
      reimItem && `${lineDate} ${lineTime}`.trim(),
      hasTime ? '请选择日期 请选择时间' : '请选择日期',
    ],
    insuranceType: ['险种', insurances[insuranceType]],
    flightRoute: ['关联航程', line.flightRoute],
    flightNo: ['关联航班', line.flightNo],
    merchantName: ['商户名', line.merchantName],
    startPoint: ['出发地点', line.startPoint],
    endPoint: ['到达地点', line.endPoint],
    startDate: ['入住时间', dayOf(line.startDate), '请选择入住时间'],
    endDate: ['离店时间', dayOf(line.endDate), '请选择离店时间'],
    travelCity: ['酒店城市', line.travelCity],
    hotelName: ['酒店名称', line.hotelName],
    remarks: ['备注', line.remarks],
    lineType: ['付款方', line.lineType && payers[line.lineType]?.name],
    invoiceKind: ['发票性质', ...named(code?.INVOICE_KIND, invoiceKind, '请选择发票性质')],
  }
  return (Object.keys(rows) as RowField[])
    .filter((field) => isOneOf(field, ...common) || hasField({ reimItem, invoiceKind }, field as Field))
    .map((field): RecordText => {
      const [label, value = '', prompt] = rows[field]
      return { field, label, value, prompt }
    })
}
