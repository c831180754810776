// The fields of a consumption record, by its cost kind.
import { InvoiceKind } from '../../codes/invoices'
import { CostKind } from '../../codes/lines'
import type { LineInput } from '../../records/line'

type CommonField =
  | 'reimItem'
  | 'reimAmount'
  | 'lineType'
  | 'retinues'
  | 'purpose'
  | 'remarks'
  | 'invoiceId'
  | 'fileIds'
  | 'acntDeptId'
  | 'accountingCode'

/** A field of a consumption record that only some cost kinds have, such as `hotelName`. */
export type Field = Exclude<keyof LineInput, CommonField> | 'lineTime'

const journey: Field[] = ['tripDir', 'lineDate', 'lineTime', 'startPoint', 'endPoint']

const fields: Partial<Record<CostKind | '', Field[]>> = {
  [CostKind.flight]: journey,
  [CostKind.train]: journey,
  [CostKind.coach]: journey,
  [CostKind.localTravel]: ['wentPlace', 'lineDate', 'startPoint', 'endPoint'],
  [CostKind.meal]: ['lineDate', 'merchantName'],
  [CostKind.insurance]: ['lineDate', 'insuranceType', 'flightRoute'],
  [CostKind.ticketChange]: ['lineDate', 'flightRoute', 'flightNo'],
  [CostKind.stay]: ['startDate', 'endDate', 'travelCity', 'hotelName', 'invoiceKind'],
}

type Kind = { reimItem: CostKind | ''; invoiceKind: InvoiceKind | '' }
/**
 * Returns whether a consumption record of this cost kind (`reimItem`) has a field: a train ticket has a `startPoint`, a
 * meal doesn't. Some cost kinds, such as courier fees, have only a `lineDate`. Only hotel stays with a special invoice
 * (专票) have `invoiceTax`.
 */
export function hasField({ reimItem, invoiceKind }: Kind, field: Field): boolean {
  if (field === 'invoiceTax') return reimItem === CostKind.stay && invoiceKind === InvoiceKind.special
  return (fields[reimItem] ?? ['lineDate']).includes(field)
}
