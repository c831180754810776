// What an answer says about the thing that was sent.
import { answered } from '@/shared/codes/answers'
import { isOneOf } from '@/shared/codes/code'
import { outcomeOf } from '@/shared/outcomes'
import type { ResponseRecord } from '@/shared/records/response'

export const noLine = '无法连接服务器，请稍后重试'
export const failure = '系统错误'

/**
 * Without a clear answer the server may have acted all the same, however its answer got lost. A failure that it has words
 * for is clear: its user reads why.
 */
export const isUnsure = (answer: ResponseRecord): boolean =>
  !answer.isUnsent &&
  !(answer.retCode === answered.failed && answer.retMsg) &&
  outcomeOf(answer) === 'unknown'

/** The server has done nothing, whether it says why or not. */
export const isRefusal = ({ retCode }: ResponseRecord): boolean =>
  isOneOf(retCode, answered.no, answered.inDoubt, answered.notFound)

/** For what does no harm when it is sent again: once more where the answer was lost. */
export async function repeated<T>(send: () => Promise<ResponseRecord<T>>): Promise<ResponseRecord<T>> {
  const answer = await send()
  return isUnsure(answer) ? send() : answer
}

/** A try of which it is clear that nothing has come of it: refused, or as good as never sent. Its user hears why. */
export function ended(answer: ResponseRecord): ResponseRecord<never> {
  const { retCode, retMsg } = answer
  if (retCode === answered.signedOut) return { retCode, retMsg }
  if (isRefusal(answer)) return { retCode: answered.no, retMsg: retMsg || failure }
  const reason = retCode === answered.none ? noLine : failure
  return { retCode: answered.none, retMsg: retMsg || reason, isUnsent: true }
}
