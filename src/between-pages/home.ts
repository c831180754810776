// Storage keys, channels and page parameters for the sign-in, the home page, and the data that all forms use.
import type { RequestOf } from '#domain/operations'
import type { CodeName } from '#domain/records/org'
import type { CityRecord, CodeTableRecord, UserRefRecord } from '#domain/records/shared'
import type { ProfileUpdate, Staff } from '#domain/records/staff'
import type { ParamValue } from './page-params'
import type { CityEnd } from './trips'

export interface HomeStorage {
  token: string
  /** the mobile number of the last sign-in, or the new number if the user has changed it since */
  loginNo: string
  /** The request of the last sign-in, without the password. `time` is the date as a timestamp; no page reads it. */
  loginParams: RequestOf<'login'> & { time: number }
  /** the server's id of the last SMS code for a forgotten password */
  msgKey: string

  /** the signed-in user's profile, as it was last loaded or saved */
  userAllInfo: Staff | ProfileUpdate
  /** the signed-in user's id and name */
  userInfo: UserRefRecord
  userID: string
  username: string
  orgId: string
  passenger: SelfContactRecord
  /** the signed-in user's department */
  deptInfo: DeptRefRecord

  code: CodeTableRecord
  /** the city where the phone is */
  localarea: CityRecord
  /** the city whose restaurants the page `meal/main` lists when it opens */
  mealCity: CodeName
  /** when the number of unread messages was last loaded; no page reads this key */
  sinceTime: string
}

export interface HomeChannels {
  /** the city that the user has picked for the home page or for the list of restaurants */
  addcity: CityRecord & { index: string; type: CityEnd | '' }
  /** the city that the user has picked on one tab of the home page: the other tabs then show the same city */
  homeCity: CityRecord
  /** The user's data or the code tables in the storage may have changed: open pages read the new data. */
  userStored: ''
  /** The phone has received a new message. `msg` is always true. */
  approvalmsg: { msg: boolean }
  /** selects the tab 管理 of the home page */
  managerPush: 'managerPush'
  /** selects a tab of the home page by its index */
  tabbarItemSelect: string
  /** how often the user has tapped tabs of the widget `img-bar`; no page listens to this channel */
  topBarClickNum: { number: number }
}

export interface HomePages {
  app: { role: '0' | '1' }
  login: Record<never, never>
  /**
   * `elsewhere` is set if another window has ended the session: "out" if the user has signed out there, "in" if another
   * user has signed in.
   */
  'login-mv': { elsewhere?: 'in' | 'out' }
  'components/login/forget': Record<never, never>
  'components/main/ad': { promotionId: ParamValue }
  'components/main/business': Record<never, never>
  'components/main/caigou': Record<never, never>
  'components/main/caigou-calendar': Record<never, never>
  'components/main/home': Record<never, never>
  'components/main/index': { role?: '0' | '1' }
  'components/main/index-user': Record<never, never>
  'components/main/main-mv': Record<never, never>
  'components/main/manager': Record<never, never>
  'components/main/test': Record<never, never>
  /** if `show` is set, the page has no title bar */
  'components/main/unopen': { show?: ParamValue }
  'components/common/over-stand-dialog1': Record<never, never>
  'components/common/qz-input': Record<never, never>
  'components/common/tab-page': Record<never, never>
}

/** The signed-in user as a contact. */
export interface SelfContactRecord {
  userName: string
  phone: string
  postName?: string
}

/** A department to which costs are charged. */
export interface DeptRefRecord {
  id: string
  name: string
}
