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
