// Reimbursement claims, and the travel allowances that they contain.
import type { ClaimState, ClaimType } from '../codes/claims'
import type { Application } from './approval'
import type { ConsumeLine, Consumer } from './line'

/** The travel allowance of one person for one trip. */
export interface Allowance {
  /** missing for an allowance that was entered by hand and isn't submitted yet */
  recordId?: string
  userId: string
  userName: string
  /** when the outward journey departs, "" if the trip has none */
  travelStartTime: string
  /** when the return journey departs, "" if the trip has none */
  travelBackTime: string
  travelAllewanDays: number
  travelAllewanAmount: number
  /**
   * The amount to which the approver has changed the allowance. The text "0" stands for zero, but "" and the number 0
   * stand for no change.
   */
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
  /**
   * Pictures of receipts that belong to the claim itself, not to one of its records. `resourcePath` is a picture's key
   * on the server.
   */
  reimFiles: { fileId: string; resourcePath: string }[]
  userTravelRecords: Allowance[]
  /** the loans that the claim offsets */
  loans: { loanNo: string }[]
  /** total of the records paid by the employee */
  personalAmount: number
  /** total of the records paid by the company */
  officialAmount: number
  /** the part of the claimed amount that repays loans and isn't paid out */
  repayAmount: number
  /** the amount that is paid out to the applicant */
  actualAmount: number
  /** total of all records and the travel allowances */
  totalAmount: number
  /** email address of the signed-in user, not of the applicant */
  mail: string
}

/**
 * A rejected claim, for the form that resubmits it. `reimLines` has only the consumption records that can be claimed
 * again.
 */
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
  /** records that can't be claimed again: they were deleted, handed over to a colleague, or put into another claim */
  lostLines?: ConsumeLine[]
}

export type ListedClaim = Pick<
  Claim,
  'reimNo' | 'reimType' | 'reimStatus' | 'applyTime' | 'totalAmount' | 'actualAmount' | 'checkBy'
>
