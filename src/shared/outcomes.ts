// Functions that read responses: has the request succeeded, is there data, and does a retry make sense?
import { isOneOf } from '#domain/codes/code'
import { RetCode } from '#domain/codes/ret-code'
import type { Paged, ResponseRecord } from '#domain/records/response'

/** The outcome of a request. `outcomeOf` explains the values. */
export type Outcome = 'data' | 'empty' | 'refused' | 'unknown'

/**
 * Returns the outcome of a request by its response. Use it instead of comparing `retCode`.
 * - "data": the response contains data. An empty list is data too.
 * - "empty": the server has found nothing, or has processed the request without returning any data.
 * - "refused": the server refuses the request, the user has to confirm it first, or the session has ended.
 * - "unknown": there was no usable response, or the server has failed. A retry makes sense only in this case.
 *
 * For a request that changes something, use `isOutcomeUnknown` or `settle` instead: they count a failure with a message
 * as not made.
 */
export function outcomeOf({ retCode, retMsg, data }: ResponseRecord): Outcome {
  if (retCode === RetCode.ok) return data === undefined ? 'empty' : 'data'
  if (retCode === RetCode.notFound) return 'empty'
  if (retCode === RetCode.failed) return 'unknown'
  return retMsg || isOneOf(retCode, RetCode.refused, RetCode.needsConfirmation, RetCode.signedOut)
    ? 'refused'
    : 'unknown'
}

/** Returns whether a request has succeeded: its outcome is then "data" or "empty". See `outcomeOf`. */
export const isSuccess = (response: ResponseRecord): boolean =>
  outcomeOf(response) === 'data' || outcomeOf(response) === 'empty'

export const noConnectionText = '无法连接服务器，请稍后重试'

type ResponsePromise<Data> = Promise<ResponseRecord<Data>>

/**
 * Resolves to the data in the response to a request, or to `empty` if there is none:
 * `dataOrEmpty(api.request('managerQueryCount'), { totalCount: 0 })`. Resolves to undefined if the server refused the
 * request or the outcome is unknown.
 */
export async function dataOrEmpty<Data, Empty>(
  request: ResponsePromise<Data>,
  empty: Empty,
): Promise<Data | Empty | undefined> {
  const response = await request
  const outcome = outcomeOf(response)
  return outcome === 'data' ? response.data : outcome === 'empty' ? empty : undefined
}

/**
 * Resolves to data that the page can do without: `optionalData(api.request('userGet'), null)`. Resolves to `empty` if
 * there is none or the server refused the request, and to undefined if the outcome is unknown: a retry may still load
 * the data.
 */
export async function optionalData<Data, Empty>(
  request: ResponsePromise<Data>,
  empty: Empty,
): Promise<Data | Empty | undefined> {
  const response = await request
  return outcomeOf(response) === 'refused' ? empty : dataOrEmpty(request, empty)
}

/**
 * Resolves to the list that `read` returns from the data in a response, or to `[]` if there is none:
 * `listIn(api.request('companyQuery', { userId }), ({ invoice }) => invoice)`. Resolves to undefined if the server
 * refused the request or the outcome is unknown.
 */
export async function listIn<Data, Row>(
  request: ResponsePromise<Data>,
  read: (data: Data) => Row[] | undefined,
): Promise<Row[] | undefined> {
  const data = await dataOrEmpty(request, null)
  return data === null ? [] : data && (read(data) ?? [])
}

/**
 * Resolves to the rows in the response to a request for one page of a list, or to `[]` if there are none. Resolves to
 * undefined if the server refused the request or the outcome is unknown.
 */
export const rowsOf = <Row>(request: ResponsePromise<Paged<Row>>) => listIn(request, ({ items }) => items)
