// The pages that the phone opens itself, and the storage keys that it reads. `startPhone` sets them.
import type { AppLists } from './types'

export interface PageConfig {
  /** a path without parameters, such as "login-mv" */
  signIn: string
  /**
   * the addresses of the sign-in page with a notice: `out` if the user has signed out in another window, `in` if
   * another user has signed in there
   */
  ended: Record<'out' | 'in', string>
  /** a path without parameters, such as "components/main/main-mv" */
  home: string
  /** the address of the taxi page */
  taxi: string
  /** functions that return the address of a list: `lists.orderList(params)` for the orders */
  lists: { [Name in keyof AppLists]: (params: AppLists[Name]) => string }
  /** the storage key of the application that the user resubmits, by kind: `reim` is for claims */
  drafts: Record<'travel' | 'reim' | 'loan', string>
}

export const pageConfig = {} as PageConfig
