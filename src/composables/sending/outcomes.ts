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
   * The response to a confirmed request. It has no data if the response was lost and `isDone` of `settle` has found
   * that the change was made.
   */
  response?: ResponseRecord<T>
  /**
   * Why the change wasn't made, as a message for the user. Undefined if the session has ended: the sign-in page says
   * so.
   */
  reason?: string
  /** True if an earlier try of the same request may have succeeded. `reason` says why the last try has failed. */
  mayHaveArrived?: boolean
}

/**
 * Returns true if the server may have made the requested change, although the response doesn't say so: the response was
 * lost or unreadable, or reports a failure without a message. Returns false for a failure with a message: the user
 * reads it, and the change counts as not made.
 */
export const isOutcomeUnknown = (response: ResponseRecord): boolean =>
  !response.isUnsent &&
  !(response.retCode === RetCode.failed && response.retMsg) &&
  outcomeOf(response) === 'unknown'

/**
 * Returns true if the server has refused the request and done nothing, with or without a reason. Also returns true if
 * the user has to confirm the request first, and if the requested data doesn't exist.
 */
export const isRefusal = ({ retCode }: ResponseRecord): boolean =>
  isOneOf(retCode, RetCode.refused, RetCode.needsConfirmation, RetCode.notFound)

/**
 * Resolves to the outcome of a request that changes something. Its `state` says whether the server has made the change:
 * - "confirmed": it has. `response` is the response, without data if only `isDone` has found the change.
 * - "refused", "failed", "unsent": this request hasn't made it. `reason` is the message for the user, undefined if the
 *   session has ended. If the result has `mayHaveArrived`, an earlier try may have made the change.
 * - "unknown": it may have.
 *
 * If the response was lost or reports a failure, `isDone` runs: it checks with the server whether the change was made,
 * and resolves to undefined if that is unknown. After a lost response, `isDone` can only confirm the change. If it
 * finds none, the outcome stays "unknown", because the server may still be processing the request.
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
  // A failure with a message is final. After a failure without one, `isDone` decides. After a lost response the outcome
  // stays unknown, even if `isDone` has found no change: the server may still be processing the request.
  const isOver = !isOutcomeUnknown(response) || (wasDone === false && retCode !== RetCode.noResponse)
  return { state: isOver ? 'failed' : 'unknown', reason }
}

/** Sends an idempotent request, and sends it once more if the outcome is unknown. Resolves to the last response. */
export async function retryOnce<T>(send: () => Promise<ResponseRecord<T>>): Promise<ResponseRecord<T>> {
  const response = await send()
  return isOutcomeUnknown(response) ? send() : response
}
