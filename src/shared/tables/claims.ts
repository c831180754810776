// What crosses between pages for reimbursements.
import type { ApplicationTab } from '../codes/approvals'
import type { ApplicationSent } from '../codes/pages'
import type { LineRef } from '../operations/claims'
import type { Allowance, Refill } from '../records/claim'
import type { ChosenPicture } from '../records/invoice'
import type { PassedLine } from '../records/line'
import type { LoanOffset } from '../records/loan'
import type { OrderCountRecord } from '../records/shared'
import type { ApplicationParams, FirstTab, FormParams, ParamValue } from './page-params'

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
  bill: { result: PassedLine[]; limit: string } | { result?: undefined; index: string | number; p: object }
  /** a record that was edited, with its place in the list that opened the editor */
  updateconsume: { index: string; p: PassedLine }
  deletebill: { result: { lineIds: string[] } }
  loan: LoanOffset[]
  billpost: ChosenPicture[]
  allowance: {
    /** "unsure" when nobody knows what the server has made of a correction */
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
  'components/expense/bill-list': { count: ParamValue }
  'components/expense/done': { from: ApplicationSent; no: ParamValue; type?: FormParams['type'] }
  'components/expense/edit-travel-allowance': {
    index?: ParamValue
    type?: 'insert' | 'update'
    detailtype?: 'approval'
  }
  'components/expense/expense': Record<never, never>
  'components/expense/expense-detail': ApplicationParams & { reim?: ParamValue }
  'components/expense/expense-main': { selected?: FirstTab<'claims'>; count?: ParamValue }
  'components/expense/expense-search': { status: ApplicationTab }
  'components/expense/loan': Record<never, never>
  'components/expense/normal': FormParams & { from?: 'consume'; limit?: ParamValue }
}
