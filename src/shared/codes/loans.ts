// Company loans and their repayments.
import type { CodeOf } from './code'

export const LoanState = {
  draft: '10',
  /** waits for the first approver */
  open: '20',
  /** passed by one approver, waits for the next */
  passedOn: '22',
  toPay: '24',
  /** both may be filled in anew */
  sentBack: '26',
  refused: '28',
  paying: '30',
  toRepay: '32',
  settled: '90',
  /** nobody expects the money back */
  writtenOff: '92',
  voided: '95',
} as const
export type LoanState = CodeOf<typeof LoanState>

/** LOAN_USE */
export const LoanUse = { travel: '10', pettyCash: '20', purchase: '30' } as const
export type LoanUse = CodeOf<typeof LoanUse>

/** A repayment has two of the states of its loan. */
export const RepayState = { toRepay: LoanState.toRepay, settled: LoanState.settled } as const
export type RepayState = CodeOf<typeof RepayState>

/** PAY_TYPE: in cash, or by a claim that offsets the loan */
export const RepayWay = { cash: '0', claim: '2' } as const
export type RepayWay = CodeOf<typeof RepayWay>

/** Which of a user's repayments a list shows. */
export const RepayTab = { all: '0', toRepay: '1', settled: '2' } as const
export type RepayTab = CodeOf<typeof RepayTab>
