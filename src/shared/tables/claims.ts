// Storage keys, channels and page parameters for reimbursement claims.
import type { ApplicationTab } from '../codes/approvals'
import type { ApplicationSent } from '../codes/pages'
import type { LineRef } from '../operations/claims'
import type { Allowance, RejectedClaim } from '../records/claim'
import type { ChosenPicture } from '../records/invoice'
import type { PassedLine } from '../records/line'
import type { LoanOffset } from '../records/loan'
import type { OrderCountRecord } from '../records/shared'
import type { ApplicationParams, FirstTab, FormParams, ParamValue } from './page-params'

/** Stored records, by their storage key. */
export interface ClaimStorage {
  /** the rejected claim that the claim form resubmits */
  expense: RejectedClaim
  /** the records in the claim form; no page reads this */
  reimline: LineRef[]
  // The next two are the days of a hotel stay, for a new record. The claim form clears them, and no page reads them.
  startDate: string
  endDate: string
  /** the loans that are already chosen for the claim */
  billList: LoanOffset[]
  /** the travel allowance that its editor shows, `{}` for a new one */
  travelAllowanceDetail: Partial<Allowance>
}

/** Messages, by their channel. */
export interface ClaimChannels {
  /**
   * The records that were chosen for the claim form. `limit` is how many rows the list of records had loaded: if the
   * form opens the list again, it loads as many. The widget `add-xf` sends a single line `p` instead.
   */
  bill: { result: PassedLine[]; limit: string } | { result?: undefined; index: string | number; p: object }
  /** an edited record, and the index of its row in the list that opened the editor */
  updateconsume: { index: string; p: PassedLine }
  /** the ids of records that were deleted */
  deletebill: { result: { lineIds: string[] } }
  /** the loans that were chosen for the claim */
  loan: LoanOffset[]
  /** the receipt pictures that were chosen for the claim */
  billpost: ChosenPicture[]
  /** A travel allowance was changed in its editor. The message is for the form or the page of the claim. */
  allowance: {
    /** "unsure" if the approver's correction may or may not have been saved */
    type: 'insert' | 'update' | 'delete' | 'unsure'
    editIndex: string
    /** missing for "delete" and "unsure" */
    updateParams?: Allowance
    /** the amount that the claim pays out after the approver's correction, "" if the allowance stays as it is */
    actualAmount?: number | ''
  }
  /** A claim was withdrawn, or the rejected claim `no` was resubmitted. Lists reload, and the page of `no` closes. */
  deleteexpense: { result: 'expense'; no?: string }
  reimcount: OrderCountRecord
}

/** The parameters of each page. */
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
