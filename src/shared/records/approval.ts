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
  /**
   * when the flight or hotel order was created: the time limit for its approval starts then; missing for other tasks
   */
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

/**
 * The filter of an approver's two lists. The period from `start` to `end` applies to the time of the application in the
 * list of waiting tasks, and to the time of the decision in the list of decided tasks.
 */
export interface ApprovalFilter {
  /** first day of the period, "" without a limit */
  start: string
  /** last day of the period, "" without a limit */
  end: string
  /** whether the user has tapped 清空 before they confirmed the filter */
  clear: boolean
  /** the applicant's name or a part of it, "" for all applicants */
  query: string
  /** the applicants' department; "" for all, or if `orgId` is set */
  deptId: string
  /** the applicants' company; "" for all, or if `deptId` is set */
  orgId: string
}
