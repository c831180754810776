// What became of a request that changes something at the server.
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
  response?: ResponseRecord<T>
  /** why nothing was done; "" where the user knows */
  reason?: string
  /** The reason is for this try only: what was sent before may have arrived. */
  mayHaveArrived?: boolean
}

/** The outcome is unknown by the response alone. A failure with a message counts as known: the user reads why. */
export const isOutcomeUnknown = (response: ResponseRecord): boolean =>
  !response.isUnsent &&
  !(response.retCode === RetCode.failed && response.retMsg) &&
  outcomeOf(response) === 'unknown'

/** The server has done nothing, with or without a reason. */
export const isRefusal = ({ retCode }: ResponseRecord): boolean =>
  isOneOf(retCode, RetCode.refused, RetCode.needsConfirmation, RetCode.notFound)

/**
 * Returns what a response means. `isDone` looks at the server's data where the response doesn't tell, and returns undefined
 * if they don't either. After an earlier try that `mayHaveArrived` even a refusal doesn't tell.
 */
export async function settle<T>(
  response: ResponseRecord<T>,
  isDone?: () => Promise<boolean | undefined>,
  mayHaveArrived = false,
): Promise<Result<T>> {
  const { retCode, retMsg, isUnsent } = response
  if (retCode === RetCode.ok) return { state: 'confirmed', response }
  // An ended session leads to the sign-in page, which says all; a server may use the same code for a refusal.
  if (retCode === RetCode.signedOut) return { state: 'unsent', reason: retMsg, mayHaveArrived }
  const reason = retMsg || (retCode === RetCode.noResponse ? noConnectionText : serverErrorText)
  if (isUnsent) return { state: 'unsent', reason, mayHaveArrived }
  const isRefused = isRefusal(response)
  if (isRefused && !mayHaveArrived) return { state: 'refused', reason }

  const found = await isDone?.()
  if (found) return { state: 'confirmed', response: { retCode: RetCode.ok } }
  if (isRefused) return { state: 'refused', reason, mayHaveArrived: found === undefined }
  // Once a server has responded, it won't do later what it hasn't done by then.
  const isOver = !isOutcomeUnknown(response) || (found === false && retCode !== RetCode.noResponse)
  return { state: isOver ? 'failed' : 'unknown', reason }
}

/** Sends an idempotent request, and retries once if the response is lost. */
export async function retryOnce<T>(send: () => Promise<ResponseRecord<T>>): Promise<ResponseRecord<T>> {
  const response = await send()
  return isOutcomeUnknown(response) ? send() : response
}
