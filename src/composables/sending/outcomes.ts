// The outcome of a request that changes something at the server.
import { isOneOf } from '@/shared/codes/code'
import { RetCode } from '@/shared/codes/ret-code'
import { outcomeOf } from '@/shared/outcomes'
import type { ResponseRecord } from '@/shared/records/response'

export const noConnectionText = '无法连接服务器，请稍后重试'
export const serverErrorText = '系统错误'

export interface Result<T = unknown> {
  /**
   * The outcome of the requested change:
   * - `confirmed`: the server has made it.
   * - `refused`: the server won't make it.
   * - `failed`: the server has failed, and hasn't made it.
   * - `unsent`: the request never reached the server, or the session has ended.
   * - `unknown`: the server may have made it.
   */
  state: 'confirmed' | 'refused' | 'failed' | 'unsent' | 'unknown'
  /**
   * Only for `confirmed`: the server's response. If the response was lost or reported an error, but the change was made
   * all the same, this is `{ retCode: '200' }`, without data.
   */
  response?: ResponseRecord<T>
  /**
   * Why the change wasn't made, as a message for the user. Undefined if the session has ended: the sign-in page tells
   * the user.
   */
  reason?: string
  /** True if an earlier try of the same request may have succeeded. `reason` says why the last try has failed. */
  mayHaveArrived?: boolean
}

/**
 * Returns true if the response doesn't show whether the server has made the requested change: the response was lost or
 * unreadable, or reports a failure without a message. Returns false for a failure with a message, because the change
 * then counts as not made.
 */
export const isOutcomeUnknown = (response: ResponseRecord): boolean =>
  !response.isUnsent &&
  !(response.retCode === RetCode.failed && response.retMsg) &&
  outcomeOf(response) === 'unknown'

/**
 * Returns true if the server has refused the request and done nothing. This includes requests that the user has to
 * confirm first, and requests for data that doesn't exist.
 */
export const isRefusal = ({ retCode }: ResponseRecord): boolean =>
  isOneOf(retCode, RetCode.refused, RetCode.needsConfirmation, RetCode.notFound)

/**
 * Finds out whether the server has made a requested change. `response` is the response to the request. Resolves to a
 * `Result`: its `state` is the outcome, and its `reason` is the message for the user if the change wasn't made.
 *
 * If the response was lost or reports a failure, `isDone` runs. It checks with the server whether the change was made,
 * and resolves to undefined if that is unknown. If `isDone` finds the change, the state is `confirmed`. Otherwise the
 * state depends on the response:
 * - It was lost: `unknown`, because the server may still be processing the request.
 * - It reports a failure with a message: `failed`.
 * - It reports a failure without a message: `failed` if `isDone` has resolved to false, otherwise `unknown`.
 *
 * Pass `mayHaveArrived` if an earlier try of the same request may have succeeded. `isDone` then runs after a refusal
 * too, because the server may only have refused to make the same change twice.
 */
export async function settle<T>(
  response: ResponseRecord<T>,
  isDone?: () => Promise<boolean | undefined>,
  mayHaveArrived = false,
): Promise<Result<T>> {
  const { retCode, retMsg, isUnsent } = response
  if (retCode === RetCode.ok) return { state: 'confirmed', response }
  // Without a message, this code means that the session has ended, and the sign-in page says so. With a message, the
  // server has refused the request: some servers use the same code for that.
  if (retCode === RetCode.signedOut) return { state: 'unsent', reason: retMsg, mayHaveArrived }
  const reason = retMsg || (retCode === RetCode.noResponse ? noConnectionText : serverErrorText)
  if (isUnsent) return { state: 'unsent', reason, mayHaveArrived }
  const isRefused = isRefusal(response)
  if (isRefused && !mayHaveArrived) return { state: 'refused', reason }

  const wasDone = await isDone?.()
  if (wasDone) return { state: 'confirmed', response: { retCode: RetCode.ok } }
  if (isRefused) return { state: 'refused', reason, mayHaveArrived: wasDone === undefined }
  const hasFailed = !isOutcomeUnknown(response) || (wasDone === false && retCode !== RetCode.noResponse)
  return { state: hasFailed ? 'failed' : 'unknown', reason }
}

/**
 * Sends a request with `send`, and sends it once more if the outcome is unknown. Resolves to the last response. But if
 * the phone is offline by then, resolves to the first one: that request may have arrived. Use it only for idempotent
 * requests.
 */
export async function retryOnce<Response extends ResponseRecord | undefined>(
  send: () => Promise<Response>,
): Promise<Response> {
  const first = await send()
  if (!first || !isOutcomeUnknown(first)) return first
  const second = await send()
  return second?.isUnsent ? first : second
}
