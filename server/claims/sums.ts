// The money of a claim: the travel allowance, its sums, and what it takes from open loans.
// The allowance is a daily amount from the day somebody leaves to the day he is back.
import { sum } from '../../src/rules/amounts'
import { isOneOf } from '../../src/shared/codes/code'
import { journeys, Payer } from '../../src/shared/codes/lines'
import { TripDirection } from '../../src/shared/codes/trips'
import type { Allowance } from '../../src/shared/records/claim'
import { daysBetween } from '../clock'
import { offsettable } from '../loans'
import { findLoan } from '../look-ups'
import { newestFirst } from '../responses'
import type { ClaimRow, LineRow } from '../tables'
import type { World } from '../world'

/** Days with both ends; none while one end is missing. */
export function allowanceFor(start: string, end: string, standard: number) {
  const days = start && end && end >= start ? daysBetween(start, end) + 1 : 0
  return { travelAllewanDays: days, travelAllewanAmount: days * standard, travelStandard: standard }
}

/** One row for each consumer of the journeys: from his first way there to his last way back. */
export function allowancesOf(lines: readonly LineRow[], standard: number): Omit<Allowance, 'recordId'>[] {
  const ways = newestFirst(
    lines.filter(({ reimItem }) => isOneOf(reimItem, ...journeys)),
    ({ lineDate }) => lineDate,
  ).reverse()
  const people = new Map(
    ways.flatMap(({ retinues }) => retinues.map(({ userId, userName }) => [userId, userName])),
  )
  return Array.from(people, ([userId, userName]) => {
    const own = ways.filter(({ retinues }) => retinues.some((consumer) => consumer.userId === userId))
    const travelStartTime = own.find(({ tripDir }) => tripDir === TripDirection.there)?.lineDate ?? ''
    // One from before that belongs to an earlier trip.
    const isWayBack = ({ tripDir, lineDate }: LineRow) =>
      tripDir === TripDirection.back && lineDate >= travelStartTime
    const travelBackTime = own.findLast(isWayBack)?.lineDate ?? ''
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

/** What is granted where an approver has said so, else what was applied for. */
export const allowanceOf = ({ realTravelAllewanAmount: granted, travelAllewanAmount }: Allowance): number =>
  granted === '' ? travelAllewanAmount : Number(granted)
export const allowanceSum = (rows: readonly Allowance[]): number => sum(...rows.map(allowanceOf))

/** The sums of a claim, all worked out from its records, allowances and shares. */
export function sumsOf({ reimLines, userTravelRecords, shares }: ClaimRow) {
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

/** Divides what the claimant is owed among the chosen loans, in their order. */
export function shareOut({ tables }: World, claim: ClaimRow): void {
  // What it took before is free again.
  for (const share of claim.shares) share.amount = 0
  for (const share of claim.shares) {
    const loan = findLoan(tables, share.loanNo)!
    share.amount = Math.max(0, Math.min(offsettable(tables, loan), sumsOf(claim).actualAmount))
  }
}
