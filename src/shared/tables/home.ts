// What crosses between pages from the sign-in to the start pages, and what every form asks for.
import type { SentWith } from '../operations'
import type { CodeName } from '../records/org'
import type {
  CityRecord,
  CodeTableRecord,
  DeptRefRecord,
  SelfContactRecord,
  UserRefRecord,
} from '../records/shared'
import type { ProfileUpdate, Staff } from '../records/staff'
import type { ParamValue } from './page-params'
import type { CityEnd } from './trips'

/** Records under their storage key. */
export interface HomeStorage {
  token: string
  /** the mobile number of the last sign-in */
  loginNo: string
  /** the password is left empty; `time` is midnight of the day in universal time */
  loginParams: SentWith<'login'> & { time: number }
  /** what the last SMS code for a forgotten password goes back with */
  msgKey: string

  /** the signed-in user, whole until he saves his profile */
  userAllInfo: Staff | ProfileUpdate
  userInfo: UserRefRecord
  userID: string
  username: string
  orgId: string
  passenger: SelfContactRecord
  deptInfo: DeptRefRecord

  code: CodeTableRecord
  /** where the phone is */
  localarea: CityRecord
  /** the city that restaurants are looked for in */
  mealCity: CodeName
  /** when the user last looked for messages */
  sinceTime: string
}

/** Messages by their channel. */
export interface HomeChannels {
  /** the city picked for a start page or the restaurants */
  addcity: CityRecord & { index: string; type: CityEnd | '' }
  /** the same for the other tabs of home */
  homeCity: CityRecord
  /** the start page has stored who the user is, or what codes are called */
  userStored: ''
  /** there are new messages */
  approvalmsg: { msg: boolean }
  /** the main page shows its management tab */
  managerPush: 'managerPush'
  /** the main page shows the tab at this place */
  tabbarItemSelect: string
  /** how often the tabs of a host have been tapped */
  topBarClickNum: { number: number }
}

/** What each page is opened with. */
export interface HomePages {
  app: { role: '0' | '1' }
  login: Record<never, never>
  /** `elsewhere`: another window has ended the session, signing "out" or "in" */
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
  /** `show` hides the title bar */
  'components/main/unopen': { show?: ParamValue }
  'components/common/over-stand-dialog1': Record<never, never>
  'components/common/qz-input': Record<never, never>
  'components/common/tab-page': Record<never, never>
}
