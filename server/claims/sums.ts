// The amounts of a claim: travel allowances, totals, and the amounts that offset loans. A travel allowance is a fixed
// amount for each day, from the day of the departure to the day of the return.
import { sum } from '#domain/amounts'
import { isOneOf } from '#domain/codes/code'
import { journeyKinds, Payer } from '#domain/codes/lines'
import { TripDirection } from '#domain/codes/trips'
import type { Allowance, Claim } from '#domain/records/claim'
import { payableAmount } from '#domain/rules/claims/allowances'
import { daysBetween } from '../clock'
import { findLoan, offsettableAmount } from '../loans'
import { newestFirst } from '../responses'
import type { ClaimRow, LineRow } from '../tables'
import type { World } from '../world'

/**
 * Calculates the travel allowance for the days from `start` to `end`, both included. `standard` is the amount for one
 * day. Pass `start` and `end` both as days ("2024-05-01") or both as times ("2024-05-01 09:30:00"). The number of days
 * and the amount are 0 if `start` or `end` is "", or if `end` is before `start`.
 */
export function allowanceFor(
  start: string,
  end: string,
  standard: number,
): Pick<Allowance, 'travelAllewanDays' | 'travelAllewanAmount' | 'travelStandard'> {
  const days = start && end && end >= start ? daysBetween(start, end) + 1 : 0
  return { travelAllewanDays: days, travelAllewanAmount: days * standard, travelStandard: standard }
}

/**
 * Calculates the travel allowances for a claim with the consumption records `lines`: one for each person who has
 * travelled by plane, train or coach. `standard` is the amount for one day.
 *
 * An allowance covers the days from the person's first outward journey to their last return. The amount is 0 if there
 * is no outward journey or no return. The caller adds the allowance's id (`recordId`).
 */
export function allowancesOf(lines: readonly LineRow[], standard: number): Omit<Allowance, 'recordId'>[] {
  const journeyLines = newestFirst(
    lines.filter(({ reimItem }) => isOneOf(reimItem, ...journeyKinds)),
    ({ lineDate }) => lineDate,
  ).reverse()
  const people = new Map(
    journeyLines.flatMap(({ retinues }) => retinues.map(({ userId, userName }) => [userId, userName])),
  )
  return Array.from(people, ([userId, userName]) => {
    const own = journeyLines.filter(({ retinues }) => retinues.some((consumer) => consumer.userId === userId))
    const travelStartTime = own.find(({ tripDir }) => tripDir === TripDirection.there)?.lineDate ?? ''
    // A return before the first outward journey doesn't count, because it belongs to an earlier trip.
    const isReturn = ({ tripDir, lineDate }: LineRow) =>
      tripDir === TripDirection.back && lineDate >= travelStartTime
    const travelBackTime = own.findLast(isReturn)?.lineDate ?? ''
    return {
      userId,
      userName,
      travelStartTime,
      travelBackTime,
      ...allowanceFor(travelStartTime, travelBackTime, standard),
      realTravelAllewanAmount: '',
    }
  })
}

/** Returns the total of the allowances, see `payableAmount`. */
export const allowanceSum = (rows: readonly Allowance[]): number => sum(...rows.map(payableAmount))

type Sums = 'personalAmount' | 'officialAmount' | 'repayAmount' | 'actualAmount' | 'totalAmount'

/** Calculates the totals of a claim. If an approver has changed an allowance, the new amount counts. */
export function sumsOf({ reimLines, userTravelRecords, shares }: ClaimRow): Pick<Claim, Sums> {
  const paidBy = (payer: Payer) =>
    sum(...reimLines.filter(({ lineType }) => lineType === payer).map(({ reimAmount }) => reimAmount))
  const [personalAmount, officialAmount] = [paidBy(Payer.person), paidBy(Payer.company)]
  const allowance = allowanceSum(userTravelRecords)
  const repayAmount = sum(...shares.map(({ amount }) => amount))
  return {
    personalAmount,
    officialAmount,
    repayAmount,
    actualAmount: sum(personalAmount, allowance, -repayAmount),
    totalAmount: sum(personalAmount, officialAmount, allowance),
  }
}

/**
 * Calculates how much of each loan a claim offsets, and stores the amounts in `claim.shares`. The first loan is offset
 * as far as possible, then the next, until nothing is left to pay to the claimant.
 *
 * Before the call, `claim.shares` must have an entry for each loan: `{ loanNo, amount: 0 }`. Call this for each new
 * claim, and again whenever an allowance of the claim has changed.
 */
export function shareOut({ tables }: World, claim: ClaimRow): void {
  // Reset the stored amounts first, because the calculation below subtracts them.
  for (const share of claim.shares) share.amount = 0
  for (const share of claim.shares) {
    const loan = findLoan(tables, share.loanNo)!
    share.amount = Math.max(0, Math.min(offsettableAmount(tables, loan), sumsOf(claim).actualAmount))
  }
}
