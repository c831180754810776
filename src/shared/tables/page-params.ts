import type { Role } from '../codes/approvals'
import type { CodeOf } from '../codes/code'
import type { Flag } from '../codes/flags'

/** The value of a page parameter. The page reads it as a text. */
export type ParamValue = string | number

/** The parameters of the detail pages of loans, claims and trips. */
export interface ApplicationParams {
  /** number of the application */
  no: ParamValue
  /** missing for the applicant */
  role?: Role
  /** "msg": opened from a message, only to read; "done": opened from the result page of the form */
  from?: 'msg' | 'done'
  /** the approver's task, and the index of its row in their list */
  taskId?: ParamValue
  index?: ParamValue
  type?: FormParams['type']
  status?: ParamValue
}

/** The parameters of the forms of loans, claims and trips. */
export interface FormParams {
  /** The form resubmits a rejected application, and opens with its data. */
  edit?: typeof Flag.yes
  /** where the user has chosen to resubmit: in a list, or on the application's own page */
  type?: 'list' | 'detail'
}

/** The tabs with which tab hosts can open, as values of their parameter `selected`. */
export const firstTabs = {
  approvals: { waiting: 'tab0' },
  applications: { loan: 'tab0', claim: 'tab1', trip: 'tab2' },
  claims: { underWay: 'tab1' },
  matters: { underWay: 'tab1' },
} as const
export type FirstTab<Host extends keyof typeof firstTabs> = CodeOf<(typeof firstTabs)[Host]>
