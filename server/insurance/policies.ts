// The insurance policies of flight passengers.
import { sum } from '#domain/amounts'
import type { InsuranceType, PolicyState } from '#domain/codes/insurance'
import type { InsurancePolicySummary } from '#domain/records/insurance'
import { insuranceProducts } from '#domain/rules/insurance'
import type { Tables } from '../tables'

export interface Policy {
  detailId: string
  orderNo: string
  passengerId: string
  insuranceType: InsuranceType
  settlementPrice: number
  insState: PolicyState
  insTime: string
}

/** Returns an insurance product, undefined for an unknown type. */
export const productOf = (type: string) => insuranceProducts.find(({ id }) => id === type)

export const policiesOf = ({ policies }: Tables, orderNo: string) =>
  policies.filter((policy) => policy.orderNo === orderNo)

/** Returns the total price of an order's policies, refunded ones included. */
export const policiesPrice = (tables: Tables, orderNo: string) =>
  sum(...policiesOf(tables, orderNo).map(({ settlementPrice }) => settlementPrice))

/** Moves a passenger's policies from one of the states `from` to the state `to`. Skips policies in other states. */
export function movePolicies(
  tables: Tables,
  passengerId: string,
  from: PolicyState[],
  to: PolicyState,
): void {
  for (const policy of tables.policies)
    if (policy.passengerId === passengerId && from.includes(policy.insState)) policy.insState = to
}

/**
 * Returns a policy in the short form that responses contain: its type, state and price, and the number of the insured
 * person's identity document.
 */
export const summaryOf = (tables: Tables, policy: Policy): InsurancePolicySummary => ({
  certCode: insuredOf(tables, policy).identityNo,
  insuranceType: policy.insuranceType,
  insState: policy.insState,
  settlementPrice: policy.settlementPrice,
})

/** Returns the flight order of a policy, or of a change or refund. */
export const orderOf = (tables: Tables, { orderNo }: { orderNo: string }) =>
  tables.flightOrders.find((order) => order.orderNo === orderNo)!
/** Returns the passenger whom a policy insures. */
export const insuredOf = (tables: Tables, policy: Policy) =>
  orderOf(tables, policy).passengers.find(({ passengerId }) => passengerId === policy.passengerId)!
