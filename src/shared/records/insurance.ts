// Insurance sold with flight tickets: products and policies.
import type { InsuranceType } from '../codes/insurance'
import type { OrderCounts } from './flight'
import type { Paged } from './response'

export type { InsuranceType }

/**
 * "0", "01" and "101" under way, "10" failed, "11" in force, "12" over, "13" given back, "14" cancelled,
 * "15" being given back
 */
export type PolicyState = '0' | '01' | '101' | '10' | '11' | '12' | '13' | '14' | '15'

export interface InsuranceProduct {
  id: InsuranceType
  amount: number
  name: string
  desc: string
}

/** A policy as the order of its ticket tells it. */
export interface InsurancePolicySummary {
  /** the number of the insured person's document */
  certCode: string
  insuranceType: InsuranceType
  insState: PolicyState
  settlementPrice: number
}

export interface InsurancePolicy {
  detailId: string
  insuranceTypeName: string
  insCom: string
  flightNo: string
  name: string
  certCode: string
  settlementPrice: number
  insClaimDesc: string
  /** cities */
  startAddress: string
  endAddress: string
  insTime: string
  insState: PolicyState
}

/** A product as it is offered with a cabin, and whether it was chosen there. */
export interface InsuranceChoice {
  type: InsuranceType
  /** for one passenger */
  price: number
  label: string
  selected: boolean
}

export interface InsuranceText {
  title: string
  desc: string
}

export interface InsuranceAnswers {
  insuranceTypeList: InsuranceProduct[]
  insuranceTypeDetail: Record<'insInfo' | 'insDesc' | 'insuranceResbility', InsuranceText[]>
  flyInsuranceQuery: never[]
  flyInsDetail: Omit<InsurancePolicySummary, 'certCode'>[]
  flyInsQuery: Paged<InsurancePolicy>
  flyInsCount: OrderCounts
  flyInsOrderDetail: InsurancePolicy
}
