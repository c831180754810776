// Classifies responses: the `retCode` alone doesn't say whether there is data, or whether a retry makes sense.
import { isOneOf } from './codes/code'
import { RetCode } from './codes/ret-code'
import type { Paged, ResponseRecord } from './records/response'

/**
 * The outcome of a request:
 * - `data`: the response contains the data.
 * - `empty`: the server has no data. A request that changes something is done, if the `retCode` is "200".
 * - `refused`: the server refuses the request, or the session has ended.
 * - `unknown`: there was no response or an unreadable one, or the server failed, whatever its message. Only then does a
 *   retry make sense.
 */
export type Outcome = 'data' | 'empty' | 'refused' | 'unknown'

/**
 * Returns what a response means: whether it has data, says that there is none, refuses the request, or leaves the
 * outcome unknown. Use it instead of comparing `retCode`.
 */
export function outcomeOf({ retCode, retMsg, data }: ResponseRecord): Outcome {
  if (retCode === RetCode.ok) return data === undefined ? 'empty' : 'data'
  if (retCode === RetCode.notFound) return 'empty'
  if (retCode === RetCode.failed) return 'unknown'
  return retMsg || isOneOf(retCode, RetCode.refused, RetCode.needsConfirmation, RetCode.signedOut)
    ? 'refused'
    : 'unknown'
}

/** Returns true if the response contains the data, or says that there is none. */
export const isSuccess = (response: ResponseRecord): boolean =>
  outcomeOf(response) === 'data' || outcomeOf(response) === 'empty'

type ResponsePromise<Data> = Promise<ResponseRecord<Data>>

/**
 * Waits for a response and returns its data; `empty` if the server has none, undefined if it refused or the outcome is
 * unknown.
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
 * Like `dataOrEmpty`, for data that the page can do without: returns `empty` also if the server refused. Undefined
 * means that the outcome is unknown, so that a retry makes sense.
 */
export async function optionalData<Data, Empty>(
  request: ResponsePromise<Data>,
  empty: Empty,
): Promise<Data | Empty | undefined> {
  const response = await request
  return outcomeOf(response) === 'refused' ? empty : dataOrEmpty(request, empty)
}

/**
 * Returns the list that `read` takes from the response's data: `[]` if the server has none, undefined if it refused or
 * the outcome is unknown.
 */
export async function listIn<Data, Row>(
  request: ResponsePromise<Data>,
  read: (data: Data) => Row[] | undefined,
): Promise<Row[] | undefined> {
  const data = await dataOrEmpty(request, null)
  return data === null ? [] : data && (read(data) ?? [])
}

/** Like `listIn`, for the rows of a paged list. */
export const rowsOf = <Row>(request: ResponsePromise<Paged<Row>>) => listIn(request, ({ items }) => items)
