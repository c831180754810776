// Reimbursements.
import type { CodeOf } from './code'

export const ClaimState = {
  draft: '10',
  /** waits for the first approver */
  open: '20',
  /** approved by one approver, waits for the next */
  passedOn: '22',
  toPay: '24',
  /** This code and the next both mean "rejected": the applicant can resubmit the claim. */
  sentBack: '26',
  rejected: '28',
  paying: '30',
  settled: '90',
  voided: '95',
} as const
export type ClaimState = CodeOf<typeof ClaimState>

/** Types of claims (REIM_TYPE): for business trips, entertaining guests, local transport, and everyday office costs. */
export const ClaimType = { travel: '10', guests: '20', localTravel: '30', daily: '40' } as const
export type ClaimType = CodeOf<typeof ClaimType>
