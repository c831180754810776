// The kinds of application: which operations, pages and channels each one uses.
import { ApplicationTab } from '#domain/codes/approvals'
import { isOneOf } from '#domain/codes/code'
import { RetCode } from '#domain/codes/ret-code'
import { TripTab } from '#domain/codes/trips'
import type { ResponseRecord } from '#domain/records/response'
import { applicationKinds } from '@/between-pages/application-kinds'
import { ApplicationSent } from '@/between-pages/codes'
import { hasRecentRow } from '@/composables/lists/find-rows'
import type { Api } from '@/shared'
import { dataOrEmpty } from '@/shared/outcomes'
import { retryUnchanged, unknownOutcomeText } from './use-server-action'

/**
 * Returns the count that `read` takes from the response. Returns 0 if the server has no such count, and undefined if
 * loading fails.
 */
async function countIn<Counts>(request: Promise<ResponseRecord<Counts>>, read: (counts: Counts) => number) {
  const counts = await dataOrEmpty(request, null)
  return counts === null ? 0 : counts && (read(counts) || 0)
}

const unknownOutcome = unknownOutcomeText('我的申请')

/** The applications that have lists, a result page and a detail page of their own. */
export const applications = {
  loan: {
    ...applicationKinds.loan,
    title: '借款申请',
    icon: 'assets:st_jk.png',
    /** the operation that submits an application */
    add: 'loanAdd',
    /** the field of the request `loanAdd` that has the application's number */
    number: 'loanNo',
    /** Returns whether the server has the user's application with this number; undefined if unknown. */
    isThere: (api: Api, { no }: { no: string }) =>
      hasRecentRow(
        (page, limit) => api.requestSilently('loanQuery', { page, limit, state: ApplicationTab.all }),
        ({ loanNo }) => loanNo,
        no,
      ),
    code: ApplicationSent.loan,
    form: 'components/main/loan-apply',
    /** the storage key of a rejected loan that the user is resubmitting */
    storageKey: 'loan',
    /** the argument with which `fileData.getFileData` reads the rejected loan */
    fileDataKind: 'loan',
    /** Requests a rejected application, to fill in the form that resubmits it. */
    requestRejected: (api: Api, loanNo: string) => api.request('loanGet', { loanNo }),
    withdraw: (api: Api, loanNo: string) => api.requestSilently('loanWithdraw', { loanNo }),
    unknownOutcome,
    /** Returns the number of the user's applications in progress; undefined if loading fails. */
    count: (request: Api['request']) => countIn(request('loanCount'), ({ count }) => count),
    /** the channel of the badge that shows the number of applications in progress */
    badge: 'loancount',
    /**
     * the channel that reports a withdrawn or resubmitted application. The open page of a resubmitted application then
     * closes. Lists don't need the channel: they reload whenever they appear.
     */
    endedChannel: 'deleteloan',
    /** the field `result` of the messages on `endedChannel` */
    endedResult: 'deleteloan',
  },
  claim: {
    ...applicationKinds.claim,
    title: '报销申请',
    icon: 'assets:st_bx.png',
    add: 'reimAdd',
    number: 'reimNo',
    isThere: (api: Api, { no }: { no: string }) =>
      hasRecentRow(
        (page, limit) => api.requestSilently('reimQuery', { page, limit, state: ApplicationTab.all }),
        ({ reimNo }) => reimNo,
        no,
      ),
    code: ApplicationSent.claim,
    form: 'components/expense/normal',
    storageKey: 'expense',
    fileDataKind: 'reim',
    requestRejected: (api: Api, reimNo: string) => api.request('reimRefill', { reimNo }),
    withdraw: (api: Api, reimNo: string) => api.requestSilently('reimWithDraw', { reimNo }),
    unknownOutcome,
    count: (request: Api['request']) => countIn(request('reimCount'), ({ inPrsCount }) => inPrsCount),
    badge: 'reimcount',
    endedChannel: 'deleteexpense',
    endedResult: 'expense',
  },
  trip: {
    ...applicationKinds.trip,
    title: '出差申请',
    icon: 'assets:st_cc.png',
    add: 'travelAddBusiness',
    number: 'matterNo',
    isThere: (api: Api, { no }: { no: string }) =>
      hasRecentRow(
        (page, pageSize) => api.requestSilently('travelList', { page, pageSize, status: TripTab.all }),
        ({ matterNo }) => matterNo,
        no,
      ),
    code: ApplicationSent.trip,
    form: 'components/travel/travel-apply',
    storageKey: 'edittravel',
    fileDataKind: 'travel',
    requestRejected: (api: Api, matterNo: string) => api.request('travelDetail', { matterNo }),
    withdraw: (api: Api, matterNo: string) => api.requestSilently('travelWithDraw', { matterNo }),
    unknownOutcome,
    count: (request: Api['request']) => countIn(request('travelCount'), ({ count }) => count),
    badge: 'travelcount',
    endedChannel: 'deletetravel',
    endedResult: 'deletetravel',
  },
} as const

/** The applications without a result page: after a successful submission, their form just closes. */
export const otherApplications = {
  matter: {
    add: 'matterAdd',
    number: 'matterNo',
    isThere: (api: Api, { no }: { no: string }) =>
      hasRecentRow(
        (page, limit) => api.requestSilently('matterQuery', { page, limit, state: ApplicationTab.all }),
        ({ matterNo }) => matterNo,
        no,
      ),
    withdraw: (api: Api, matterNo: string) => api.requestSilently('matterWithdraw', { matterNo }),
    successText: undefined,
    unknownOutcome: unknownOutcomeText('申请记录'),
  },
  quota: {
    add: 'quotaApply',
    number: 'applyNo',
    async isThere(api: Api, { no: applyNo }: { no: string }) {
      const { retCode, data } = await api.requestSilently('quotaApproval', { applyNo })
      return isOneOf(retCode, RetCode.ok, RetCode.refused, RetCode.notFound) ? !!data : undefined
    },
    successText: '额度申请提交成功',
    // No page lists the user's own quota applications, so the message asks the user to submit the form again.
    unknownOutcome: retryUnchanged.unknownOutcome,
  },
} as const

export type ApplicationKind = keyof typeof applications
