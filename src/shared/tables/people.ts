// What crosses between pages when people, departments, companies and cities are chosen.
import type { Flag } from '../codes/flags'
import type { CityFor, DepartmentFor, PeopleFor } from '../codes/pages'
import type { Traveller } from '../records/flight'
import type { ListedUnit } from '../records/org'
import type { ColleagueRecord, DeptChoiceRecord, OrgChoiceRecord, PassengerRecord } from '../records/shared'
import type { RecordSource } from './consumption'
import type { ParamValue } from './page-params'
import type { CityEnd } from './trips'

/** A passenger as the older picker tells him. */
type PassengerName = Pick<PassengerRecord, 'userId' | 'name' | 'identityNo' | 'phone'>

/** Records under their storage key. */
export interface PeopleStorage {
  /**
   * Whom a picker starts with, and who is chosen so far: passengers and guests, or colleagues. Each picker that a form
   * opens has a choice of its own, under this name and the one that its address tells.
   */
  checkedUserList: (PassengerRecord | ColleagueRecord)[]
  /** the flight that passengers are chosen for */
  passengerList: {
    passengers: PassengerName[]
    parPrice: number
    airportTax: number
    fuelTax: number
    planeSpace: string
  }
  /** the unit of the company whose people are listed */
  orgData: ListedUnit
  /** the title of the level that the company's directory shows */
  orgTitle: string
}

/** Messages by their channel. */
export interface PeopleChannels {
  /** who was chosen: passengers and guests, or colleagues; or how a hand-over to a colleague has ended */
  addperson: (PassengerRecord | ColleagueRecord)[] | PassengerName[] | Traveller[] | 'success' | 'fail'
  /** "finish" closes all pages of a picker, "" only tells that its list was left */
  backNotice: 'finish' | ''
  consumePerson: { result: ColleagueRecord[] }
  expensePerson: { result: ColleagueRecord[] }
  loanPerson: { result: ColleagueRecord[] }
  travelPerson: { result: ColleagueRecord[] }

  /** the department that bears a cost, for trips, orders and records; for claims; for loans */
  depttravel: DeptChoiceRecord
  deptreim: DeptChoiceRecord
  deptloan: DeptChoiceRecord
  department: DeptChoiceRecord
  enterprise: OrgChoiceRecord
}

interface PickerParams {
  /** the name of its choice */
  choice?: ParamValue
}

/** What a picker of colleagues is for; `me` keeps the user himself out. */
interface ColleagueParams extends PickerParams {
  type?: 'consume' | 'expense' | 'loan' | 'travel'
  me?: typeof Flag.yes
  from?: RecordSource
  purpose?: 'replaceReim' | 'applyUser'
  /** the ids of the records that are handed over */
  lines?: ParamValue
}

/** What passengers or guests are chosen for. */
interface BookingParams extends PickerParams {
  from?: PeopleFor
  cityCode?: ParamValue
  price?: ParamValue
  planeSpace?: ParamValue
}

/** What each page is opened with. */
export interface PeoplePages {
  'components/travel/add-person': Omit<ColleagueParams, 'purpose'>
  'components/travel/common-user': ColleagueParams
  'components/travel/org': ColleagueParams
  'components/travel/user-list': ColleagueParams & { deptId?: ParamValue; isSearch?: typeof Flag.yes }
  /** `index` and `type` come back with the city */
  'components/travel/city-list': { from?: CityFor; index?: ParamValue; type?: CityEnd }

  'components/personal/common-user': BookingParams & {
    type?: 'consume'
    me?: ParamValue
    par?: ParamValue
    airport?: ParamValue
    fuel?: ParamValue
  }
  'components/personal/org': BookingParams
  'components/personal/user-list': BookingParams & {
    deptId?: ParamValue
    orgName?: ParamValue
    isSearch?: typeof Flag.yes
  }
  'components/personal/order/user-list': Omit<BookingParams, 'planeSpace'> & {
    deptId?: ParamValue
    orgName?: ParamValue
  }

  'components/personal/department': { orgId: ParamValue; deptId?: ParamValue }
  'components/personal/depts': Record<never, never>
  'components/personal/deptSelect': { from: DepartmentFor }
  'components/personal/org-dept': { from: DepartmentFor }
  'components/personal/enterprise': { orgId?: ParamValue }
}
