// Insurance sold with flight tickets: products and policies.
import type { InsuranceType, PolicyState } from '../codes/insurance'

export interface InsuranceProduct {
  id: InsuranceType
  amount: number
  name: string
  desc: string
}

/** A passenger's insurance policy, in the short form that flight orders contain. */
export interface InsurancePolicySummary {
  /** the number of the insured person's identity document */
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
  /** name of the city of departure */
  startAddress: string
  /** name of the city of arrival */
  endAddress: string
  insTime: string
  insState: PolicyState
}

/** An insurance product that is offered with a cabin, and whether the user has chosen it. */
export interface InsuranceChoice {
  type: InsuranceType
  /** the price for one passenger */
  price: number
  label: string
  selected: boolean
}

export interface InsuranceText {
  title: string
  desc: string
}
