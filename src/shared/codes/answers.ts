// How the server has answered.
import type { CodeOf } from './code'

export const answered = {
  yes: '200',
  /** it says why */
  no: '400',
  signedOut: '401',
  /** it may have acted all the same */
  failed: '500',
  /** it wants to be told that the user means it: somebody has booked this flight already */
  inDoubt: '501',
  /** there is nothing under what was asked for: an invoice, hotels */
  notFound: '600',
  /** there was no answer, or none that can be read */
  none: '',
} as const
export type Answered = CodeOf<typeof answered>
