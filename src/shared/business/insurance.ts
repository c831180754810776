// Price lines for the insurance policies of flight tickets.
import { optionalText, yuan } from '#domain/amounts'
import { insuranceNames, InsuranceType, PolicyState } from '#domain/codes/insurance'
import type { InsurancePolicySummary } from '#domain/records/insurance'

export type TicketPolicyRecord = Omit<InsurancePolicySummary, 'certCode'>

type LabelPair = readonly [refunded: string, inForce: string]
interface Labels {
  /** the labels of policies in the price list of an order */
  details: LabelPair
  /** the labels of policies in the price list of a refund */
  refund: LabelPair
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

const roundToCents = (amount: number) => Math.round(amount * 100) / 100

type RefundLabels = Partial<Record<string, LabelPair>>

/**
 * Returns price lines and totals for the insurance policies of flight tickets. Policies of one type must cost the same:
 * the line for two at ￥30 is `{ label: '航空意外险', des: '￥30X2', money: '￥60' }`. Adds the price lines of an order to
 * the array `details`, for policies in force or refunded. `refundLabels` replaces the labels in `refundInsDetails`.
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
    /** the array that was passed as `details`, with the price lines of the order */
    details,
    /** the types of insurance that were bought, such as `{ label: '航空意外险', type: '1' }` */
    orderInsDetails,
    /** the price lines of a refund, for policies that are in force or refunded */
    refundInsDetails,
    /** the price lines of a ticket change, for all policies that weren't refunded */
    changeDetails,
    /** the total price of all policies in yuan, without those that couldn't be issued */
    orderCount: roundToCents(orderCount),
    /** the total of the price lines in `changeDetails`, in yuan */
    changeCount: roundToCents(changeCount),
  }
}

export interface PriceLineRecord {
  label: string
  des: string
  money: string
}
