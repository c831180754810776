// The loans that a claim offsets. Since the user chose them, another claim may have repaid one, or a part of it.
import { findRows } from '@/composables/lists/find-rows'
import type { Api } from '@/shared'
import { texts } from '@/shared/business/validators'
import type { DataOf } from '@/shared/operations'
import type { LoanOffset } from '@/shared/records/loan'

export type OpenLoan = NonNullable<DataOf<'myLoan'>['items']>[number]

/**
 * Returns an open loan as the claim form stores it: `loanAmount` is the whole amount that is still to be repaid, with
 * two decimals.
 */
export const offsetOf = ({ loanNo, loanBalance }: OpenLoan): LoanOffset => ({
  loanNo,
  loanAmount: texts.toDecimal(loanBalance),
})

/**
 * Loads the chosen loans again. Returns those that can still be offset, with their current balances. If the server
 * refuses to list loans, returns `chosen` unchanged. Returns `undefined` if the outcome is unknown: a retry makes
 * sense.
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
  if (outcome === 'unknown') return undefined
  if (outcome === 'refused') return [...chosen]
  return chosen.flatMap(({ loanNo }) => rows.filter((loan) => loan.loanNo === loanNo).map(offsetOf))
}
