// What loans, claims and matters have in common on their way: how their states look, and what an applicant can do.
import { isOneOf } from '../codes/code'
import { LoanState } from '../codes/loans'
import { tones } from '../tones'

export interface Look {
  icon?: string
  color: string
}

export const looks = {
  approval: { icon: 'assets:status_sp.png', color: tones.active },
  payment: { icon: 'assets:status_zf.png', color: tones.money },
  repayment: { icon: 'assets:status_hk.png', color: tones.active },
  refusal: { icon: 'assets:status_bh.png', color: tones.danger },
  settled: { color: tones.quiet },
} satisfies Record<string, Look>

/** It can be taken back until somebody has decided. All kinds call these states by the same codes. */
export const isOpen = (state: LoanState | undefined, checkBy?: string): boolean =>
  isOneOf(state, LoanState.draft, LoanState.open, LoanState.passedOn) && !checkBy

/** It was sent back, and can be filled in anew. */
export const isSentBack = (state: LoanState | undefined): boolean =>
  isOneOf(state, LoanState.sentBack, LoanState.refused)
