// API operations for signing in, for the home page, and for the company's settings and codes.
import type { AccountingState, Scene, SceneSetting } from '../codes/accounting'
import type { CompanySetting } from '../codes/company'
import type { Flag } from '../codes/flags'
import type { SmsPurpose } from '../codes/sign-in'
import type { SystemMessage } from '../records/message'
import type { AccountingCode, AccountingType, Area, CodeName, ReimItem } from '../records/org'
import type { JourneyCard } from '../records/quota'
import type { Paged } from '../records/response'
import type { CodeTable, CodeTableRecord } from '../records/shared'
import type { NewPassword } from '../records/staff'
import { operation } from './operation'

export const home = {
  login: operation<
    { loginNo: string; password: string; entry: 'ENT'; loginWay: 'app' },
    /** the session token */
    string
  >('/kvt-sys/sys/passport/login'),
  logout: operation<undefined>('/kvt-sys/sys/passport/logout'),
  modifyPwd: operation<{ loginNo: string } & NewPassword>('/kvt-sys/sys/passport/modify_password'),
  sendCode: operation<
    { action: SmsPurpose; loginNo: string; captchaCode: string; captchaKey: string; msgKey: string },
    /** the key of the SMS code, to be sent back together with the code */
    string
  >('/kvt-sys/sys/passport/send_code'),

  getVersion: operation<
    undefined,
    { version: string; isUpdate: Flag; isCompelUpdate: Flag; messageList?: string[] }
  >('/kvt-sys/sys/func/get/version'),
  noticeQuery: operation<{ version: string }, { openFlag: boolean; url: string }>(
    '/kvt-sys/sys/app/notice/query',
  ),
  /** returns all of the user's system messages and announcements at once, not in pages */
  msgQuery: operation<{ state: '0' }, SystemMessage[]>('/kvt-sys/sys/msg/query'),
  channelQuery: operation<undefined, { totalCount: number; items?: { pictureFileId: string }[] }>(
    '/kvt-channel/channel/promotion/app/query',
  ),
  countPrs: operation<undefined, { reimPrsCount: number; repayPrsCount: number; assignmentCount: number }>(
    '/kvt-tem/tem/count/prs',
  ),
  busineeRecordMy: operation<{ page: number; limit: number }, Paged<JourneyCard>>('/kvt-tem/tem/record/my'),

  codeQueryAll: operation<undefined, CodeTableRecord>('/kvt-mst/mst/code/org'),
  codeQuery: operation<{ type: CodeTable }, CodeName[]>('/kvt-mst/mst/code/query'),
  reimItem: operation<undefined, ReimItem[]>('/kvt-tem/bgt/cost/query'),
  configQuery: operation<{ code: CompanySetting[] }, Partial<Record<CompanySetting, string>>>(
    '/kvt-mst/mst/config/org/query',
  ),
  accountConfig: operation<
    { code: SceneSetting },
    /** contains only the requested setting */
    Partial<Record<SceneSetting, Scene[]>>
  >('/kvt-tem/bgt/account/get_config'),
  accountQuery: operation<
    undefined,
    Paged<{ accountingUnitId: string; accountingUnitName: string; accountingUnitState: AccountingState }>
  >('/kvt-tem/bgt/account/query'),
  costQuery: operation<
    { costCenterState: AccountingState; page: number; limit: number } | undefined,
    Paged<{ costCenterId: string; costCenterName: string }>
  >('/kvt-tem/bgt/costcenter/query'),
  accountingCodeList: operation<{ remarks: AccountingState }, AccountingType[]>(
    '/kvt-tem/bgt/account/query_type',
  ),
  /**
   * returns the values of an accounting type: all projects if `extattr1` is "PROJECT". With a `name`, it returns only
   * the values whose names contain this text.
   */
  accountingCodeDetail: operation<
    { extattr1: string; remarks: AccountingState; name: string },
    AccountingCode[]
  >('/kvt-tem/bgt/account/query_accounting_code'),
  areaQuery: operation<undefined, Area[]>('/kvt-mst/mst/mstArea/queryCityWithAlphabet'),

  // The API also has the operations below. No page calls them.
  cityAlphabet: operation<undefined>('/kvt-mst/mst/mstArea/queryCityWithAlphabet'),
  cityAreaQuery: operation<undefined>('/kvt-mst/mst/area/query'),
  cityList: operation<undefined>('/kvt-mst/mst/mstArea/query'),
  citySearch: operation<undefined>('/kvt-mst/mst/mstArea/queryByCityNameFuzzy'),
  mealCityQuery: operation<undefined>('/kvt-mst/hotel/domestic/geo/query_all_city'),
  travelQueryCity: operation<undefined, Area[]>('/kvt-mst/mst/mstArea/queryCity'),
  bankQuery: operation<undefined>('/kvt-mst/mst/bank/query'),
}
