// Travel allowances as the claimant and his approver correct them.
import type { Allowance } from '@/shared/records/claim'
import type { ClaimChannels } from '@/shared/tables/claims'

/**
 * What is paid: the amount that an approver grants, also none at all, else the one applied for. Nothing where neither is
 * known.
 */
export const payableAmount = ({
  realTravelAllewanAmount,
  travelAllewanAmount,
}: Allowance): number | undefined =>
  [Number(realTravelAllewanAmount || NaN), travelAllewanAmount].find((amount) => !Number.isNaN(amount))

/** The rows after what the editor has told of one. */
export function withChange(records: Allowance[], change: ClaimChannels['allowance']): Allowance[] {
  const { type, editIndex, updateParams } = change
  const place = Number(editIndex)
  const news = updateParams ? [updateParams] : []
  if (type === 'insert') return [...records, ...news]
  if (type !== 'delete' && !news.length) return records
  return records.flatMap((record, at) => (at === place ? news : record))
}
