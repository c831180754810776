// Applications on their way through approval.
import type { ApplyType, FlightTask } from '../codes/approvals'

/** What a loan, a claim and a matter have in common. */
export interface Application {
  applyBy: string
  applyUser?: { userId: string; realName: string }
  applyTime?: string
  applyDesc: string
  acntUnitId: string
  acntDeptId: string
  /** the rejected application that this one submits anew */
  lastApply?: string
  checkBy?: string
  checkTime?: string
  checkDesc?: string
}

/** A row of the lists of approvals that wait for the user or that he has decided. */
export interface ApprovalTask {
  applyNo: string
  applyType: ApplyType
  extAttr?: FlightTask
  taskId: string
  applyUser?: { userId: string; realName: string }
  applyTime: string
  /** since when the time for a decision runs */
  createAt?: string
  applyStatus: string
  /** the code of the application's own type, as of a loan's use */
  applyUse?: string
  payAmount?: number
  totalAmount?: number
  /** what its loans take of a claim */
  repayAmount?: number
  /** the route of a flight: 北京-上海 */
  summary?: string
  endTime?: string
}

/** What narrows the lists of approvals. */
export interface ApprovalFilter {
  /** days, "" without one */
  start: string
  end: string
  clear: boolean
  /** the applicant's name */
  query: string
  deptId: string
  orgId: string
}
