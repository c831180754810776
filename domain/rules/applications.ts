import { isOneOf } from '../codes/code'
import { LoanState } from '../codes/loans'

/**
 * Returns whether the applicant can withdraw a loan, a claim or a matter: only until the first approver has decided.
 * `state` can be the state of any of the three: the codes used here are the same. `checkBy` is the approver who made
 * the latest decision, "" or undefined if there is none.
 */
export const canWithdraw = (state: LoanState | undefined, checkBy?: string): boolean =>
  isOneOf(state, LoanState.draft, LoanState.open, LoanState.passedOn) && !checkBy

/**
 * Returns whether an approver has rejected a loan, a claim or a trip application, so that the applicant can resubmit
 * it. `state` can be the state of any of the three: their codes for a rejection are the same.
 */
export const isRejected = (state: LoanState | undefined): boolean =>
  isOneOf(state, LoanState.sentBack, LoanState.rejected)
