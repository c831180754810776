// Consumption records. Each can become a line of a reimbursement claim.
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
  /** the kind of cost, which decides which of the fields below are used */
  reimItem: CostKind
  reimAmount: number
  /** day of the expense; with a time for flights, trains and coaches, "" for hotel stays */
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
  /** the organisation that was visited */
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
  /** whether amount, dates, payer and kind of cost can be changed */
  modifyState: ChangeState
  /** whether the kind of cost can be changed */
  modifyItemState: ChangeState
  /** whether the amount can be changed; stays open if the system created the record without an amount */
  modifyAmountState?: ChangeState
  autoStatus: AutoState
  delegateStatus: Delegation
  fillState: FillState
  /** number of the active claim that contains the record, "" if there is none */
  reimNo: string
}

/** The fields of a consumption record that its editor saves. */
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

/** A consumption record as pages pass it to each other. After an edit it lacks the fields that only the server sets. */
export type PassedLine = Omit<
  LineInput,
  'invoiceTax' | 'accountingCode' | 'lineDate' | 'startDate' | 'retinues'
> &
  Pick<ConsumeLine, 'lineId' | 'acntDeptIdName' | 'temReimburseAccountings'> &
  Partial<Omit<ConsumeLine, 'invoiceTax' | 'fileIds'>> & { invoiceTax: string | number }
