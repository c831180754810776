// The pages that the phone opens itself, and the storage keys that it reads. `startPhone` sets them.
import type { AppLists } from './types'

export interface PageConfig {
  /** the path of the sign-in page */
  signIn: string
  /** the address of the sign-in page, with a notice that the session was ended by a sign-out or sign-in elsewhere */
  ended: Record<'out' | 'in', string>
  /** the path of the home page, below all other pages */
  home: string
  /** the address of the taxi page */
  taxi: string
  /** returns the address of each of the app's own lists */
  lists: { [Name in keyof AppLists]: (params: AppLists[Name]) => string }
  /** the storage keys under which other pages store the record that a form opens, by the kind of the form */
  drafts: Record<'travel' | 'reim' | 'loan', string>
}

export const pageConfig = {} as PageConfig
