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
  /** the picture's key on the server; `utils.pictureAddress` returns its address */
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
  /** id of the checked invoice from which the record was created, "" if it was created without an invoice */
  invoiceId: string
  /** The cost kind. Each kind uses only some of the fields below: see `hasField` in `domain/rules/claims/fields`. */
  reimItem: CostKind
  reimAmount: number
  /**
   * The day of the expense: "2024-05-01"; "" for hotel stays. Flights, trains and coaches have the time of departure:
   * "2024-05-01 08:30:00".
   */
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
  /** `locked` locks the dates, the payer, the cost kind and the amount */
  modifyState: ChangeState
  /** `locked` locks only the cost kind */
  modifyItemState: ChangeState
  /** `open` lets the user change the amount even if `modifyState` is `locked` */
  modifyAmountState?: ChangeState
  autoStatus: AutoState
  delegateStatus: Delegation
  fillState: FillState
  /** number of the active claim that contains the record, "" if there is none */
  reimNo: string
}

/** The fields of a consumption record that the client sends to save it. */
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
  /** the tax as a text with two decimals, "" without a tax */
  invoiceTax: string
  fileIds: Pick<LinePicture, 'fileId' | 'resourcePath'>[]
  /** for each accounting row the code of the chosen value, "" if none is chosen */
  accountingCode: string[]
}

/** A consumption record that pages pass to each other. After an edit, it may lack fields that only the server sets. */
export type PassedLine = Omit<
  LineInput,
  'invoiceTax' | 'accountingCode' | 'lineDate' | 'startDate' | 'retinues'
> &
  Pick<ConsumeLine, 'lineId' | 'acntDeptIdName' | 'temReimburseAccountings'> &
  Partial<Omit<ConsumeLine, 'invoiceTax' | 'fileIds'>> & { invoiceTax: string | number }
