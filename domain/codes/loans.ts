import type { CodeOf } from './code'

export const LoanState = {
  draft: '10',
  /** waits for the first approver */
  open: '20',
  /** approved by one approver, waits for the next */
  passedOn: '22',
  toPay: '24',
  /** `sentBack` and `rejected` mean the same: an approver has rejected the loan, and the applicant can resubmit it. */
  sentBack: '26',
  rejected: '28',
  paying: '30',
  toRepay: '32',
  settled: '90',
  /** won't be repaid */
  writtenOff: '92',
  voided: '95',
} as const
export type LoanState = CodeOf<typeof LoanState>

/** The purpose of a loan (code table LOAN_USE). */
export const LoanUse = { travel: '10', pettyCash: '20', purchase: '30' } as const
export type LoanUse = CodeOf<typeof LoanUse>

export const RepayState = { toRepay: LoanState.toRepay, settled: LoanState.settled } as const
export type RepayState = CodeOf<typeof RepayState>

/** How a loan is repaid: in cash, or by a claim that offsets the loan (code table PAY_TYPE). */
export const RepayWay = { cash: '0', claim: '2' } as const
export type RepayWay = CodeOf<typeof RepayWay>

/** Tabs of the list of the user's repayments. */
export const RepayTab = { all: '0', toRepay: '1', settled: '2' } as const
export type RepayTab = CodeOf<typeof RepayTab>
