// Companies, departments, areas, cost kinds and accounting values.
import type { AccountingState, CostKindState, Requirement } from '../codes/accounting'
import type { CostKind } from '../codes/lines'

/** A company or department in the directory. Only companies have `orgId` and `orgName`. */
export interface OrgNode {
  name: string
  id?: string
  orgId?: string
  orgName?: string
  children?: OrgNode[]
}

/** The company whose departments the page `personal/depts` lists, with the booking for which the user picks people. */
export interface ListedUnit extends Partial<Omit<OrgNode, 'children'>> {
  /** the city of the hotel that the user is booking */
  cityCode?: string
  /** the price of the flight or hotel night that the user is booking */
  price?: string
  /** Departments directly below the company have `deptId` and `deptName`, deeper ones only `name`. */
  children?: { name?: string; deptId?: string; deptName?: string }[]
}

export interface Area {
  areaCode: string
  areaName: string
  alphabet: string
}

export interface CodeName {
  code: string
  name: string
}

export interface ReimItem extends CodeName {
  code: CostKind
  extattr1: CostKindState
}

export interface AccountingType extends CodeName {
  remarks: AccountingState
  extattr1: Requirement
}

export interface AccountingCode extends CodeName {
  extattr3: AccountingState
}
