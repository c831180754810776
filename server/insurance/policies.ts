// Policies of flight passengers: one table behind lists, details and orders.
import { sum } from '../../src/rules/amounts'
import { insuranceProducts } from '../../src/rules/insurance'
import type { InsuranceType, PolicyState } from '../../src/shared/codes/insurance'
import type { InsurancePolicySummary } from '../../src/shared/records/insurance'
import { findFlightOrder, policiesOf } from '../look-ups'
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

export const productOf = (type: string) => insuranceProducts.find(({ id }) => id === type)

export const policiesPrice = (tables: Tables, orderNo: string) =>
  sum(...policiesOf(tables, orderNo).map(({ settlementPrice }) => settlementPrice))

/** Moves the policies of a ticket that are in one of these states on to the next one. */
export function movePolicies(
  tables: Tables,
  passengerId: string,
  from: PolicyState[],
  to: PolicyState,
): void {
  for (const policy of tables.policies)
    if (policy.passengerId === passengerId && from.includes(policy.insState)) policy.insState = to
}

export const summaryOf = (tables: Tables, policy: Policy): InsurancePolicySummary => ({
  certCode: insuredOf(tables, policy).identityNo,
  insuranceType: policy.insuranceType,
  insState: policy.insState,
  settlementPrice: policy.settlementPrice,
})

/** The order of a policy, or of a change or refund. */
export const orderOf = (tables: Tables, { orderNo }: { orderNo: string }) => findFlightOrder(tables, orderNo)!
export const insuredOf = (tables: Tables, policy: Policy) =>
  orderOf(tables, policy).passengers.find(({ passengerId }) => passengerId === policy.passengerId)!
