// Applications that need an approval, and the approver's lists of them.
import type { ApplyType, FlightTask } from '../codes/approvals'

/** The fields that loans, claims and matters have in common. */
export interface Application {
  applyBy: string
  applyUser?: { userId: string; realName: string }
  applyTime?: string
  applyDesc: string
  acntUnitId: string
  acntDeptId: string
  /** number of the rejected application that this one resubmits */
  lastApply?: string
  checkBy?: string
  checkTime?: string
  checkDesc?: string
}

/** A row in an approver's lists: a task that is waiting, or one that they have decided. */
export interface ApprovalTask {
  applyNo: string
  applyType: ApplyType
  extAttr?: FlightTask
  taskId: string
  applyUser?: { userId: string; realName: string }
  applyTime: string
  /** only for a flight or hotel order: when it was created, which starts the time limit for its approval */
  createAt?: string
  applyStatus: string
  /** the type of a loan, claim or matter: a `LoanUse`, `ClaimType` or `MatterType` */
  applyUse?: string
  payAmount?: number
  totalAmount?: number
  /** the part of a claim that repays loans and isn't paid out */
  repayAmount?: number
  /** the route of a flight: 北京-上海 */
  summary?: string
  /** when the task was decided */
  endTime?: string
}

/** The filter of an approver's lists. */
export interface ApprovalFilter {
  /** first day, "" without a limit */
  start: string
  /** last day, "" without a limit */
  end: string
  /** whether the user has cleared the filter before confirming it */
  clear: boolean
  /** the applicant's name */
  query: string
  /** the applicants' department; "" for all, or if `orgId` is set */
  deptId: string
  /** the applicants' company; "" for all, or if `deptId` is set */
  orgId: string
}
