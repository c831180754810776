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

/** A task in an approver's lists: an application that waits for their decision, or that they have decided. */
export interface ApprovalTask {
  applyNo: string
  applyType: ApplyType
  extAttr?: FlightTask
  taskId: string
  applyUser?: { userId: string; realName: string }
  applyTime: string
  /** when a flight or hotel order was created. The time limit for its approval starts then. */
  createAt?: string
  applyStatus: string
  /** the type of a loan, claim or matter: a `LoanUse`, `ClaimType` or `MatterType` */
  applyUse?: string
  payAmount?: number
  totalAmount?: number
  /** the part of the claimed amount that repays loans and isn't paid out */
  repayAmount?: number
  /** the route of a flight: 北京-上海 */
  summary?: string
  /** when the task was decided */
  endTime?: string
}
