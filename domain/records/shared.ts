// Records that many pages and widgets use, such as people, departments and accounting information.
import type { AccountingState, Requirement } from '../codes/accounting'
import type { StepExecutor, StepResult, StepState } from '../codes/approvals'
import type { ClaimState, ClaimType } from '../codes/claims'
import type { InvoiceKind } from '../codes/invoices'
import type { CostKind } from '../codes/lines'
import type { IdentityType, Sex } from '../codes/people'
import type { Loan, Repay } from './loan'
import type { Message } from './message'
import type { TravelVerdict } from './traveller'
import type { Matter, Trip } from './trip'

interface CodeTables {
  AIRLINES: string
  BIZ_TYPE: Message['bizType']
  CERTIFICATE_TYPE: IdentityType
  INVOICE_KIND: InvoiceKind
  LOAN_STATUS: Loan['loanStatus']
  LOAN_USE: Loan['loanType']
  MATTER_STATUS: Matter['matterStatus']
  MATTER_TYPE: Matter['matterType']
  PAY_TYPE: Repay['repayType']
  REIM_ITEM: CostKind
  REIM_STATUS: ClaimState
  REIM_TYPE: ClaimType
  SHOP_TYPE: string
  TRIP_DIR: Trip['tripDir']
  TRIP_METHOD: Trip['tripMethod']
}
export type CodeTable = keyof CodeTables
/** The type of the codes in a code table: `CodeIn<'REIM_ITEM'>` is `CostKind`. */
export type CodeIn<Table extends CodeTable> = CodeTables[Table]

/** The names of codes, by code: `{ '1': '飞机', '2': '火车' }`. The code "" stands for no choice, and has no name. */
export type CodeNames<Code extends string> = Partial<Record<Code, string>> & { ''?: undefined }

/** The names of all codes: `{ TRIP_METHOD: { '1': '飞机' } }`. */
export type CodeTableRecord = { [Table in CodeTable]?: CodeNames<CodeTables[Table]> }

export interface UserRefRecord {
  userId: string
  userName: string
}

/** A person who was picked as a flight passenger or a hotel guest. */
export interface PassengerRecord extends TravelVerdict {
  userId: string
  name: string
  identityNo: string
  identityType: IdentityType | ''
  birthday: string
  sex: Sex | ''
  phone: string
  /** background colour of the name: red if the person exceeds the travel standard, otherwise blue */
  recentCheckedBg: string
}

/** A colleague who was picked as a companion, consumer or applicant. */
export interface ColleagueRecord {
  userId: string
  userName: string
  orgMsg?: string
  selected?: boolean
  check?: string
  color?: string
}

export interface CityRecord {
  cityName: string
  cityCode: string
}

/**
 * A row of a form's accounting information: an accounting type (`code` and `name`) and the value chosen for it
 * (`accountingCode` and `accountname`).
 */
export interface AccountingRowRecord {
  code: string
  name: string
  remarks?: AccountingState
  extattr1?: Requirement
  accountname?: string
  accountcolor?: string
  fontstyle?: string
  accountingCode?: string
}

/** A row of accounting information on a detail page. */
export interface AccountingViewRecord {
  typeName: string
  accountingName: string
}

/** A step in an application's approval history, as the server returns it. */
export interface ApprovalHistoryRecord {
  name?: string
  assigneeName?: string
  assigneeAdminLvlName?: string
  approveRet?: StepResult
  approveDesc?: string
  startTime?: string
  endTime?: string
  /** despite its name, whether the step is finished */
  deleteReason?: StepState
  nodeExecutorId?: StepExecutor
}
