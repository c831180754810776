// The server's records, one table for each kind. Approvals, pictures and passwords are stored elsewhere: see `World`.
// Values that can be calculated from other rows, such as counts and balances, are never stored.
import type { Scene, SceneSetting } from '#domain/codes/accounting'
import type { CompanySetting } from '#domain/codes/company'
import type { InvoiceCategory, TaxCheck } from '#domain/codes/invoices'
import type { Application } from '#domain/records/approval'
import type { Claim } from '#domain/records/claim'
import type { RechStep } from '#domain/records/flight'
import type { InvoiceData } from '#domain/records/invoice'
import type { ConsumeLine } from '#domain/records/line'
import type { Loan, Repay } from '#domain/records/loan'
import type { Message } from '#domain/records/message'
import type { Staff } from '#domain/records/staff'
import type { InvoiceTitle } from '#domain/records/title'
import type { Matter, Trip } from '#domain/records/trip'
import type { WithRequired } from '#domain/records/with-required'
import type { OwnedContact } from './contacts'
import type { BookedFlight } from './flights/orders'
import type { StoredRech } from './flights/rechs'
import type { BookedStay } from './hotels/orders'
import type { Policy } from './insurance/policies'
import type { OwnedMeal } from './meals'
import type { Quota, StoredQuotaRequest } from './quotas'
import type { OwnedTraveller } from './travellers'

/** A person as stored. Responses add the field `org` with the name of the person's company. */
export type Employee = Omit<Staff, 'org'>

export interface Company {
  orgId: string
  orgName: string
  /** the settings that the client requests by name, such as `CompanySetting.loanTerm` */
  settings: Record<CompanySetting, string>
  /** two lists: the forms that ask for accounting values, and the forms that ask for the cost department */
  scenes: Record<SceneSetting, Scene[]>
  /** the travel allowance for a day */
  allowance: number
}

interface Department {
  deptId: string
  deptName: string
  orgId: string
  /** the id of the department above this one */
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

/** A consumption record as stored. The omitted fields are calculated when they are needed. */
export type LineRow = WithRequired<
  Omit<ConsumeLine, 'applyUser' | 'fileIds' | 'acntDeptIdName' | 'fillState' | 'reimNo'>,
  'lineDate' | 'startDate' | 'retinues' | 'modifyAmountState'
> & {
  /** the ids of the receipts that are attached to the record */
  files: string[]
}

/** A claim as stored, without its sums: they are calculated when they are needed. */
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
  /** the loans that the claim offsets, with the amount for each */
  shares: { loanNo: string; amount: number }[]
}

/** A stored receipt: a picture, a checked invoice, or both. */
export interface Receipt {
  fileId: string
  applyBy: string
  /** the key of the receipt's picture in `world.files`, "" without a picture */
  fileKey: string
  createTime: string
  checkResult: TaxCheck
  invoice?: { category: InvoiceCategory; data: InvoiceData }
}

export interface Tables {
  companies: Company[]
  departments: Department[]
  staff: Employee[]
  messages: (Message & { userId: string })[]
  /** the journeys of trip applications */
  trips: Trip[]
  /** business trips and other matters */
  matters: MatterRow[]
  lines: LineRow[]
  receipts: Receipt[]
  claims: ClaimRow[]
  loans: LoanRow[]
  repays: Repay[]
  flightOrders: BookedFlight[]
  /** changes and refunds of tickets (`rech` in the API) */
  rechs: StoredRech[]
  /** the history of each ticket's changes and refunds, with a row for each new state */
  rechSteps: (RechStep & { passengerId: string })[]
  policies: Policy[]
  hotelOrders: BookedStay[]
  /** by user id: the ids of the employees for whom this user has booked, the most recent first */
  frequent: Map<string, string[]>
  travellers: OwnedTraveller[]
  contacts: OwnedContact[]
  titles: InvoiceTitle[]
  meals: OwnedMeal[]
  quotas: Quota[]
  quotaRequests: StoredQuotaRequest[]
}

/** Creates empty tables. The functions in seed/ fill them. */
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
