// How the server has answered.
import type { CodeOf } from './code'

export const RetCode = {
  ok: '200',
  /** it says why */
  refused: '400',
  signedOut: '401',
  /** it may have acted all the same */
  failed: '500',
  /** it wants to be told that the user means it: somebody has booked this flight already */
  needsConfirmation: '501',
  /** there is nothing under what was asked for: an invoice, hotels */
  notFound: '600',
  /** there was no answer, or none that can be read */
  noResponse: '',
} as const
export type RetCode = CodeOf<typeof RetCode>
