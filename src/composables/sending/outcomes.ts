// The outcome of a request that changes something at the server.
import { isOneOf } from '@/shared/codes/code'
import { RetCode } from '@/shared/codes/ret-code'
import { outcomeOf } from '@/shared/outcomes'
import type { ResponseRecord } from '@/shared/records/response'

export const noConnectionText = '无法连接服务器，请稍后重试'
export const serverErrorText = '系统错误'

export interface Result<T = unknown> {
  /**
   * - `confirmed`: the server has done it.
   * - `refused`: the server won't do it.
   * - `failed`: the server has failed, and hasn't done it.
   * - `unsent`: the server has never received it, or the session has ended.
   * - `unknown`: the server may have done it.
   */
  state: 'confirmed' | 'refused' | 'failed' | 'unsent' | 'unknown'
  /** The response, if confirmed. It has no data if the success was only found out afterwards, by `isDone`. */
  response?: ResponseRecord<T>
  /** the message for the user why it wasn't done; empty if they know already */
  reason?: string
  /** An earlier try may have arrived: `reason` is about the last one only. */
  mayHaveArrived?: boolean
}

/**
 * Returns whether the response leaves open if the server has done what was requested: it was lost or unreadable, or
 * reports a failure without a message. A failure with a message counts as known: the user reads why.
 */
export const isOutcomeUnknown = (response: ResponseRecord): boolean =>
  !response.isUnsent &&
  !(response.retCode === RetCode.failed && response.retMsg) &&
  outcomeOf(response) === 'unknown'

/** Returns whether the server has refused the request and done nothing, with or without a reason. */
export const isRefusal = ({ retCode }: ResponseRecord): boolean =>
  isOneOf(retCode, RetCode.refused, RetCode.needsConfirmation, RetCode.notFound)

/**
 * Returns the outcome of a request. If the response leaves it open, `isDone` looks it up at the server, and returns
 * undefined if it can't be found out. Pass `mayHaveArrived` if an earlier try of the same request may have succeeded:
 * then even a refusal leaves the outcome open, because the server may only have refused the repetition.
 */
export async function settle<T>(
  response: ResponseRecord<T>,
  isDone?: () => Promise<boolean | undefined>,
  mayHaveArrived = false,
): Promise<Result<T>> {
  const { retCode, retMsg, isUnsent } = response
  if (retCode === RetCode.ok) return { state: 'confirmed', response }
  // The sign-in page explains an ended session. A server may use the same code for a refusal: then its message is
  // shown.
  if (retCode === RetCode.signedOut) return { state: 'unsent', reason: retMsg, mayHaveArrived }
  const reason = retMsg || (retCode === RetCode.noResponse ? noConnectionText : serverErrorText)
  if (isUnsent) return { state: 'unsent', reason, mayHaveArrived }
  const isRefused = isRefusal(response)
  if (isRefused && !mayHaveArrived) return { state: 'refused', reason }

  const wasDone = await isDone?.()
  if (wasDone) return { state: 'confirmed', response: { retCode: RetCode.ok } }
  if (isRefused) return { state: 'refused', reason, mayHaveArrived: wasDone === undefined }
  // After any response, the server won't do later what it hasn't done yet.
  const isOver = !isOutcomeUnknown(response) || (wasDone === false && retCode !== RetCode.noResponse)
  return { state: isOver ? 'failed' : 'unknown', reason }
}

/** Sends an idempotent request. If its outcome is unknown, sends it once more and returns the second response. */
export async function retryOnce<T>(send: () => Promise<ResponseRecord<T>>): Promise<ResponseRecord<T>> {
  const response = await send()
  return isOutcomeUnknown(response) ? send() : response
}
