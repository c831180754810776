// The insurance that is sold with flight tickets.
import { insuranceNames, InsuranceType } from '../codes/insurance'
import type { InsuranceProduct } from '../records/insurance'

const prices: Record<InsuranceType, Pick<InsuranceProduct, 'amount' | 'desc'>> = {
  [InsuranceType.accident]: { amount: 30, desc: '最高赔付260万元' },
  [InsuranceType.delay]: { amount: 20, desc: '延误3小时起赔付' },
  [InsuranceType.combined]: { amount: 40, desc: '意外与延误双重保障' },
}

export const insuranceProducts = Object.values(InsuranceType).map((type): InsuranceProduct => ({
  id: type,
  name: insuranceNames[type],
  ...prices[type],
}))
