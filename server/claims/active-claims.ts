// An active claim reserves its records, invoices and loan amounts: no other claim can contain them until the claim is
// rejected or void. Pictures that are no invoice aren't reserved.
import { claimStates } from '#domain/states/claims'
import type { ClaimRow, Tables } from '../tables'

/** Returns whether a claim is neither rejected nor void. */
export const isActiveClaim = ({ reimStatus }: ClaimRow): boolean => claimStates[reimStatus].isActive

/** Returns the active claim that contains a consumption record, undefined if there is none. */
export const activeClaimOf = ({ claims }: Tables, lineId: string): ClaimRow | undefined =>
  claims.find((claim) => isActiveClaim(claim) && claim.reimLines.some((line) => line.lineId === lineId))
