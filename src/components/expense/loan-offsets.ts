// The loans that a claim pays back: another claim may have used one up since it was chosen, or a part of it.
import type { Api } from '@/shared'
import { texts } from '@/shared/business/validators'
import { answered } from '@/shared/codes/answers'
import type { DataOf } from '@/shared/operations'
import type { LoanOffset } from '@/shared/records/loan'

export type OpenLoan = NonNullable<DataOf<'myLoan'>['items']>[number]

export const offsetOf = ({ loanNo, loanBalance }: OpenLoan): LoanOffset => ({
  loanNo,
  loanAmount: texts.toDecimal(loanBalance),
})

async function openLoans(api: Api): Promise<OpenLoan[] | undefined> {
  const loans: OpenLoan[] = []
  for (let page = 1; ; page++) {
    const { retCode, data } = await api.ask('myLoan', { page, limit: 100 })
    if (retCode !== answered.yes) return undefined
    loans.push(...(data?.items ?? []))
    if (!data?.items?.length || loans.length >= data.totalCount) return loans
  }
}

/** The chosen loans as they can be paid back now; nothing when that can't be found out. */
export async function renewOffsets(
  api: Api,
  chosen: readonly LoanOffset[],
): Promise<LoanOffset[] | undefined> {
  const open = chosen.length ? await openLoans(api) : []
  return open && chosen.flatMap(({ loanNo }) => open.filter((loan) => loan.loanNo === loanNo).map(offsetOf))
}
