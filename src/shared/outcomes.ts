// Classifies responses: the `retCode` alone doesn't say whether there is data, or whether a retry makes sense.
import { isOneOf } from './codes/code'
import { RetCode } from './codes/ret-code'
import type { Paged, ResponseRecord } from './records/response'

/**
 * The outcome of a request:
 * - `data`: the response contains the data.
 * - `empty`: there is no data. Either nothing was found, or the request has succeeded without data to return: `retCode`
 *   is then "200".
 * - `refused`: the server refuses the request, or the session has ended.
 * - `unknown`: there was no usable response, or the server has failed. Only then does a retry make sense.
 */
export type Outcome = 'data' | 'empty' | 'refused' | 'unknown'

/**
 * Returns the outcome of a request by its response: "data", "empty", "refused" or "unknown". Use it instead of
 * comparing `retCode`.
 */
export function outcomeOf({ retCode, retMsg, data }: ResponseRecord): Outcome {
  if (retCode === RetCode.ok) return data === undefined ? 'empty' : 'data'
  if (retCode === RetCode.notFound) return 'empty'
  if (retCode === RetCode.failed) return 'unknown'
  return retMsg || isOneOf(retCode, RetCode.refused, RetCode.needsConfirmation, RetCode.signedOut)
    ? 'refused'
    : 'unknown'
}

/** Returns whether the request has succeeded: the response contains the data, or says that there is none. */
export const isSuccess = (response: ResponseRecord): boolean =>
  outcomeOf(response) === 'data' || outcomeOf(response) === 'empty'

type ResponsePromise<Data> = Promise<ResponseRecord<Data>>

/**
 * Waits for the response to a request, and resolves to its data. Resolves to `empty` if the server has no data, and to
 * undefined if it refused the request or the outcome is unknown.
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
 * Waits for the response to a request for data that the page can do without, and resolves to this data. Resolves to
 * `empty` if the server has no data or refused the request, and to undefined if the outcome is unknown. Only then does
 * a retry make sense.
 */
export async function optionalData<Data, Empty>(
  request: ResponsePromise<Data>,
  empty: Empty,
): Promise<Data | Empty | undefined> {
  const response = await request
  return outcomeOf(response) === 'refused' ? empty : dataOrEmpty(request, empty)
}

/**
 * Waits for the response to a request, and resolves to the list that `read` takes from its data. Resolves to `[]` if
 * the server has no data or the data has no list, and to undefined if the server refused the request or the outcome is
 * unknown.
 */
export async function listIn<Data, Row>(
  request: ResponsePromise<Data>,
  read: (data: Data) => Row[] | undefined,
): Promise<Row[] | undefined> {
  const data = await dataOrEmpty(request, null)
  return data === null ? [] : data && (read(data) ?? [])
}

/**
 * Waits for the response to a request for one page of a list, and resolves to its rows. Resolves to `[]` if the server
 * has none, and to undefined if it refused the request or the outcome is unknown.
 */
export const rowsOf = <Row>(request: ResponsePromise<Paged<Row>>) => listIn(request, ({ items }) => items)
