// What the phone has to know of the pages: those that it opens itself, and where they keep what it reads. It is told
// at its start.
import type { AppLists } from './types'

export interface PageConfig {
  /** where a user signs in */
  signIn: string
  /** the same, to tell him that another window has ended his session, signing out or in */
  ended: Record<'out' | 'in', string>
  /** the page that lies beneath all others */
  home: string
  /** where a taxi is called */
  taxi: string
  /** the addresses of the app's own lists */
  lists: { [Name in keyof AppLists]: (given: AppLists[Name]) => string }
  /** the storage keys of what a list hands to a form, by the kind of the form */
  drafts: Record<'travel' | 'reim' | 'loan', string>
}

export const pageConfig = {} as PageConfig
