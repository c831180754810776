// Travel allowances, which the applicant and the approver can correct.
import type { Allowance } from '@/shared/records/claim'
import type { ClaimChannels } from '@/shared/tables/claims'

/**
 * Returns the amount of an allowance that is paid: the amount that the approver has set, which may be 0, or else the
 * requested one. Returns `undefined` if neither is known.
 */
export const payableAmount = ({
  realTravelAllewanAmount,
  travelAllewanAmount,
}: Allowance): number | undefined =>
  [Number(realTravelAllewanAmount || NaN), travelAllewanAmount].find((amount) => !Number.isNaN(amount))

/**
 * Returns the allowances of a claim after the page `edit-travel-allowance` has added, changed or deleted one. `change`
 * is the result of that page. If its type is "unsure", returns `records` unchanged: the server may or may not have
 * saved the approver's correction, so reload the claim.
 */
export function withChange(records: Allowance[], change: ClaimChannels['allowance']): Allowance[] {
  const { type, editIndex, updateParams } = change
  const changed = updateParams ? [updateParams] : []
  if (type === 'insert') return [...records, ...changed]
  if (type !== 'delete' && !changed.length) return records
  return records.flatMap((record, index) => (index === Number(editIndex) ? changed : record))
}
