// The rules for the allowance of one traveller, which is corrected by him or by his approver.
import type { Allowance } from '@/shared/records/claim'
import { readDate } from '@/shared/utils/dates'

/** An amount with at most two decimals, none at all included. */
export const isMoney = (amount: unknown): boolean => /^(0|[1-9]\d*)(\.\d{1,2})?$/.test(String(amount))

/** Both ends are there, in their order. */
export const hasValidPeriod = ({ travelStartTime, travelBackTime }: Partial<Allowance>): boolean =>
  readDate(travelStartTime) <= readDate(travelBackTime)

export const isReversed = ({ travelStartTime, travelBackTime }: Partial<Allowance>): boolean =>
  readDate(travelBackTime) < readDate(travelStartTime)

/** The first thing that speaks against a row of the claimant's own, in the words of the form. */
export function validateAllowance(allowance: Partial<Allowance>, amount: string): string | undefined {
  if (!allowance.userName) return '请选择同行人'
  if (!isMoney(amount)) return '输入补贴金额不正确'
  return isReversed(allowance) ? '去程时间不能大于返程时间' : undefined
}
