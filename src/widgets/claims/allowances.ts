// Travel allowances, which the applicant and the approver can correct.
import type { Allowance } from '@/shared/records/claim'
import type { ClaimChannels } from '@/shared/tables/claims'

/**
 * Returns the amount of an allowance that is paid: the amount to which the approver has corrected it, or else the
 * requested amount. Returns `undefined` if neither is known. The text "0" is a correction to zero, but the number 0 is
 * no correction: see `Allowance`.
 */
export const payableAmount = ({
  realTravelAllewanAmount,
  travelAllewanAmount,
}: Allowance): number | undefined =>
  [Number(realTravelAllewanAmount || NaN), travelAllewanAmount].find((amount) => !Number.isNaN(amount))

/**
 * Returns the allowances of a claim after the page `edit-travel-allowance` has added, changed or deleted one. `records`
 * are the allowances before the change, and `change` is the result of the page.
 *
 * If `change.type` is "unsure", returns `records`: it is unknown whether the server has saved the approver's
 * correction, so load the claim again.
 */
export function withChange(records: Allowance[], change: ClaimChannels['allowance']): Allowance[] {
  const { type, editIndex, updateParams } = change
  const changed = updateParams ? [updateParams] : []
  if (type === 'insert') return [...records, ...changed]
  if (type !== 'delete' && !changed.length) return records
  return records.flatMap((record, index) => (index === Number(editIndex) ? changed : record))
}
