// The insurance that is sold with flight tickets, and what each state of a policy is. The names and colours of the states
// stand in the shared `getInsStatus`.
import { insuranceNames } from '../shared/business/insurance'
import { InsuranceType, PolicyState } from '../shared/codes/insurance'
import { OrderTab } from '../shared/codes/orders'
import type { InsuranceProduct } from '../shared/records/insurance'
import { signs, type OrderState } from './orders'

/** What each product costs, and what it says of itself. */
export const insurancePrices: Record<InsuranceType, Pick<InsuranceProduct, 'amount' | 'desc'>> = {
  [InsuranceType.accident]: { amount: 30, desc: '最高赔付260万元' },
  [InsuranceType.delay]: { amount: 20, desc: '延误4小时起赔付' },
  [InsuranceType.combined]: { amount: 40, desc: '意外与延误双重保障' },
}

export const insuranceProducts = insuranceNames.map(({ type, label }): InsuranceProduct => ({
  id: type,
  name: label,
  ...insurancePrices[type],
}))

interface View extends OrderState {
  /** policies are only listed */
  sign: string
}

const { underWay, confirmed, ended } = OrderTab
const waiting = { tab: underWay, sign: signs.waiting.card }

/** A newer server may send others: who reads its answers is ready to find nothing. */
export const policyStates: Record<PolicyState, View> = {
  [PolicyState.underWay]: waiting,
  [PolicyState.underWayB]: waiting,
  [PolicyState.underWayC]: waiting,
  [PolicyState.failed]: { tab: ended, sign: signs.failed.card },
  [PolicyState.inForce]: { tab: confirmed, sign: signs.confirmed.card },
  [PolicyState.ended]: { tab: ended, sign: signs.ended.card },
  [PolicyState.givenBack]: { tab: ended, sign: 'assets:status_ytb.png' },
  [PolicyState.cancelled]: { tab: ended, sign: signs.failed.card },
  [PolicyState.beingGivenBack]: { tab: underWay, sign: 'assets:status_sp_h.png' },
}
