// The pages that the phone opens itself, and the storage keys that it reads. `startPhone` sets them.
import type { AppLists } from './types'

export interface PageConfig {
  /** the path of the sign-in page */
  signIn: string
  /**
   * the addresses of the sign-in page with a notice that says why the session has ended: the user has signed out in
   * another window (`out`), or another user has signed in there (`in`)
   */
  ended: Record<'out' | 'in', string>
  /** the path of the home page, which is below all other pages */
  home: string
  /** the address of the taxi page */
  taxi: string
  /** functions that return the address of each of the app's own lists, such as the list of orders */
  lists: { [Name in keyof AppLists]: (params: AppLists[Name]) => string }
  /**
   * the storage keys under which a form finds the rejected application that the user resubmits: one key for each kind
   * of application
   */
  drafts: Record<'travel' | 'reim' | 'loan', string>
}

export const pageConfig = {} as PageConfig
