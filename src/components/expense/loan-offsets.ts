// The loans that a claim offsets. Another claim may repay such a loan, or a part of it, while the claim form is open:
// `reloadOffsets` loads the current balances.
import { toTwoDecimals } from '#domain/amounts'
import type { DataOf } from '#domain/operations'
import type { LoanOffset } from '@/between-pages/claims'
import { findRows } from '@/composables/lists/find-rows'
import type { Api } from '@/shared'

export type OpenLoan = NonNullable<DataOf<'myLoan'>['items']>[number]

/** Returns an open loan as the claim form stores it, with the amount that a new claim can offset. */
export const offsetOf = ({ loanNo, loanBalance }: OpenLoan): LoanOffset => ({
  loanNo,
  loanAmount: toTwoDecimals(loanBalance),
})

/**
 * Loads the current balances of the loans that the user has chosen for a claim. Resolves to the loans that can still be
 * offset, or to undefined if the balances can't be loaded. Pass `api.request`, or `api.requestSilently` for a retry
 * without messages.
 */
export async function reloadOffsets(
  request: Api['request'],
  chosen: readonly LoanOffset[],
): Promise<LoanOffset[] | undefined> {
  if (!chosen.length) return []
  const numberOf = ({ loanNo }: LoanOffset | OpenLoan) => loanNo
  const { outcome, rows } = await findRows(
    (page, limit) => request('myLoan', { page, limit }),
    numberOf,
    chosen.map(numberOf),
  )
  if (outcome === 'unknown' || outcome === 'refused') return undefined
  return chosen.flatMap(({ loanNo }) => rows.filter((loan) => loan.loanNo === loanNo).map(offsetOf))
}
