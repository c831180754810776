// The lines in price lists for the insurance policies of flight tickets.
import { insuranceNames, InsuranceType, PolicyState } from '../codes/insurance'
import type { InsurancePolicySummary } from '../records/insurance'
import type { PriceLineRecord } from '../records/shared'
import { optionalText, yuan } from '../utils/amounts'

export type TicketPolicyRecord = Omit<InsurancePolicySummary, 'certCode'>

/**
 * The labels for one type of insurance: `details` in the price list of an order, `refund` in the price list of a
 * refund. The first label is for policies that are already refunded, the second one for policies in force.
 */
interface Labels {
  details: readonly [string, string]
  refund: readonly [string, string]
}
const labels: Record<InsuranceType, Labels> = {
  [InsuranceType.accident]: {
    details: ['航空意外险(已退保)', '航空意外险'],
    refund: ['原航空意外险', '原航空意外险'],
  },
  [InsuranceType.delay]: {
    details: ['航空延误险(已退保)', '原航空延误险'],
    refund: ['原航空延误险(已退)', '原航空延误险(可退)'],
  },
  [InsuranceType.combined]: {
    details: ['航空组合险(已退保)', '航空组合险'],
    refund: ['原航空组合险(已退)', '原航空组合险'],
  },
}
const types = Object.values(InsuranceType).map((type) => ({
  type,
  label: insuranceNames[type],
  ...labels[type],
}))

/** Rounds to whole cents. */
const money = (amount: number) => Math.round(amount * 100) / 100

/** Labels that replace `Labels.refund`, by the type of insurance. */
type RefundLabels = Partial<Record<string, readonly [string, string]>>

/**
 * Returns price lines for the insurance policies of flight tickets, and two totals in yuan. For two policies that cost
 * ￥30 each, a price line is `{ label: '航空意外险', des: '￥30X2', money: '￥60' }`.
 * - `details`: the price lines for an order, appended to the array `details` that the caller passes. Each type of
 *   insurance has a line for refunded policies and a line for policies in force.
 * - `refundInsDetails`: the same lines with the labels for a refund. `refundLabels` can replace the labels of a type.
 * - `changeDetails`: the price lines for a change of tickets, one for each type of insurance. Refunded policies aren't
 *   counted.
 * - `orderInsDetails`: the types of insurance that were bought, such as `{ label: '航空意外险', type: '1' }`
 * - `orderCount`: the total price of all policies, except those that couldn't be issued
 * - `changeCount`: the total price of all policies, except the refunded ones
 */
export function getInsuranceDetails(
  policies: TicketPolicyRecord[],
  details: PriceLineRecord[],
  refundLabels: RefundLabels = {},
) {
  const orderInsDetails: { label: string; type: InsuranceType }[] = []
  const refundInsDetails: PriceLineRecord[] = []
  const changeDetails: PriceLineRecord[] = []
  let orderCount = policies.reduce((sum, policy) => sum + policy.settlementPrice, 0)
  let changeCount = 0

  for (const { type, label, details: names, refund } of types) {
    const ofType = policies.filter((policy) => policy.insuranceType === type)
    if (!ofType.length) continue
    const price = ofType.at(-1)!.settlementPrice
    const inState = (state: PolicyState) => ofType.filter((policy) => policy.insState === state).length
    const [refunded, inForce] = [inState(PolicyState.refunded), inState(PolicyState.inForce)]
    const rest = ofType.length - refunded
    const add = (list: PriceLineRecord[], name: string, count: number) => {
      if (count)
        list.push({ label: name, des: optionalText`${yuan(price)}X${count}`, money: yuan(count * price) })
    }
    const refundNames = refundLabels[type] ?? refund

    orderInsDetails.push({ label, type })
    add(details, names[0], refunded)
    add(details, names[1], inForce)
    add(refundInsDetails, refundNames[0], refunded)
    add(refundInsDetails, refundNames[1], inForce)
    add(changeDetails, label, rest)
    orderCount -= inState(PolicyState.failed) * price
    changeCount += rest * price
  }
  return {
    details,
    orderInsDetails,
    refundInsDetails,
    changeDetails,
    orderCount: money(orderCount),
    changeCount: money(changeCount),
  }
}
