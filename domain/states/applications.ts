// The states of applications: icons, colours, and whether an application can be withdrawn or resubmitted.
import { isOneOf } from '../codes/code'
import { LoanState } from '../codes/loans'
import type { StateTone } from './status'

/** The icon of a state, and the role of its colour. */
export interface Look {
  icon?: string
  tone: StateTone
}

export const looks = {
  approval: { icon: 'assets:status_sp.png', tone: 'active' },
  payment: { icon: 'assets:status_zf.png', tone: 'money' },
  repayment: { icon: 'assets:status_hk.png', tone: 'active' },
  rejected: { icon: 'assets:status_bh.png', tone: 'danger' },
  settled: { tone: 'quiet' },
} satisfies Record<string, Look>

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
