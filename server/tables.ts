// Everything that the server remembers, one list for each kind of record. A new kind gets its line here.
// What can be computed from other rows, as counts and balances, is never stored.
import type { Scene, SceneSetting } from '../src/shared/codes/accounting'
import type { CompanySetting } from '../src/shared/codes/company'
import type { InvoiceCategory, TaxCheck } from '../src/shared/codes/invoices'
import type { Application } from '../src/shared/records/approval'
import type { Claim } from '../src/shared/records/claim'
import type { RechStep } from '../src/shared/records/flight'
import type { InvoiceData } from '../src/shared/records/invoice'
import type { ConsumeLine } from '../src/shared/records/line'
import type { Loan, Repay } from '../src/shared/records/loan'
import type { Message } from '../src/shared/records/message'
import type { Staff } from '../src/shared/records/staff'
import type { InvoiceTitle } from '../src/shared/records/title'
import type { Matter, Trip } from '../src/shared/records/trip'
import type { WithRequired } from '../src/shared/records/with-required'
import type { OwnedContact } from './contacts'
import type { BookedFlight } from './flights/orders'
import type { StoredRech } from './flights/rechs'
import type { BookedStay } from './hotels/orders'
import type { Policy } from './insurance/policies'
import type { OwnedMeal } from './meals'
import type { Quota, StoredQuotaRequest } from './quotas'
import type { OwnedTraveller } from './travellers'

/** A person as stored; the company's name is looked up. */
export type Employee = Omit<Staff, 'org'>

export interface Company {
  orgId: string
  orgName: string
  /** company settings as the client asks for them */
  settings: Record<CompanySetting, string>
  /** in which scenes a form asks for accounting values, and for the department that bears the costs */
  scenes: Record<SceneSetting, Scene[]>
  /** travel allowance for a day */
  allowance: number
}

interface Department {
  deptId: string
  deptName: string
  orgId: string
  /** the department above it */
  parentId?: string
}

export type LoanRow = WithRequired<
  Omit<Loan, 'applyUser' | 'acntDeptName' | 'acntUnitName' | 'loanBalance' | 'flag' | 'mail'>,
  'applyTime'
>

export type MatterRow = WithRequired<
  Omit<Matter, 'applyUser' | 'acntDeptName'>,
  'applyTime' | 'temTemTravelTogether' | 'temTravelTrip'
>

/** A consumption record as stored; who holds it, and whether it is complete, is worked out. */
export type LineRow = WithRequired<
  Omit<ConsumeLine, 'applyUser' | 'fileIds' | 'acntDeptIdName' | 'fillState' | 'reimNo'>,
  'lineDate' | 'startDate' | 'retinues' | 'modifyAmountState'
> & {
  /** file ids of its pictures */
  files: string[]
}

/** A claim as stored; its sums are worked out. */
export interface ClaimRow
  extends
    WithRequired<Omit<Application, 'applyUser'>, 'applyTime'>,
    Pick<
      WithRequired<Claim, 'retinues' | 'reimLines'>,
      | 'reimNo'
      | 'reimType'
      | 'reimStatus'
      | 'businessNature'
      | 'customer'
      | 'attendNumber'
      | 'retinues'
      | 'reimLines'
      | 'reimFiles'
      | 'userTravelRecords'
    > {
  /** what it takes from each of the chosen loans */
  shares: { loanNo: string; amount: number }[]
}

/** A stored receipt: a picture, a checked invoice, or both. */
export interface Receipt {
  fileId: string
  applyBy: string
  /** the picture, "" without one */
  fileKey: string
  createTime: string
  checkResult: TaxCheck
  invoice?: { category: InvoiceCategory; data: InvoiceData }
}

/** A table only grows. Without some of its rows it is another list, so that look-ups never tell what has gone. */
export interface Rows<Row> extends ReadonlyArray<Row> {
  push(...rows: Row[]): number
}

export interface Tables {
  companies: Rows<Company>
  departments: Rows<Department>
  staff: Rows<Employee>
  messages: Rows<Message & { userId: string }>
  trips: Rows<Trip>
  /** trips and other matters */
  matters: Rows<MatterRow>
  lines: Rows<LineRow>
  receipts: Rows<Receipt>
  claims: Rows<ClaimRow>
  loans: Rows<LoanRow>
  repays: Rows<Repay>
  flightOrders: Rows<BookedFlight>
  /** changes and refunds of tickets, and the steps that each ticket went through */
  rechs: Rows<StoredRech>
  rechSteps: Rows<RechStep & { passengerId: string }>
  policies: Rows<Policy>
  hotelOrders: Rows<BookedStay>
  /** the people whom somebody books, last used first */
  frequent: Map<string, string[]>
  travellers: Rows<OwnedTraveller>
  contacts: Rows<OwnedContact>
  titles: Rows<InvoiceTitle>
  meals: Rows<OwnedMeal>
  quotas: Rows<Quota>
  quotaRequests: Rows<StoredQuotaRequest>
}

export const createTables = (): Tables => ({
  companies: [],
  departments: [],
  staff: [],
  messages: [],
  trips: [],
  matters: [],
  lines: [],
  receipts: [],
  claims: [],
  loans: [],
  repays: [],
  flightOrders: [],
  rechs: [],
  rechSteps: [],
  policies: [],
  hotelOrders: [],
  frequent: new Map(),
  travellers: [],
  contacts: [],
  titles: [],
  meals: [],
  quotas: [],
  quotaRequests: [],
})
