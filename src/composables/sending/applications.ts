// What tells the kinds of application apart, wherever a user sends one, follows it, takes it back or fills it in anew.
import type { Api, Paged, ResponseRecord } from '@/shared'
import { ApplicationTab } from '@/shared/codes/approvals'
import { isOneOf } from '@/shared/codes/code'
import { ApplicationSent } from '@/shared/codes/pages'
import { RetCode } from '@/shared/codes/ret-code'
import { TripTab } from '@/shared/codes/trips'
import { dataOrEmpty } from '@/shared/outcomes'
import { applicationKinds } from '@/shared/tables/application-kinds'
import { retryUnchanged, unknownOutcomeText } from './use-server-action'

/** The numbers alone of the rows that a list tells. Nobody hears of one that fails. */
async function numbersIn<Row>(
  asked: Promise<ResponseRecord<Paged<Row>>>,
  numberOf: (row: Row) => string,
): Promise<ResponseRecord<Paged<string>>> {
  const { data, ...answer } = await asked
  return { ...answer, data: data && { ...data, items: data.items?.map(numberOf) } }
}

/** How many are under way: none where the server leaves the number out, undefined when nobody could tell. */
async function counted<Counts>(asked: Promise<ResponseRecord<Counts>>, read: (counts: Counts) => number) {
  const counts = await dataOrEmpty(asked, null)
  return counts === null ? 0 : counts && (read(counts) || 0)
}

/** Where the user looks when nobody can tell whether his application has arrived. */
const inList = unknownOutcomeText('我的申请')

/** Those that have lists of their own, a result page and a detail page. */
export const applications = {
  loan: {
    ...applicationKinds.loan,
    title: '借款申请',
    icon: 'assets:st_jk.png',
    add: 'loanAdd',
    number: 'loanNo',
    /** the numbers of the user's own, the newest first */
    listNumbers: (api: Api, page: number, limit: number) =>
      numbersIn(
        api.requestSilently('loanQuery', { page, limit, state: ApplicationTab.all }),
        ({ loanNo }) => loanNo,
      ),
    read: (api: Api, loanNo: string) => api.requestData('loanGet', { loanNo }),
    /** the result page knows the kind by this code */
    code: ApplicationSent.loan,
    form: 'components/main/loan-apply',
    /** where the form finds what it is filled in from: in storage, or with the phone under a name of its own */
    key: 'loan',
    file: 'loan',
    rejected: (api: Api, loanNo: string) => api.request('loanGet', { loanNo }),
    withdraw: (api: Api, loanNo: string) => api.requestSilently('loanWithdraw', { loanNo }),
    unknownOutcome: inList,
    /** how many are under way, told on the channel of their badge */
    count: (api: Api) => counted(api.request('loanCount'), ({ count }) => count),
    badge: 'loancount',
    /** where it is told that one was withdrawn or submitted anew, and in which words */
    lists: 'deleteloan',
    message: 'deleteloan',
  },
  claim: {
    ...applicationKinds.claim,
    title: '报销申请',
    icon: 'assets:st_bx.png',
    add: 'reimAdd',
    number: 'reimNo',
    listNumbers: (api: Api, page: number, limit: number) =>
      numbersIn(
        api.requestSilently('reimQuery', { page, limit, state: ApplicationTab.all }),
        ({ reimNo }) => reimNo,
      ),
    read: (api: Api, reimNo: string) => api.requestData('reimGet', { reimNo }),
    code: ApplicationSent.claim,
    form: 'components/expense/normal',
    key: 'expense',
    file: 'reim',
    rejected: (api: Api, reimNo: string) => api.request('reimRefill', { reimNo }),
    withdraw: (api: Api, reimNo: string) => api.requestSilently('reimWithDraw', { reimNo }),
    unknownOutcome: inList,
    count: (api: Api) => counted(api.request('reimCount'), ({ inPrsCount }) => inPrsCount),
    badge: 'reimcount',
    lists: 'deleteexpense',
    message: 'expense',
  },
  trip: {
    ...applicationKinds.trip,
    title: '出差申请',
    icon: 'assets:st_cc.png',
    add: 'travelAddBusiness',
    number: 'matterNo',
    listNumbers: (api: Api, page: number, pageSize: number) =>
      numbersIn(
        api.requestSilently('travelList', { page, pageSize, status: TripTab.all }),
        ({ matterNo }) => matterNo,
      ),
    read: (api: Api, matterNo: string) => api.requestData('travelDetail', { matterNo }),
    code: ApplicationSent.trip,
    form: 'components/travel/travel-apply',
    key: 'edittravel',
    file: 'travel',
    rejected: (api: Api, matterNo: string) => api.request('travelDetail', { matterNo }),
    withdraw: (api: Api, matterNo: string) => api.requestSilently('travelWithDraw', { matterNo }),
    unknownOutcome: inList,
    count: (api: Api) => counted(api.request('travelCount'), ({ count }) => count),
    badge: 'travelcount',
    lists: 'deletetravel',
    message: 'deletetravel',
  },
} as const

/** Those whose forms only close when the server has taken them. */
export const otherApplications = {
  matter: {
    add: 'matterAdd',
    number: 'matterNo',
    listNumbers: (api: Api, page: number, limit: number) =>
      numbersIn(
        api.requestSilently('matterQuery', { page, limit, state: ApplicationTab.all }),
        ({ matterNo }) => matterNo,
      ),
    withdraw: (api: Api, matterNo: string) => api.requestSilently('matterWithdraw', { matterNo }),
    successText: undefined,
    unknownOutcome: unknownOutcomeText('申请记录'),
  },
  quota: {
    add: 'quotaApply',
    number: 'applyNo',
    async isThere(api: Api, applyNo: string) {
      // One that isn't there is no fault to speak of.
      const { retCode, data } = await api.requestSilently('quotaApproval', { applyNo })
      return isOneOf(retCode, RetCode.ok, RetCode.refused, RetCode.notFound) ? !!data : undefined
    },
    successText: '额度申请提交成功',
    /** nobody finds his own requests in a list */
    unknownOutcome: retryUnchanged.unknownOutcome,
  },
} as const

export type ApplicationKind = keyof typeof applications
