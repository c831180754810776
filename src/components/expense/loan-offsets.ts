// The loans that a claim pays back: another claim may have used one up since it was chosen, or a part of it.
import { findRows } from '@/composables/lists/find-rows'
import type { Api } from '@/shared'
import { texts } from '@/shared/business/validators'
import type { DataOf } from '@/shared/operations'
import type { LoanOffset } from '@/shared/records/loan'

export type OpenLoan = NonNullable<DataOf<'myLoan'>['items']>[number]

export const offsetOf = ({ loanNo, loanBalance }: OpenLoan): LoanOffset => ({
  loanNo,
  loanAmount: texts.toDecimal(loanBalance),
})

/** The chosen loans as they can be paid back now: as they were where the server won't tell, nothing while nobody knows. */
export async function reloadOffsets(
  ask: Api['request'],
  chosen: readonly LoanOffset[],
): Promise<LoanOffset[] | undefined> {
  if (!chosen.length) return []
  const numberOf = ({ loanNo }: LoanOffset | OpenLoan) => loanNo
  const { outcome, rows } = await findRows(
    (page, limit) => ask('myLoan', { page, limit }),
    numberOf,
    chosen.map(numberOf),
  )
  if (outcome === 'unknown') return undefined
  if (outcome === 'refused') return [...chosen]
  return chosen.flatMap(({ loanNo }) => rows.filter((loan) => loan.loanNo === loanNo).map(offsetOf))
}
