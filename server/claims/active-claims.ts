// What a claim holds can't be claimed a second time: its records, its receipts, and what it takes from loans. One that
// was rejected or taken back still shows all of it, and holds nothing.
import { claimStates } from '../../src/shared/states/claims'
import { claimsWithLine } from '../look-ups'
import type { ClaimRow, Tables } from '../tables'

export const isActiveClaim = ({ reimStatus }: ClaimRow): boolean => claimStates[reimStatus].holds

/** The claim that holds a record. */
export const activeClaimOf = (tables: Tables, lineId: string): ClaimRow | undefined =>
  claimsWithLine(tables, lineId).find(isActiveClaim)
