// What crosses between pages, phone and server for reimbursements.
import type { ApplicationTab } from '../codes/approvals'
import type { Allowance, Claim, Refill } from '../records/claim'
import type { ChosenPicture } from '../records/invoice'
import type { HandedLine } from '../records/line'
import type { LoanOffset } from '../records/loan'
import type { OrderCountRecord, UserRefRecord } from '../records/shared'
import type { ApplicationGiven, FormGiven, Given, TabGiven } from './given'

type LineRef = Pick<HandedLine, 'lineId'>

/** What is sent with each operation; what it answers stands beside the records. */
export interface ClaimRequests {
  travelNatureQuery: undefined
  /** asks for the travel allowance that these records give */
  reimGetCount: { reimLines: LineRef[] }
  reimAdd: Pick<
    Claim,
    | 'reimNo'
    | 'reimType'
    | 'customer'
    | 'attendNumber'
    | 'acntUnitId'
    | 'acntDeptId'
    | 'businessNature'
    | 'reimFiles'
  > & {
    /** the rejected claim that this one replaces, "" for a new one */
    origApplyNo: string
    /** what is left to claim after the loans */
    reimAmount: number
    remarks: string
    loanNos: string[]
    reimLines: LineRef[]
    retinues: UserRefRecord[]
    startDate: ''
    endData: ''
    temUserTravelRecords: Allowance[]
    /** only what a refill brought with it */
    loanNo?: string
  }
  reimQuery: { page: number; limit: number; state: ApplicationTab }
  reimCount: undefined
  reimGet: { reimNo: string }
  reimRefill: { reimNo: string }
  reimWithDraw: { reimNo: string }
  /** sends the claim as a document */
  getReimByApp: { email: string; reimNo: string }

  // No page calls this.
  reimApproval: undefined
}

/** Records under their storage key. */
export interface ClaimStorage {
  /** the rejected claim that is filled in again */
  expense: Refill
  /** the records of the form under way */
  reimline: LineRef[]
  /** the stay that a new record of the form starts with */
  startDate: string
  endDate: string
  /** the loans that are already chosen */
  billList: LoanOffset[]
  /** empty for a new row */
  travelAllowanceDetail: Partial<Allowance>
}

/** Messages by their channel. */
export interface ClaimChannels {
  /** the records that were chosen for the form, or one line that was typed alone */
  bill: { result: HandedLine[]; limit: string } | { result?: undefined; index: string | number; p: object }
  /** a record that was edited, with its place in the list that opened the editor */
  updateconsume: { index: string; p: HandedLine }
  deletebill: { result: { lineIds: string[] } }
  loan: LoanOffset[]
  billpost: ChosenPicture[]
  allowance: {
    /** "unsure" when nobody knows whether the server has kept a correction */
    type: 'insert' | 'update' | 'delete' | 'unsure'
    editIndex: string
    /** absent after a deletion */
    updateParams?: Allowance
    /** what is paid out now that the approver has changed the row */
    actualAmount?: number | ''
  }
  /** a claim was submitted anew or withdrawn: lists load again, and the page of `no` closes */
  deleteexpense: { result: 'expense'; no?: string }
  reimcount: OrderCountRecord
}

/** What each page is opened with. */
export interface ClaimPages {
  'components/expense/bill-list': { count: Given }
  /** `from` names the kind of application: 0 a loan, 1 a claim, 2 a trip */
  'components/expense/done': { from: '0' | '1' | '2'; no: Given; type?: FormGiven['type'] }
  'components/expense/edit-travel-allowance': {
    index?: Given
    type?: 'insert' | 'update'
    detailtype?: 'approval'
  }
  'components/expense/expense': Record<never, never>
  'components/expense/expense-detail': ApplicationGiven & { reim?: Given }
  'components/expense/expense-main': { selected?: TabGiven; count?: Given }
  'components/expense/expense-search': { status: ApplicationTab }
  'components/expense/loan': Record<never, never>
  'components/expense/normal': FormGiven & { from?: 'consume'; limit?: Given }
}
