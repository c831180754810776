import type { Role } from '../codes/approvals'
import type { CodeOf } from '../codes/code'
import type { Flag } from '../codes/flags'

/** A value in a page's address: it is written as text, and read as text. */
export type ParamValue = string | number

/** What the pages of loans, claims and trips are opened with, and so their composables. */
export interface ApplicationParams {
  no: ParamValue
  /** nothing for whoever has applied */
  role?: Role
  /** msg only reads; done comes from the result page of the form */
  from?: 'msg' | 'done'
  /** the task of whoever has it to decide, and the place of its row in his list */
  taskId?: ParamValue
  index?: ParamValue
  type?: FormParams['type']
  status?: ParamValue
}

/** What their forms are opened with: `edit` fills them in with a rejected application, from a list or its own page. */
export interface FormParams {
  edit?: typeof Flag.yes
  type?: 'list' | 'detail'
}

/** The tabs that hosts can begin with, each with its place as the host's address tells it. */
export const firstTabs = {
  approvals: { waiting: 'tab0' },
  applications: { loan: 'tab0', claim: 'tab1', trip: 'tab2' },
  claims: { underWay: 'tab1' },
  matters: { underWay: 'tab1' },
} as const
export type FirstTab<Host extends keyof typeof firstTabs> = CodeOf<(typeof firstTabs)[Host]>
