// What tells the kinds of application apart, wherever a user sends one, follows it, takes it back or fills it in anew.
import type { Api, Paged, ResponseRecord } from '@/shared'
import { answered } from '@/shared/codes/answers'
import { ApplicationTab } from '@/shared/codes/approvals'
import { isOneOf } from '@/shared/codes/code'
import { ApplicationSent } from '@/shared/codes/pages'
import { TripTab } from '@/shared/codes/trips'
import { found } from '@/shared/outcomes'
import { applicationKinds } from '@/shared/tables/application-kinds'
import { sentAgain, unsureText } from './use-sending'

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
  const counts = await found(asked, null)
  return counts === null ? 0 : counts && (read(counts) || 0)
}

/** Where the user looks when nobody can tell whether his application has arrived. */
const inList = unsureText('我的申请')

/** Those that have lists of their own, a result page and a detail page. */
export const applications = {
  loan: {
    ...applicationKinds.loan,
    title: '借款申请',
    icon: 'assets:st_jk.png',
    add: 'loanAdd',
    number: 'loanNo',
    /** the numbers of the user's own, the newest first */
    own: (api: Api, page: number, limit: number) =>
      numbersIn(api.send('loanQuery', { page, limit, state: ApplicationTab.all }), ({ loanNo }) => loanNo),
    read: (api: Api, loanNo: string) => api.get('loanGet', { loanNo }),
    /** the result page knows the kind by this code */
    code: ApplicationSent.loan,
    form: 'components/main/loan-apply',
    /** where the form finds what it is filled in from: in storage, or with the phone under a name of its own */
    key: 'loan',
    file: 'loan',
    rejected: (api: Api, loanNo: string) => api.ask('loanGet', { loanNo }),
    withdraw: (api: Api, loanNo: string) => api.send('loanWithdraw', { loanNo }),
    unsure: inList,
    /** how many are under way, told on the channel of their badge */
    count: (api: Api) => counted(api.ask('loanCount'), ({ count }) => count),
    badge: 'loancount',
    /** where it is told that one was withdrawn or submitted anew, and in which words */
    lists: 'deleteloan',
    news: 'deleteloan',
  },
  claim: {
    ...applicationKinds.claim,
    title: '报销申请',
    icon: 'assets:st_bx.png',
    add: 'reimAdd',
    number: 'reimNo',
    own: (api: Api, page: number, limit: number) =>
      numbersIn(api.send('reimQuery', { page, limit, state: ApplicationTab.all }), ({ reimNo }) => reimNo),
    read: (api: Api, reimNo: string) => api.get('reimGet', { reimNo }),
    code: ApplicationSent.claim,
    form: 'components/expense/normal',
    key: 'expense',
    file: 'reim',
    rejected: (api: Api, reimNo: string) => api.ask('reimRefill', { reimNo }),
    withdraw: (api: Api, reimNo: string) => api.send('reimWithDraw', { reimNo }),
    unsure: inList,
    count: (api: Api) => counted(api.ask('reimCount'), ({ inPrsCount }) => inPrsCount),
    badge: 'reimcount',
    lists: 'deleteexpense',
    news: 'expense',
  },
  trip: {
    ...applicationKinds.trip,
    title: '出差申请',
    icon: 'assets:st_cc.png',
    add: 'travelAddBusiness',
    number: 'matterNo',
    own: (api: Api, page: number, pageSize: number) =>
      numbersIn(api.send('travelList', { page, pageSize, status: TripTab.all }), ({ matterNo }) => matterNo),
    read: (api: Api, matterNo: string) => api.get('travelDetail', { matterNo }),
    code: ApplicationSent.trip,
    form: 'components/travel/travel-apply',
    key: 'edittravel',
    file: 'travel',
    rejected: (api: Api, matterNo: string) => api.ask('travelDetail', { matterNo }),
    withdraw: (api: Api, matterNo: string) => api.send('travelWithDraw', { matterNo }),
    unsure: inList,
    count: (api: Api) => counted(api.ask('travelCount'), ({ count }) => count),
    badge: 'travelcount',
    lists: 'deletetravel',
    news: 'deletetravel',
  },
} as const

/** Those whose forms only close when the server has taken them. */
export const requests = {
  matter: {
    add: 'matterAdd',
    number: 'matterNo',
    own: (api: Api, page: number, limit: number) =>
      numbersIn(
        api.send('matterQuery', { page, limit, state: ApplicationTab.all }),
        ({ matterNo }) => matterNo,
      ),
    withdraw: (api: Api, matterNo: string) => api.send('matterWithdraw', { matterNo }),
    said: undefined,
    unsure: unsureText('申请记录'),
  },
  quota: {
    add: 'quotaApply',
    number: 'applyNo',
    async isThere(api: Api, applyNo: string) {
      // One that isn't there is no fault to speak of.
      const { retCode, data } = await api.send('quotaApproval', { applyNo })
      return isOneOf(retCode, answered.yes, answered.no, answered.notFound) ? !!data : undefined
    },
    said: '额度申请提交成功',
    /** nobody finds his own requests in a list */
    unsure: sentAgain.unsure,
  },
} as const

export type ApplicationKind = keyof typeof applications
