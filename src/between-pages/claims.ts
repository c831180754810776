// Storage keys, channels and page parameters for reimbursement claims.
import type { ApplicationTab } from '#domain/codes/approvals'
import type { LineRef } from '#domain/operations/claims'
import type { Allowance, RejectedClaim } from '#domain/records/claim'
import type { PassedLine } from '#domain/records/line'
import type { ApplicationSent } from './codes'
import type { ChosenPicture } from './invoices'
import type { ApplicationParams, BadgeCountRecord, FirstTab, FormParams, ParamValue } from './page-params'

export interface ClaimStorage {
  /** the rejected claim that the user resubmits: the claim form opens with its data */
  expense: RejectedClaim
  /** the ids of the consumption records in the claim form; no page reads this key */
  reimline: LineRef[]
  // The dates that a record editor may take over for a stay. The claim form clears them, and no page reads them.
  startDate: string
  endDate: string
  /** The loans that are chosen in the claim form. The page `bill-list` ticks them when it opens. */
  billList: LoanOffset[]
  /** the travel allowance that the page `edit-travel-allowance` edits, `{}` for a new one */
  travelAllowanceDetail: Partial<Allowance>
}

export interface ClaimChannels {
  bill:
    | {
        /** the consumption records that the user has chosen for a claim */
        result: PassedLine[]
        /** how many records the list loads when the claim form opens it again; "" for the first ten */
        limit: string
      }
    /** the line that was edited in the widget `add-xf`; the claim form ignores this message */
    | { result?: undefined; index: string | number; p: object }
  /** a consumption record that was edited (`p`), and its index in the list that opened the editor */
  updateconsume: { index: string; p: PassedLine }
  /** the ids of consumption records that were deleted */
  deletebill: { result: { lineIds: string[] } }
  /** the loans that were chosen for the claim */
  loan: LoanOffset[]
  /** the receipt pictures that were chosen for the claim */
  billpost: ChosenPicture[]
  /** A travel allowance was added, changed or deleted in its editor. */
  allowance: {
    /** "unsure": an approver's change may have been saved, so the claim's page reloads */
    type: 'insert' | 'update' | 'delete' | 'unsure'
    editIndex: string
    /** the allowance after the change; missing for "delete" and "unsure" */
    updateParams?: Allowance
    /** the amount that the claim pays out after an approver's change of the allowance; otherwise "" or missing */
    actualAmount?: number | ''
  }
  /** A claim was withdrawn or resubmitted. If `no` is set, the page of the claim with this number closes. */
  deleteexpense: { result: 'expense'; no?: string }
  reimcount: BadgeCountRecord
}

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

/** A loan that is repaid by a claim. */
export interface LoanOffset {
  loanNo: string
  /** the amount of the loan that the claim can offset: "1000.00" */
  loanAmount: string
}
