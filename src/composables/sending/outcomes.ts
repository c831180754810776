// The outcome of a request that changes something at the server.
import { isOneOf } from '#domain/codes/code'
import { RetCode } from '#domain/codes/ret-code'
import type { ResponseRecord } from '#domain/records/response'
import { noConnectionText, outcomeOf } from '@/shared/outcomes'

export const serverErrorText = '系统错误'

export interface Result<T = unknown> {
  /**
   * The outcome of the requested change:
   * - `confirmed`: the server has made it.
   * - `refused`: the server won't make it.
   * - `failed`: the server has failed, and hasn't made it.
   * - `unsent`: the request never reached the server, or the session has ended.
   * - `unknown`: the server may have made it, or may still be processing the request.
   */
  state: 'confirmed' | 'refused' | 'failed' | 'unsent' | 'unknown'
  /**
   * Only for `confirmed`: the server's response. It is just `{ retCode: '200' }` if the response was lost or reported
   * an error, and the client has found out that the change was made.
   */
  response?: ResponseRecord<T>
  /**
   * Why the change wasn't made, as a message for the user. Undefined if the session has ended: the sign-in page tells
   * the user.
   */
  reason?: string
  /** Only for `unknown`: why the server has refused a retry, while the first request may still succeed. */
  refusal?: string
}

/**
 * Returns true if the response doesn't show whether the server has made the requested change: the response was lost or
 * unreadable, or reports a failure without a message. If the failure has a message, the change counts as not made.
 */
export const isOutcomeUnknown = (response: ResponseRecord): boolean =>
  !response.isUnsent &&
  !(response.retCode === RetCode.failed && response.retMsg) &&
  outcomeOf(response) === 'unknown'

/**
 * Returns true if the server has refused the request and changed nothing. For example, the user has to confirm the
 * request first, or the data doesn't exist.
 */
export const isRefusal = ({ retCode }: ResponseRecord): boolean =>
  isOneOf(retCode, RetCode.refused, RetCode.needsConfirmation, RetCode.notFound)

/**
 * Finds out from the `response` to a request whether the server has made the requested change. After a lost response or
 * a failure, `isDone` checks this with the server: it resolves to undefined if the outcome is still unknown. After a
 * lost response, the outcome is also unknown if `isDone` resolves to false: the request may still be running.
 *
 * Set `mayHaveArrived` if an earlier try of the same request may have succeeded. `isDone` then also runs after a
 * refusal: the server may have refused the request because the change was already made.
 */
export async function settle<T>(
  response: ResponseRecord<T>,
  isDone?: () => Promise<boolean | undefined>,
  mayHaveArrived = false,
): Promise<Result<T>> {
  const { retCode, retMsg, isUnsent } = response
  if (retCode === RetCode.ok) return { state: 'confirmed', response }
  // The session has ended. Some servers also use this code to refuse a request: `retMsg` then has the reason.
  if (retCode === RetCode.signedOut) return { state: 'unsent', reason: retMsg }
  const reason = retMsg || (retCode === RetCode.noResponse ? noConnectionText : serverErrorText)
  if (isUnsent) return { state: 'unsent', reason }
  const isRefused = isRefusal(response)
  if (isRefused && !mayHaveArrived) return { state: 'refused', reason }

  const wasDone = await isDone?.()
  if (wasDone) return { state: 'confirmed', response: { retCode: RetCode.ok } }
  if (isRefused) return { state: 'refused', reason }
  const hasFailed = !isOutcomeUnknown(response) || (wasDone === false && retCode !== RetCode.noResponse)
  return { state: hasFailed ? 'failed' : 'unknown', reason }
}

/**
 * Sends a request with `send`, and once more if the outcome is unknown. Resolves to the last response, or to the first
 * one if the phone is offline at the second try. Use `retryOnce` only for idempotent requests.
 */
export async function retryOnce<T>(send: () => Promise<ResponseRecord<T>>): Promise<ResponseRecord<T>> {
  const first = await send()
  if (!isOutcomeUnknown(first)) return first
  const second = await send()
  return second.isUnsent ? first : second
}
