// Travel allowances, which the applicant and the approver can correct.
import type { Allowance } from '@/shared/records/claim'
import type { ClaimChannels } from '@/shared/tables/claims'

/**
 * Returns the amount that is paid: the one that the approver has granted, which may be 0, or else the requested one.
 * Returns `undefined` if neither is known.
 */
export const payableAmount = ({
  realTravelAllewanAmount,
  travelAllewanAmount,
}: Allowance): number | undefined =>
  [Number(realTravelAllewanAmount || NaN), travelAllewanAmount].find((amount) => !Number.isNaN(amount))

/**
 * Returns a claim's allowances with a change that the page `edit-travel-allowance` has sent: a row is added, replaced
 * or deleted. The type "unsure" changes nothing.
 */
export function withChange(records: Allowance[], change: ClaimChannels['allowance']): Allowance[] {
  const { type, editIndex, updateParams } = change
  const changed = updateParams ? [updateParams] : []
  if (type === 'insert') return [...records, ...changed]
  if (type !== 'delete' && !changed.length) return records
  return records.flatMap((record, index) => (index === Number(editIndex) ? changed : record))
}
