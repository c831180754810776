// Reimbursements.
import type { ClaimState, ClaimType } from '../codes/claims'
import type { Application } from './approval'
import type { ConsumeLine, Consumer } from './line'

/** The travel allowance of one person for one trip. */
export interface Allowance {
  /** missing in rows that the user has added */
  recordId?: string
  userId: string
  userName: string
  /** departures of the outward and the return journey, "" if there is none */
  travelStartTime: string
  travelBackTime: string
  travelAllewanDays: number
  travelAllewanAmount: number
  /** the amount that the approver has set: the text "0" for zero, "" or the number 0 if they have set none */
  realTravelAllewanAmount: number | string
  /** allowance for one day */
  travelStandard: number
}

export interface Claim extends Required<Application> {
  reimNo: string
  reimType: ClaimType
  reimStatus: ClaimState
  businessNature: string
  businessNatureName: string
  customer: string
  attendNumber: number | ''
  retinues?: Consumer[]
  /** the consumption records as they were when the claim was submitted */
  reimLines?: ConsumeLine[]
  lineCount: number
  /** receipts of the claim itself, not of its records; `resourcePath` is the picture's file key */
  reimFiles: { fileId: string; resourcePath: string }[]
  userTravelRecords: Allowance[]
  /** the loans that the claim offsets */
  loans: { loanNo: string }[]
  /** total of the records paid by the employee */
  personalAmount: number
  /** total of the records paid by the company */
  officialAmount: number
  /** the part that repays the offset loans */
  repayAmount: number
  /** the amount that is paid out */
  actualAmount: number
  totalAmount: number
  /** email address of the signed-in user, who may not be the applicant */
  mail: string
}

/** A rejected claim for the form that resubmits it. `reimLines` are its records as they are now. */
export type RejectedClaim = Pick<
  Claim,
  | 'reimNo'
  | 'reimType'
  | 'customer'
  | 'attendNumber'
  | 'retinues'
  | 'reimLines'
  | 'acntDeptId'
  | 'acntUnitId'
  | 'applyDesc'
  | 'businessNature'
  | 'businessNatureName'
  | 'reimFiles'
> & {
  loanNo: string
  /** records that can't be claimed any more, as they were in the rejected claim */
  lostLines?: ConsumeLine[]
}

export type ListedClaim = Pick<
  Claim,
  'reimNo' | 'reimType' | 'reimStatus' | 'applyTime' | 'totalAmount' | 'actualAmount' | 'checkBy'
>
