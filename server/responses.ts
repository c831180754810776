// What an operation answers: its data, or a refusal in words that the page shows.
import { ApplicationTab } from '../src/shared/codes/approvals'
import { lookUp, readCode } from '../src/shared/codes/code'
import { RetCode } from '../src/shared/codes/ret-code'
import type { Paged, ResponseRecord } from '../src/shared/records/response'
import type { WithRequired } from '../src/shared/records/with-required'
import type { FieldsWith } from './fields'

const errorTexts = {
  badRequest: '请求参数有误',
  /** unknown and foreign numbers answer alike */
  notFound: '单据不存在或无权查看',
  usedNumber: '申请单号无效或已使用，请重新提交',
  alreadyDecided: '该申请已有审批人处理，不能取消',
  wrongState: '当前状态不能执行该操作',
}

export class ApiError extends Error {
  constructor(
    readonly retMsg: string,
    readonly retCode: RetCode = RetCode.refused,
  ) {
    super(retMsg)
  }
}

/** For what is refused everywhere: `throw refuse('none')`. An operation's own words are a `Refusal` of their own. */
export const apiError = (why: keyof typeof errorTexts) => new ApiError(errorTexts[why])

/** What was looked for. Where there is nothing the words are those for what belongs to somebody else. */
export function orNotFound<T>(found: T | undefined): T {
  if (found === undefined) throw apiError('notFound')
  return found
}

/** The session is missing, unknown or over: HTTP 401. */
export class SignedOut extends Error {}

/** Success. A text is shown by the page, so there is none unless something must be said. */
export const ok = <T>(data: NoInfer<T>, retMsg = ''): ResponseRecord<T> => ({
  retCode: RetCode.ok,
  retMsg,
  data,
})

/** Success without anything to tell but a text. */
export const done = (retMsg = ''): ResponseRecord<never> => ({ retCode: RetCode.ok, retMsg })

export { lookUp }

/** One page of a list whose pages have a size of the server's own. */
export function pageOf<T>(
  body: FieldsWith<'page'>,
  rows: readonly T[],
  size: number,
): WithRequired<Paged<T>, 'items'> {
  const page = body.number('page') ?? 1
  if (!Number.isInteger(page) || page < 1 || !Number.isInteger(size) || size < 1) throw apiError('badRequest')
  return { totalCount: rows.length, items: rows.slice((page - 1) * size, page * size) }
}

/** One page of a list, as `page` and `limit` ask for it. */
export const paged = <T, Size extends string = 'limit'>(
  body: FieldsWith<'page' | NoInfer<Size>>,
  rows: readonly T[],
  { limit = 10, name = 'limit' as Size }: { limit?: number; name?: Size } = {},
): WithRequired<Paged<T>, 'items'> => pageOf(body, rows, body.number(name) ?? limit)

/** For a list that is given whole unless somebody asks for a page of it. */
export const unpaged = { limit: Number.MAX_SAFE_INTEGER }

/** Whether a row stands under a tab of its list, by the states of each tab; any other tab, as "0", shows everything. */
export const inState = <State extends string>(
  tabs: Readonly<Record<string, readonly State[]>>,
  tab: string,
  state: State,
): boolean => lookUp(tabs, tab)?.includes(state) ?? true

/** The same for applications, whose states tell their tab themselves. */
export const isUnderTab = (tab: string, own: ApplicationTab | undefined): boolean =>
  (readCode(ApplicationTab, tab) ?? ApplicationTab.all) === ApplicationTab.all || tab === own

/** Whether a time lies in the days from `startDate` to `endDate`, both included; an end may be left open. */
export function inPeriod(body: FieldsWith<'startDate' | 'endDate'>, time: string): boolean {
  const [day, from, to] = [time.slice(0, 10), body.text('startDate'), body.text('endDate')]
  return (!from || day >= from) && (!to || day <= to)
}

/** Sorted by a time or day, the newest first; of equal ones the later row first. */
export const newestFirst = <T>(rows: readonly T[], time: (row: T) => string): T[] =>
  [...rows].reverse().sort((a, b) => (time(a) < time(b) ? 1 : time(a) > time(b) ? -1 : 0))

/** Some pages take the number 0 for "no answer", and so a zero travels to them as text. */
export const zeroAsText = <Amount extends number | string>(amount: Amount): Amount | '0' =>
  amount === 0 ? '0' : amount
