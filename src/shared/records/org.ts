// Companies, departments, cities, and the tables and settings that every form reads.
import type { AccountingState, CostKindState, Requirement } from '../codes/accounting'
import type { CostKind } from '../codes/lines'

/** A node of the company structure; only companies carry `orgId` and `orgName`. */
export interface OrgNode {
  name: string
  id?: string
  orgId?: string
  orgName?: string
  children?: OrgNode[]
}

/** A company or department whose people are listed next, with the booking that they are listed for. */
export interface ListedUnit extends Partial<Omit<OrgNode, 'children'>> {
  cityCode?: string
  price?: string
  /** a company's departments have both fields, a node's own parts only their name */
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
