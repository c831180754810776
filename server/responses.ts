// Builds the responses of operations: data, or an error with a text that the page shows.
import { ApplicationTab } from '#domain/codes/approvals'
import { readCode } from '#domain/codes/code'
import { RetCode } from '#domain/codes/ret-code'
import type { Paged, ResponseRecord } from '#domain/records/response'
import type { WithRequired } from '#domain/records/with-required'
import type { FieldsWith } from './fields'

const errorTexts = {
  badRequest: '请求参数有误',
  notFound: '单据不存在或无权查看',
  usedNumber: '单号无效或已使用，请重新提交',
  noTask: '该审批任务不存在或已处理',
  alreadyDecided: '该申请已有审批人处理，不能取消',
  wrongState: '当前状态不能执行该操作',
}

/** An error that the user reads. The response has HTTP status 200, with this `retCode` and `retMsg`. */
export class ApiError extends Error {
  constructor(
    readonly retMsg: string,
    readonly retCode: RetCode = RetCode.refused,
  ) {
    super(retMsg)
  }
}

/** Returns an error with one of the common texts: `throw apiError('notFound')`. For any other text use `ApiError`. */
export const apiError = (why: keyof typeof errorTexts) => new ApiError(errorTexts[why])

/** Returns the row that a look-up has found. Throws the `notFound` error for undefined. */
export function orNotFound<T>(row: T | undefined): T {
  if (row === undefined) throw apiError('notFound')
  return row
}

/** Thrown if the session is missing, unknown or has ended. The response then has HTTP status 401. */
export class SignedOut extends Error {}

/**
 * Returns the response of a successful operation, with its data. `retMsg` is a message for the user, such as 修改成功.
 * Only some pages show it.
 */
export const ok = <T>(data: NoInfer<T>, retMsg = ''): ResponseRecord<T> => ({
  retCode: RetCode.ok,
  retMsg,
  data,
})

/** Returns the response of a successful operation without data. For `retMsg`, see `ok`. */
export const done = (retMsg = ''): ResponseRecord<never> => ({ retCode: RetCode.ok, retMsg })

/**
 * Returns one page of the list `rows`. After the last page, its `items` are []. The request has the number of the page
 * in `page`, by default 1. `size` is the number of rows on a page. Throws `badRequest` unless both are positive whole
 * numbers.
 */
export function pageOf<T>(
  body: FieldsWith<'page'>,
  rows: readonly T[],
  size: number,
): WithRequired<Paged<T>, 'items'> {
  const page = body.number('page') ?? 1
  if (!Number.isInteger(page) || page < 1 || !Number.isInteger(size) || size < 1) throw apiError('badRequest')
  return { totalCount: rows.length, items: rows.slice((page - 1) * size, page * size) }
}

/** Like `pageOf`, for a request with the page size in `limit`. `defaultSize` is for requests without `limit`. */
export const paged = <T>(body: FieldsWith<'page' | 'limit'>, rows: readonly T[], defaultSize = 10) =>
  pageOf(body, rows, body.number('limit') ?? defaultSize)

/**
 * Returns whether an application belongs to the tab that the client has requested (`tab`). `stateTab` is the tab for
 * the application's state, such as `loanStates[state].tab`. Always true if `tab` is "0" (全部), "" or unknown.
 */
export const isUnderTab = (tab: string, stateTab: ApplicationTab | undefined): boolean =>
  (readCode(ApplicationTab, tab) ?? ApplicationTab.all) === ApplicationTab.all || tab === stateTab

/**
 * Returns whether `time` is within the request's `startDate` and `endDate`, both days included. A missing or empty date
 * sets no limit. `time` is a time or a day: "2024-05-01 09:30:00" or "2024-05-01".
 */
export function inPeriod(body: FieldsWith<'startDate' | 'endDate'>, time: string): boolean {
  const [day, from, to] = [time.slice(0, 10), body.text('startDate'), body.text('endDate')]
  return (!from || day >= from) && (!to || day <= to)
}

/**
 * Returns a copy of the rows sorted by a time or day, newest first. If two rows have the same time, the one that is
 * later in `rows` comes first, because tables have their newest rows at the end.
 */
export const newestFirst = <T>(rows: readonly T[], time: (row: T) => string): T[] =>
  [...rows].reverse().sort((a, b) => (time(a) < time(b) ? 1 : time(a) > time(b) ? -1 : 0))

/** Returns the text "0" for zero, and other amounts unchanged: some pages treat the number 0 as a missing value. */
export const zeroAsText = <Amount extends number | string>(amount: Amount): Amount | '0' =>
  amount === 0 ? '0' : amount
