// Records that pages pass to each other through storage, channels and widgets.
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

/** The company's code tables, each with the type of its codes. */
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
/** The codes in a code table. */
export type CodeIn<Table extends CodeTable> = CodeTables[Table]

/** The names of codes. The key `""` is allowed too, for fields without a code, and has no name. */
export type CodeNames<Code extends string> = Partial<Record<Code, string>> & { ''?: undefined }

/** Storage `code`: the names of all codes, by table and code. */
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

/** A department to which costs are charged: storage `deptInfo` and `feepartInfo`. */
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
  /** background colour of the traveller's name: it shows whether they exceed the travel standard */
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

/** The result of the department pickers. */
export interface DeptChoiceRecord {
  result?: { deptName: string; deptId: string }
}

/** The result of the company picker. */
export interface OrgChoiceRecord {
  result?: { orgName: string; orgId: string }
}

/**
 * The count for the badge of the tab at `index`. `requestedAt` is the time of the request, by `performance.now()`:
 * several pages request counts, and an older count doesn't replace a newer one.
 */
export interface OrderCountRecord {
  result?: { index: string; count: number | string; requestedAt?: number }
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

/** The result of the picker for accounting values. An empty name clears the row. */
export interface AccountingChoiceRecord {
  /** the accounting type, and the index of its row when the picker was opened */
  type: string
  index: string
  item: { name: string; code: string }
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
  /** despite the name, whether the step is finished */
  deleteReason?: StepState
  nodeExecutorId?: StepExecutor
}

/** A step in the timeline of an approval. */
export interface FlowStepRecord {
  title: string
  desc?: string
  date?: string
  bgcolor: string
  nodeExecutorId?: string
  /** gaps above and below the line beside the title, space below the step, and width of the line (1 for the default) */
  top: number
  bottom: number
  pb: number
  width: number
}

/** A row of a price list. */
export interface PriceLineRecord {
  label: string
  des: string
  money: string
}

/** The digits of a remaining time: tens and ones of the minutes (`ms`, `me`) and of the seconds (`ss`, `se`). */
export interface CountDownRecord {
  show: boolean
  ms: number
  me: number
  ss: number
  se: number
}

/**
 * A form that was submitted and whose outcome isn't known yet. Never rename a field: the form may have been stored by
 * an earlier version of the client.
 */
export interface SentForm {
  /** serial number of the form; another text for the few forms without one */
  no: string
  /** the form as the user saw it, in JSON: the same text again is a retry */
  text: string
  /** when the form was sent, in milliseconds */
  time: number
  /**
   * The request got a response or was never sent: if the server doesn't have the form by now, it won't arrive later.
   */
  isAnswered?: boolean
  /** The user has been told that the outcome is unknown. */
  isTold?: boolean
  /** number of the flight order, for a change or refund of its tickets */
  of?: string
}
