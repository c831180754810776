// API operations for claims (报销单). The server calls a claim `reim`.
import type { ApplicationTab } from '../codes/approvals'
import type { Allowance, Claim, ListedClaim, RejectedClaim } from '../records/claim'
import type { PassedLine } from '../records/line'
import type { Paged } from '../records/response'
import type { UserRefRecord } from '../records/shared'
import { operation } from './operation'

export type LineRef = Pick<PassedLine, 'lineId'>

export const claims = {
  travelNatureQuery: operation<undefined, { items: { natureId: string; natureName: string }[] }>(
    '/kvt-tem/tem/travel/nature/query_app',
  ),
  /** returns the travel allowance for the consumption records `reimLines` */
  reimGetCount: operation<{ reimLines: LineRef[] }, { allowanceAmount: number; detail: Allowance[] }>(
    '/kvt-tem/tem/reim/get_amount',
  ),
  reimAdd: operation<
    Pick<Claim, 'reimNo' | 'reimType' | 'customer' | 'acntUnitId' | 'acntDeptId' | 'businessNature'> & {
      /** number of the rejected claim that is resubmitted, "" for a new claim */
      origApplyNo: string
      /** how many people took part. The server reads this field only in claims for entertaining guests. */
      attendNumber: number | string
      /** the amount to be paid out, after the loans are offset */
      reimAmount: number
      remarks: string
      loanNos: string[]
      reimLines: LineRef[]
      reimFiles: { fileId: string }[]
      retinues: UserRefRecord[]
      startDate: ''
      endData: ''
      temUserTravelRecords: Allowance[]
      /** the `loanNo` from the response of `reimRefill`, sent back unchanged */
      loanNo?: string
    }
  >('/kvt-tem/tem/reim/add'),
  reimQuery: operation<{ page: number; limit: number; state: ApplicationTab }, Paged<ListedClaim>>(
    '/kvt-tem/tem/reim/my',
  ),
  reimCount: operation<undefined, { inPrsCount: number; inPrsAmount: number }>('/kvt-tem/tem/reim/count'),
  reimGet: operation<{ reimNo: string }, Claim>('/kvt-tem/tem/reim/get'),
  reimRefill: operation<{ reimNo: string }, RejectedClaim>('/kvt-tem/tem/reim/refill'),
  reimWithDraw: operation<{ reimNo: string }>('/kvt-tem/tem/reim/withdraw'),
  /** sends the claim as a document to the mail address `email` */
  getReimByApp: operation<{ email: string; reimNo: string }>('/kvt-tem/tem/reim/getReimByApp'),

  // The API also has this operation. No page calls it.
  reimApproval: operation<undefined>('/kvt-tem/tem/reim/approve'),
}
