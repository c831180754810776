// Reimbursements.
import type { CodeOf } from './code'

export const ClaimState = {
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
  settled: '90',
  voided: '95',
} as const
export type ClaimState = CodeOf<typeof ClaimState>

/** REIM_TYPE: a business trip, a meal with guests, ways within the city, the daily needs of an office */
export const ClaimType = { travel: '10', guests: '20', localTravel: '30', daily: '40' } as const
export type ClaimType = CodeOf<typeof ClaimType>
