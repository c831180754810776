import type { Allowance } from '#domain/records/claim'
import { payableAmount } from '#domain/rules/claims/allowances'
import type { ClaimChannels } from '@/between-pages/claims'

/**
 * Returns the allowances of a claim after the user has added, changed or deleted one on the page
 * `edit-travel-allowance`. For a change of the type "unsure", returns `records`: the server may have saved the change,
 * so the caller has to reload the claim.
 */
export function withChange(records: Allowance[], change: ClaimChannels['allowance']): Allowance[] {
  const { type, editIndex, updateParams } = change
  const changed = updateParams ? [updateParams] : []
  if (type === 'insert') return [...records, ...changed]
  if (type !== 'delete' && !changed.length) return records
  return records.flatMap((record, index) => (index === Number(editIndex) ? changed : record))
}

/** Returns the allowances as an approver's decision sends them: with the amounts that the approver has seen. */
export const sentAllowances = (records: readonly Allowance[]): Allowance[] =>
  records.map((row) => ({ ...row, realTravelAllewanAmount: String(payableAmount(row) ?? '') }))
