// Rules for one person's travel allowance, which the applicant or the approver edits.
import { readDate } from '#domain/dates'
import type { Allowance } from '#domain/records/claim'

/** Returns whether a text is an amount with at most two decimals: true for "0" and "12.50", false for "". */
export const isMoney = (amount: unknown): boolean => /^(0|[1-9]\d*)(\.\d{1,2})?$/.test(String(amount))

/** Returns whether both dates are set, and the return isn't earlier than the departure. */
export const hasValidPeriod = ({ travelStartTime, travelBackTime }: Partial<Allowance>): boolean =>
  readDate(travelStartTime) <= readDate(travelBackTime)

/** Returns whether the return is earlier than the departure; false if a date is missing. */
export const isReversed = ({ travelStartTime, travelBackTime }: Partial<Allowance>): boolean =>
  readDate(travelBackTime) < readDate(travelStartTime)

/**
 * Returns the first validation error of a travel allowance that the applicant edits. `amount` is the amount as typed.
 * The dates may be missing.
 */
export function validateAllowance(allowance: Partial<Allowance>, amount: string): string | undefined {
  if (!allowance.userName) return '请选择同行人'
  if (!isMoney(amount)) return '输入补贴金额不正确'
  return isReversed(allowance) ? '去程时间不能大于返程时间' : undefined
}
