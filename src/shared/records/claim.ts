// Reimbursements.
import type { ClaimState, ClaimType } from '../codes/claims'
import type { Application } from './approval'
import type { ConsumeLine, Consumer } from './line'

/** The travel allowance of one person on one journey. */
export interface Allowance {
  /** absent on a row that the user has added */
  recordId?: string
  userId: string
  userName: string
  /** "" while the journey has no way there, or no way back */
  travelStartTime: string
  travelBackTime: string
  travelAllewanDays: number
  travelAllewanAmount: number
  /** what the approver grants, "" until then; nothing at all is the text "0" */
  realTravelAllewanAmount: number | string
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
  /** the records as they were when the claim was submitted */
  reimLines?: ConsumeLine[]
  lineCount: number
  /** its own receipts, beside those of its records; `resourcePath` is the file key of the picture */
  reimFiles: { fileId: string; resourcePath: string }[]
  userTravelRecords: Allowance[]
  /** the loans that it offsets */
  loans: { loanNo: string }[]
  personalAmount: number
  officialAmount: number
  repayAmount: number
  /** what is paid out */
  actualAmount: number
  totalAmount: number
  /** the reader's own address */
  mail: string
}

/** A rejected claim, to be filled in again. */
export type Refill = Pick<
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
  /** records that it had and that can't be claimed any more, as they were */
  lostLines?: ConsumeLine[]
}

export type ListedClaim = Pick<
  Claim,
  'reimNo' | 'reimType' | 'reimStatus' | 'applyTime' | 'totalAmount' | 'actualAmount' | 'checkBy'
>
