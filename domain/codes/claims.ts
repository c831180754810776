import type { CodeOf } from './code'

export const ClaimState = {
  draft: '10',
  /** waits for the first approver */
  open: '20',
  /** approved by one approver, waits for the next */
  passedOn: '22',
  toPay: '24',
  /** `sentBack` and `rejected` mean the same: an approver has rejected the claim, and the applicant can resubmit it. */
  sentBack: '26',
  rejected: '28',
  paying: '30',
  settled: '90',
  voided: '95',
} as const
export type ClaimState = CodeOf<typeof ClaimState>

/** Claims for business trips, entertaining guests, local transport, and office costs (code table REIM_TYPE). */
export const ClaimType = { travel: '10', guests: '20', localTravel: '30', daily: '40' } as const
export type ClaimType = CodeOf<typeof ClaimType>
