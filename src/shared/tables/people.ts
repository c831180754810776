// What crosses between pages when people, departments, companies and cities are chosen.
import type { Flag } from '../codes/flags'
import type { CityFor, DepartmentFor, PeopleFor } from '../codes/pages'
import type { Traveller } from '../records/flight'
import type { ListedUnit } from '../records/org'
import type { ColleagueRecord, DeptChoiceRecord, OrgChoiceRecord, PassengerRecord } from '../records/shared'
import type { RecordRoad } from './consumption'
import type { Given } from './given'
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

interface PickerGiven {
  /** the name of its choice */
  choice?: Given
}

/** What a picker of colleagues is for; `me` keeps the user himself out. */
interface ColleagueGiven extends PickerGiven {
  type?: 'consume' | 'expense' | 'loan' | 'travel'
  me?: typeof Flag.yes
  from?: RecordRoad
  purpose?: 'replaceReim' | 'applyUser'
  /** the ids of the records that are handed over */
  lines?: Given
}

/** What passengers or guests are chosen for. */
interface BookingGiven extends PickerGiven {
  from?: PeopleFor
  cityCode?: Given
  price?: Given
  planeSpace?: Given
}

/** What each page is opened with. */
export interface PeoplePages {
  'components/travel/add-person': Omit<ColleagueGiven, 'purpose'>
  'components/travel/common-user': ColleagueGiven
  'components/travel/org': ColleagueGiven
  'components/travel/user-list': ColleagueGiven & { deptId?: Given; isSearch?: typeof Flag.yes }
  /** `index` and `type` come back with the city */
  'components/travel/city-list': { from?: CityFor; index?: Given; type?: CityEnd }

  'components/personal/common-user': BookingGiven & {
    type?: 'consume'
    me?: Given
    par?: Given
    airport?: Given
    fuel?: Given
  }
  'components/personal/org': BookingGiven
  'components/personal/user-list': BookingGiven & {
    deptId?: Given
    orgName?: Given
    isSearch?: typeof Flag.yes
  }
  'components/personal/order/user-list': Omit<BookingGiven, 'planeSpace'> & {
    deptId?: Given
    orgName?: Given
  }

  'components/personal/department': { orgId: Given; deptId?: Given }
  'components/personal/depts': Record<never, never>
  'components/personal/deptSelect': { from: DepartmentFor }
  'components/personal/org-dept': { from: DepartmentFor }
  'components/personal/enterprise': { orgId?: Given }
}
