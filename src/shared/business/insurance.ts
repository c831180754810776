// The price rows of the insurance that was bought with tickets, for a change or a refund.
import { insuranceNames, InsuranceType, PolicyState } from '../codes/insurance'
import type { InsurancePolicySummary } from '../records/insurance'
import type { PriceLineRecord } from '../records/shared'
import { optionalText, yuan } from '../utils/amounts'

/** What counts here of a policy. */
export type TicketPolicyRecord = Omit<InsurancePolicySummary, 'certCode'>

/** Each list has its own wording for a surrendered and for an insured policy. */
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

/** Whole cents, written without trailing zeros. */
const money = (amount: number) => Math.round(amount * 100) / 100

type RefundLabels = Partial<Record<string, readonly [string, string]>>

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
    const own = policies.filter((policy) => policy.insuranceType === type)
    if (!own.length) continue
    const price = own.at(-1)!.settlementPrice
    const inState = (state: PolicyState) => own.filter((policy) => policy.insState === state).length
    const [surrendered, insured] = [inState(PolicyState.refunded), inState(PolicyState.inForce)]
    const kept = own.length - surrendered
    const add = (list: PriceLineRecord[], name: string, count: number) => {
      if (count)
        list.push({ label: name, des: optionalText`${yuan(price)}X${count}`, money: yuan(count * price) })
    }
    const refundNames = refundLabels[type] ?? refund

    orderInsDetails.push({ label, type })
    add(details, names[0], surrendered)
    add(details, names[1], insured)
    add(refundInsDetails, refundNames[0], surrendered)
    add(refundInsDetails, refundNames[1], insured)
    add(changeDetails, label, kept)
    orderCount -= inState(PolicyState.failed) * price
    changeCount += kept * price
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
