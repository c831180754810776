// Consumption records, each of which can become a line of a reimbursement.
import type { InsuranceType } from '../codes/insurance'
import type { InvoiceKind } from '../codes/invoices'
import type { AutoState, ChangeState, CostKind, Delegation, FillState, Payer } from '../codes/lines'
import type { TripDirection } from '../codes/trips'
import type { WithRequired } from './with-required'

export interface Consumer {
  userId: string
  userName: string
  relatedNo?: string
}

interface LinePicture {
  fileId: string
  /** the file key of the picture */
  resourcePath: string
  reimNo: string
}

interface LineAccounting {
  accountingType: string
  accountingTypeName: string
  accountingCode: string
  accountingName: string
}

export interface ConsumeLine {
  lineId: string
  applyBy: string
  /** the applicant's name */
  applyUser: string
  createTime: string
  /** the checked invoice that the record was made from */
  invoiceId: string
  /** decides which of the fields below are used */
  reimItem: CostKind
  reimAmount: number
  /** with a time for journeys, empty for lodging */
  lineDate?: string
  startDate?: string
  endDate: string
  startPoint: string
  endPoint: string
  travelCity: string
  hotelName: string
  merchantName: string
  flightNo: string
  flightRoute: string
  insuranceType: InsuranceType | ''
  wentPlace: string
  purpose: string
  remarks: string
  tripDir: TripDirection | ''
  invoiceKind: InvoiceKind | ''
  invoiceTax: number | ''
  lineType: Payer
  retinues?: Consumer[]
  fileIds: LinePicture[]
  acntDeptId: string
  acntDeptIdName?: string
  temReimburseAccountings?: LineAccounting[]
  /** of amount, date, payer and kind of cost */
  modifyState: ChangeState
  /** of the kind of cost */
  modifyItemState: ChangeState
  /** of the amount; open for good where the record was noted without one */
  modifyAmountState?: ChangeState
  autoStatus: AutoState
  delegateStatus: Delegation
  fillState: FillState
  /** the claim that holds the record, "" while it is free */
  reimNo: string
}

/** What the editor saves of a record. */
export type LineInput = Pick<
  WithRequired<ConsumeLine, 'lineDate' | 'startDate' | 'retinues'>,
  | 'invoiceId'
  | 'reimItem'
  | 'reimAmount'
  | 'lineDate'
  | 'startDate'
  | 'endDate'
  | 'startPoint'
  | 'endPoint'
  | 'travelCity'
  | 'hotelName'
  | 'merchantName'
  | 'flightNo'
  | 'flightRoute'
  | 'insuranceType'
  | 'wentPlace'
  | 'purpose'
  | 'remarks'
  | 'tripDir'
  | 'invoiceKind'
  | 'lineType'
  | 'retinues'
  | 'acntDeptId'
> & {
  /** two decimals, "" without one */
  invoiceTax: string
  fileIds: Pick<LinePicture, 'fileId' | 'resourcePath'>[]
  /** one for each accounting row, "" for a row without a value */
  accountingCode: string[]
}

/** A record as pages hand it to each other. One that was just edited lacks what only the server knows. */
export type PassedLine = Omit<
  LineInput,
  'invoiceTax' | 'accountingCode' | 'lineDate' | 'startDate' | 'retinues'
> &
  Pick<ConsumeLine, 'lineId' | 'acntDeptIdName' | 'temReimburseAccountings'> &
  Partial<Omit<ConsumeLine, 'invoiceTax' | 'fileIds'>> & { invoiceTax: string | number }
