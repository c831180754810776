// The records, receipts and loan amounts of an active claim can't be in another claim. A rejected or void claim still
// shows them, but they can be claimed again.
import { claimStates } from '../../src/shared/states/claims'
import { claimsWithLine } from '../look-ups'
import type { ClaimRow, Tables } from '../tables'

/** Returns whether a claim is neither rejected nor void. */
export const isActiveClaim = ({ reimStatus }: ClaimRow): boolean => claimStates[reimStatus].isActive

/** Returns the active claim that contains a consumption record, undefined if there is none. */
export const activeClaimOf = (tables: Tables, lineId: string): ClaimRow | undefined =>
  claimsWithLine(tables, lineId).find(isActiveClaim)
