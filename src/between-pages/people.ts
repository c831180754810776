// Storage keys, channels and page parameters of the pickers of people, departments, companies and cities.
import type { Flag } from '#domain/codes/flags'
import type { Traveller } from '#domain/records/flight'
import type { OrgNode } from '#domain/records/org'
import type { ColleagueRecord, PassengerRecord } from '#domain/records/shared'
import type { CityFor, DepartmentFor, PeopleFor } from './codes'
import type { RecordSource } from './consumption'
import type { ParamValue } from './page-params'
import type { CityEnd } from './trips'

/** A passenger in the picker `components/personal/order/user-list`. */
type PassengerName = Pick<PassengerRecord, 'userId' | 'name' | 'identityNo' | 'phone'>

export interface PeopleStorage {
  /** the people who are chosen in a people picker; each picker has its own key, such as `checkedUserList.k1` */
  checkedUserList: (PassengerRecord | ColleagueRecord)[]
  /** the passengers whom the user has picked so far, and the prices and cabin class of their flight */
  passengerList: {
    passengers: PassengerName[]
    parPrice: number
    airportTax: number
    fuelTax: number
    planeSpace: string
  }
  /** the company or department that was opened in a people picker; the page `personal/depts` lists its departments */
  orgData: ListedUnit
  /** the title of the company directory; no page uses this key */
  orgTitle: string
}

/** The results of the people pickers on the channel `addperson`, by the picker's first page. */
export interface PickedPeople {
  'components/personal/common-user': PassengerRecord[]
  /** "success" and "fail" say whether the user's records were delegated to the chosen colleague (代报销). */
  'components/travel/common-user': ColleagueRecord[] | 'success' | 'fail'
}

export interface PeopleChannels {
  /** the picked people: see `PickedPeople` */
  addperson: (PassengerRecord | ColleagueRecord)[] | PassengerName[] | Traveller[] | 'success' | 'fail'
  /** "finish" closes all pages of a people picker, "" has no effect */
  backNotice: 'finish' | ''
  // The page `travel/add-person` sends the picked colleagues on the next four channels. No page listens to them.
  consumePerson: { result: ColleagueRecord[] }
  expensePerson: { result: ColleagueRecord[] }
  loanPerson: { result: ColleagueRecord[] }
  travelPerson: { result: ColleagueRecord[] }

  /** the cost department that was chosen for a trip, an order or a consumption record */
  depttravel: DeptChoiceRecord
  /** the cost department that was chosen for a claim; no page listens to this channel */
  deptreim: DeptChoiceRecord
  /** the cost department that was chosen for a loan; no page listens to this channel */
  deptloan: DeptChoiceRecord
  /** the department that was chosen on the page `department` */
  department: DeptChoiceRecord
  /** the company that was chosen on the page `enterprise` */
  enterprise: OrgChoiceRecord
}

interface PickerParams {
  /** the picker's id: with "k1", the chosen people are stored under `checkedUserList.k1` */
  choice?: ParamValue
}

/** The parameters of the colleague picker, whose first page is `travel/common-user`. */
interface ColleagueParams extends PickerParams {
  type?: 'consume' | 'expense' | 'loan' | 'travel'
  /** "1" if users can't choose themselves */
  me?: typeof Flag.yes
  from?: RecordSource
  purpose?: 'replaceReim' | 'applyUser'
  /** the ids of the consumption records to delegate to the chosen colleague (代报销), joined by commas */
  lines?: ParamValue
}

/**
 * The parameters of the picker for passengers and hotel guests: the city, price and cabin class of the booking. The
 * server compares the booking with each person's travel standard.
 */
interface BookingParams extends PickerParams {
  from?: PeopleFor
  cityCode?: ParamValue
  price?: ParamValue
  planeSpace?: ParamValue
}

export interface PeoplePages {
  'components/travel/add-person': Omit<ColleagueParams, 'purpose'>
  'components/travel/common-user': ColleagueParams
  'components/travel/org': ColleagueParams
  'components/travel/user-list': ColleagueParams & { deptId?: ParamValue; isSearch?: typeof Flag.yes }
  /** `index` is the index of a journey. The page sends `index` and `type` back with the chosen city. */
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

/** The company whose departments the page `personal/depts` lists, with the booking for which the user picks people. */
export interface ListedUnit extends Partial<Omit<OrgNode, 'children'>> {
  /** the city of the hotel that the user is booking */
  cityCode?: string
  /** the price of the flight or hotel night that the user is booking */
  price?: string
  /** Departments directly below the company have `deptId` and `deptName`, deeper ones only `name`. */
  children?: { name?: string; deptId?: string; deptName?: string }[]
}

/** The message in which a department picker sends the chosen department. */
export interface DeptChoiceRecord {
  result?: { deptName: string; deptId: string }
}

/** The message in which the company picker sends the chosen company. */
export interface OrgChoiceRecord {
  result?: { orgName: string; orgId: string }
}
