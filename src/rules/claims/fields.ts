// What a consumption record tells of each kind of cost.
import { InvoiceKind } from '../../shared/codes/invoices'
import { CostKind } from '../../shared/codes/lines'

/** What only some kinds tell. The time is that of a departure. */
export type Field =
  | 'tripDir'
  | 'wentPlace'
  | 'lineDate'
  | 'lineTime'
  | 'insuranceType'
  | 'flightRoute'
  | 'flightNo'
  | 'merchantName'
  | 'startPoint'
  | 'endPoint'
  | 'startDate'
  | 'endDate'
  | 'travelCity'
  | 'hotelName'
  | 'invoiceKind'
  | 'invoiceTax'

const journey: Field[] = ['tripDir', 'lineDate', 'lineTime', 'startPoint', 'endPoint']

/** All others tell their day alone. */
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

type Told = { reimItem: CostKind | ''; invoiceKind: InvoiceKind | '' }
/** Whether a record tells this. The tax stands on special invoices of hotels only. */
export function hasField({ reimItem, invoiceKind }: Told, field: Field): boolean {
  if (field === 'invoiceTax') return reimItem === CostKind.stay && invoiceKind === InvoiceKind.special
  return (fields[reimItem] ?? ['lineDate']).includes(field)
}
