// The pages that the phone opens itself, and the storage keys that it reads. `startPhone` sets them.
import type { AppLists } from './types'

export interface PageConfig {
  /** the path of the sign-in page, such as "login-mv" */
  signIn: string
  /**
   * the address of the sign-in page that opens when another window has ended the session: `out` if the user has signed
   * out there, `in` if another user has signed in
   */
  ended: Record<'out' | 'in', string>
  /** the path of the home page, such as "components/main/main-mv" */
  home: string
  /** the address of the taxi page, or of a notice if the company has no taxi service */
  taxi: string
  /** functions that return the address of a list: `lists.orderList(params)` for the orders */
  lists: { [Name in keyof AppLists]: (params: AppLists[Name]) => string }
  /**
   * the storage key of the rejected application that the user is resubmitting: a trip application (`travel`), a claim
   * (`reim`) or a loan (`loan`)
   */
  drafts: Record<'travel' | 'reim' | 'loan', string>
}

export const pageConfig = {} as PageConfig
