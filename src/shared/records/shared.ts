// Records that pages hand to each other through storage, channels and widgets.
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

/** The company's tables of codes, with the codes that each names. */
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
/** What a table names. */
export type CodeIn<Table extends CodeTable> = CodeTables[Table]

/** The names of codes; a field without one has no name. */
export type CodeNames<Code extends string> = Partial<Record<Code, string>> & { ''?: undefined }

/** Storage `code`: the names of all codes, by their table and the code. */
export type CodeTableRecord = { [Table in CodeTable]?: CodeNames<CodeTables[Table]> }

export interface StatusViewRecord {
  name: string
  color: string
}

/** Storage `userInfo`. */
export interface UserRefRecord {
  userId: string
  userName: string
}

/** Storage `passenger`: the signed-in user as a contact. */
export interface SelfContactRecord {
  userName: string
  phone: string
  postName?: string
}

/** A department that bears costs: storage `deptInfo` and `feepartInfo`. */
export interface DeptRefRecord {
  id: string
  name: string
}

/** A traveller picked for a flight or a hotel: storage `checkedUserList`, channel `addperson`. */
export interface PassengerRecord extends TravelVerdict {
  userId: string
  name: string
  identityNo: string
  identityType: IdentityType | ''
  birthday: string
  sex: Sex | ''
  phone: string
  /** the colour of the chip */
  recentCheckedBg: string
}

/** A colleague picked as companion, consumer or applicant. */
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

/** The answer of the department pickers. */
export interface DeptChoiceRecord {
  result?: { deptName: string; deptId: string }
}

/** The answer of the company picker. */
export interface OrgChoiceRecord {
  result?: { orgName: string; orgId: string }
}

/** A count for the badge of one tab, and when it was asked for: several pages count, and one may answer late. */
export interface OrderCountRecord {
  result?: { index: string; count: number | string; asked?: number }
}

/** One row of a form's accounting information: the server's type with the value chosen for it. */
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

/** The answer of the accounting value picker; an empty name clears the row. */
export interface AccountingChoiceRecord {
  /** the type for which it was opened, and the place that its row had then */
  type: string
  index: string
  item: { name: string; code: string }
}

/** A row of accounting information as detail pages show it. */
export interface AccountingViewRecord {
  typeName: string
  accountingName: string
}

/** One node of an application's approval history, as the server tells it. */
export interface ApprovalHistoryRecord {
  name?: string
  assigneeName?: string
  assigneeAdminLvlName?: string
  approveRet?: StepResult
  approveDesc?: string
  startTime?: string
  endTime?: string
  deleteReason?: StepState
  nodeExecutorId?: StepExecutor
}

/** One step of the approval-flow timeline. */
export interface FlowStepRecord {
  title: string
  desc?: string
  date?: string
  bgcolor: string
  nodeExecutorId?: string
  /** where the line begins and ends within the step, the room below it and the line's width */
  top: number
  bottom: number
  pb: number
  width: number
}

/** One line of a price list. */
export interface PriceLineRecord {
  label: string
  des: string
  money: string
}

/** The digits of a remaining time, minutes and seconds. */
export interface CountDownRecord {
  show: boolean
  ms: number
  me: number
  ss: number
  se: number
}

/** What is on its way to the server. */
export interface SentForm {
  no: string
  /** the form as its user saw it */
  text: string
  /** when it went out */
  time: number
  /** the server has answered: what it hasn't done by then, it won't do later */
  isAnswered?: boolean
  /** its user has heard that nobody knows what became of it */
  isTold?: boolean
  /** the order that it belongs to */
  of?: string
}
