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

export interface StatusViewRecord {
  name: string
  color: string
}

export interface UserRefRecord {
  userId: string
  userName: string
}

/** The signed-in user as a contact. */
export interface SelfContactRecord {
  userName: string
  phone: string
  postName?: string
}

/** A department to which costs are charged. */
export interface DeptRefRecord {
  id: string
  name: string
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

/** The message in which a department picker sends the chosen department. */
export interface DeptChoiceRecord {
  result?: { deptName: string; deptId: string }
}

/** The message in which the company picker sends the chosen company. */
export interface OrgChoiceRecord {
  result?: { orgName: string; orgId: string }
}

/** The message that updates the badge of a tab. `count` is the number of orders or applications in this tab. */
export interface BadgeCountRecord {
  result?: {
    /** the index of the tab: "1" for the second tab */
    index: string
    count: number | string
    /** when the count was requested (`performance.now()`), so that an older count doesn't replace a newer one */
    requestedAt?: number
  }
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

/**
 * The value that the user has picked for a row of a form's accounting information. An empty `item.name` clears the row.
 */
export interface AccountingChoiceRecord {
  /** code of the accounting type, such as "PROJECT" (项目) */
  type: string
  /** index of the row when the picker was opened; the rows may have changed since */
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
  /** despite its name, whether the step is finished */
  deleteReason?: StepState
  nodeExecutorId?: StepExecutor
}

/** A step in a timeline: a title with a dot, and details below. A vertical line connects all dots. */
export interface FlowStepRecord {
  title: string
  desc?: string
  date?: string
  bgcolor: string
  nodeExecutorId?: string
  /** space above the vertical line: 20 for the first step, where the line starts at the dot, otherwise 0 */
  top: number
  /** space below the vertical line: 20 for the last step, where the line ends at the dot, otherwise 0 */
  bottom: number
  /** padding below the details */
  pb: number
  /** 1 shows the vertical line beside the details, 0 hides the line */
  width: number
}

export interface PriceLineRecord {
  label: string
  des: string
  money: string
}

/** The digits of a countdown, for example 09:58: `ms` is 0, `me` is 9, `ss` is 5 and `se` is 8. */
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
  /** the form's serial number, or the time of submission if this kind of form has no number */
  no: string
  /** the form's contents as JSON, by which a retry is recognised; "" for consumption records and payments */
  text: string
  /** when the form was sent, in milliseconds */
  time: number
  /** true if the request can no longer reach the server: there was a response, or the phone was offline */
  isAnswered?: boolean
  /** true if the user has already been told that the outcome is unknown */
  isTold?: boolean
  /** number of the flight order whose tickets are changed or refunded; missing for other forms */
  of?: string
}
