// Companies, departments, cities, and the tables and settings that every form reads.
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

/** `extattr1`: "1" for an item that may be chosen. */
interface ReimItem extends CodeName {
  extattr1: '1' | '0'
}

/** `remarks`: "1" in use; `extattr1`: "1" needs a value. */
export interface AccountingType extends CodeName {
  remarks: '1' | '0'
  extattr1: '1' | '0'
}

/** `extattr3`: "1" in use. */
export interface AccountingCode extends CodeName {
  extattr3: '1' | '0'
}

export interface StaffAnswers {
  /** one's own record whole; of a colleague only names, department and post */
  userGet: Staff
  certificateGetTypes: Record<string, string>[]
  userQueryAll: StaffRow[]
  userQuery: Paged<StaffRow>
  entOrgQuery: { orgId: string; orgName: string }[]
  entDeptQuery: { deptId: string; deptName: string }[]
  entOrgQueryByTree: OrgNode
}

export interface MasterDataAnswers {
  codeQueryAll: CodeTableRecord
  codeQuery: CodeName[]
  configQuery: Record<string, string>
  areaQuery: Area[]
  travelQueryCity: Area[]
  cnapsQuery: { cnapsNo: string; openBankName: string }[]
  reimItem: ReimItem[]
  /** the asked setting's scenes: "1" trips, "2" flight and hotel orders, "3" consumption records, "4" loans */
  accountConfig: Record<string, string[]>
  accountQuery: Paged<{ accountingUnitId: string; accountingUnitName: string; accountingUnitState: string }>
  accountingCodeList: AccountingType[]
  accountingCodeDetail: AccountingCode[]
  costQuery: Paged<{ costCenterId: string; costCenterName: string }>
}
