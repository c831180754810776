// Companies, departments, cities, and the tables and settings that every form reads.
import type { Need, Offer, Scene, SceneSetting, Use } from '../codes/accounting'
import type { CostKind } from '../codes/lines'
import type { CompanySetting } from '../codes/company'
import type { IdentityType } from '../codes/people'
import type { Paged } from './response'
import type { Staff, StaffRow } from './staff'
import type { CodeTableRecord } from './shared'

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

interface ReimItem extends CodeName {
  code: CostKind
  extattr1: Offer
}

export interface AccountingType extends CodeName {
  remarks: Use
  extattr1: Need
}

export interface AccountingCode extends CodeName {
  extattr3: Use
}

export interface StaffAnswers {
  /** one's own record whole; of a colleague only names, department and post */
  userGet: Staff
  certificateGetTypes: Record<string, IdentityType>[]
  userQueryAll: StaffRow[]
  userQuery: Paged<StaffRow>
  entOrgQuery: { orgId: string; orgName: string }[]
  entDeptQuery: { deptId: string; deptName: string }[]
  entOrgQueryByTree: OrgNode
}

export interface MasterDataAnswers {
  codeQueryAll: CodeTableRecord
  codeQuery: CodeName[]
  configQuery: Partial<Record<CompanySetting, string>>
  areaQuery: Area[]
  travelQueryCity: Area[]
  cnapsQuery: { cnapsNo: string; openBankName: string }[]
  reimItem: ReimItem[]
  /** the scenes of the setting that was asked for */
  accountConfig: Partial<Record<SceneSetting, Scene[]>>
  accountQuery: Paged<{ accountingUnitId: string; accountingUnitName: string; accountingUnitState: Use }>
  accountingCodeList: AccountingType[]
  accountingCodeDetail: AccountingCode[]
  costQuery: Paged<{ costCenterId: string; costCenterName: string }>
}
