// The icons and colours for the states of loans, claims and matters, and the states in which the applicant can withdraw
// or resubmit them.
import { isOneOf } from '../codes/code'
import { LoanState } from '../codes/loans'
import { tones } from '../tones'

/** The icon and colour of a state. */
export interface Look {
  icon?: string
  color: string
}

export const looks = {
  approval: { icon: 'assets:status_sp.png', color: tones.active },
  payment: { icon: 'assets:status_zf.png', color: tones.money },
  repayment: { icon: 'assets:status_hk.png', color: tones.active },
  rejected: { icon: 'assets:status_bh.png', color: tones.danger },
  settled: { color: tones.quiet },
} satisfies Record<string, Look>

/**
 * Returns whether the applicant can withdraw a loan, a claim or a matter: only while no approver has decided on it.
 * `checkBy` is the approver who made the latest decision, empty if there is none. False if `state` is undefined.
 *
 * `state` can also be a `ClaimState` or a `MatterState`: their codes for these states are the same as in `LoanState`.
 */
export const canWithdraw = (state: LoanState | undefined, checkBy?: string): boolean =>
  isOneOf(state, LoanState.draft, LoanState.open, LoanState.passedOn) && !checkBy

/**
 * Returns whether an approver has rejected a loan or a claim, so that the applicant can resubmit it. False if `state`
 * is undefined. `state` can also be a `ClaimState`: its codes for these states are the same as in `LoanState`.
 */
export const isRejected = (state: LoanState | undefined): boolean =>
  isOneOf(state, LoanState.sentBack, LoanState.rejected)
