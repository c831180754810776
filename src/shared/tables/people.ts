// Storage keys, channels and page parameters of the pickers of people, departments, companies and cities.
import type { Flag } from '../codes/flags'
import type { CityFor, DepartmentFor, PeopleFor } from '../codes/pages'
import type { Traveller } from '../records/flight'
import type { ListedUnit } from '../records/org'
import type { ColleagueRecord, DeptChoiceRecord, OrgChoiceRecord, PassengerRecord } from '../records/shared'
import type { RecordSource } from './consumption'
import type { ParamValue } from './page-params'
import type { CityEnd } from './trips'

/** A passenger in the picker `components/personal/order/user-list`. */
type PassengerName = Pick<PassengerRecord, 'userId' | 'name' | 'identityNo' | 'phone'>

/** The types of the stored data, by storage key. */
export interface PeopleStorage {
  /**
   * The people who are chosen in a people picker: passengers and guests, or colleagues. Before a form opens the picker,
   * it stores the people chosen so far. Each picker has a key of its own, such as `checkedUserList.k1`: "k1" is the
   * page parameter `choice`.
   */
  checkedUserList: (PassengerRecord | ColleagueRecord)[]
  /**
   * the flight for which the user picks passengers on the page `components/personal/order/user-list`, and the
   * passengers picked so far
   */
  passengerList: {
    passengers: PassengerName[]
    parPrice: number
    airportTax: number
    fuelTax: number
    planeSpace: string
  }
  /** the company or department whose people a picker lists */
  orgData: ListedUnit
  /** the title of the company directory: the name of the company or department that it shows; no page reads this key */
  orgTitle: string
}

/** The types of the messages between pages, by channel. */
export interface PeopleChannels {
  /**
   * The people whom the user has picked. If they have picked a colleague to hand over consumption records, the message
   * is "success" or "fail": whether the records were handed over.
   */
  addperson: (PassengerRecord | ColleagueRecord)[] | PassengerName[] | Traveller[] | 'success' | 'fail'
  /** "finish" closes all pages of a people picker. "" reports that the user has left the picker's list of people. */
  backNotice: 'finish' | ''
  // No page uses the next four channels.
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
  /** the department that was chosen on the page `department`, for the page `deptSelect` */
  department: DeptChoiceRecord
  /** the company that was chosen on the page `enterprise`, for the page `deptSelect` */
  enterprise: OrgChoiceRecord
}

interface PickerParams {
  /**
   * The last part of the picker's storage key. If it is "k1", the chosen people are stored under `checkedUserList.k1`.
   */
  choice?: ParamValue
}

/** The parameters of the colleague picker. With `me`, users can't choose themselves. */
interface ColleagueParams extends PickerParams {
  type?: 'consume' | 'expense' | 'loan' | 'travel'
  me?: typeof Flag.yes
  from?: RecordSource
  purpose?: 'replaceReim' | 'applyUser'
  /** the ids of the records that are handed over */
  lines?: ParamValue
}

/** The parameters of the picker of passengers and guests: the booking for which they are chosen. */
interface BookingParams extends PickerParams {
  from?: PeopleFor
  cityCode?: ParamValue
  price?: ParamValue
  planeSpace?: ParamValue
}

/** Page parameters, by the path of the page. */
export interface PeoplePages {
  'components/travel/add-person': Omit<ColleagueParams, 'purpose'>
  'components/travel/common-user': ColleagueParams
  'components/travel/org': ColleagueParams
  'components/travel/user-list': ColleagueParams & { deptId?: ParamValue; isSearch?: typeof Flag.yes }
  /** The page sends `index` and `type` back unchanged, together with the chosen city. */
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
