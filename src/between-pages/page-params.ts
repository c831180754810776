import type { Role } from '#domain/codes/approvals'
import type { CodeOf } from '#domain/codes/code'
import type { Flag } from '#domain/codes/flags'

/** The value of a page parameter. The page reads it as a text. */
export type ParamValue = string | number

/** The parameters of the detail pages of loans, claims and trips. */
export interface ApplicationParams {
  /** number of the application */
  no: ParamValue
  /** whether the user is to decide on the application or only to read it; missing for the applicant */
  role?: Role
  /** "msg": opened only to read, usually from a message; "done": opened from the result page of the form */
  from?: 'msg' | 'done'
  /** id of the approver's task */
  taskId?: ParamValue
  /** index of the task's row in the approver's list */
  index?: ParamValue
  type?: FormParams['type']
  status?: ParamValue
}

/** The parameters of the forms of loans, claims and trips. */
export interface FormParams {
  /** "1" if the user resubmits a rejected application. The form then opens with the data of that application. */
  edit?: typeof Flag.yes
  /** where the user has tapped 重新填报: in a list, or on the page of the rejected application */
  type?: 'list' | 'detail'
}

/** Values of the page parameter `selected`, which names the tab that a page shows first. */
export const firstTabs = {
  approvals: { waiting: 'tab0' },
  applications: { loan: 'tab0', claim: 'tab1', trip: 'tab2' },
  claims: { underWay: 'tab1' },
  matters: { underWay: 'tab1' },
} as const
export type FirstTab<Host extends keyof typeof firstTabs> = CodeOf<(typeof firstTabs)[Host]>

/** The message that updates the badge of a tab. `count` is the number of orders or applications in this tab. */
export interface BadgeCountRecord {
  result?: {
    /** the index of the tab: "1" for the second tab */
    index: string
    count: number | string
    /** when the count was requested (`performance.now()`), so that an older count doesn't replace a newer one */
    requestedAt?: number
  }
}
