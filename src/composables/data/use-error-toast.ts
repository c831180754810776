import { noConnectionText } from '@/composables/sending/outcomes'
import { isOneOf } from '@/shared/codes/code'
import { RetCode } from '@/shared/codes/ret-code'
import { isSuccess, outcomeOf } from '@/shared/outcomes'
import type { ResponseRecord } from '@/shared/records/response'
import { useServices } from '@/shared/services'

/** Why the server doesn't tell or do it, in its own words. What goes with "200" tells that all went well. */
export const reasonIn = ({ retCode, retMsg = '' }: ResponseRecord): string =>
  isOneOf(retCode, RetCode.ok, RetCode.signedOut) ? '' : retMsg

/** What stands in place of something that was asked for. */
export interface LoadError {
  text: string
  /** it may come when it is asked for again */
  canRetry: boolean
}
/** Nobody knows why. */
export const noResponse: LoadError = { text: '加载失败，点击重试', canRetry: true }
/** There is none; the server may say why. */
export const noData = (text = ''): LoadError => ({ text: text || '暂无数据', canRetry: false })

/** Why a list that was asked for isn't there, in the server's own words where it has some; undefined once it has come. */
export function loadErrorOf(answer: ResponseRecord): LoadError | undefined {
  if (isSuccess(answer)) return undefined
  const reason = reasonIn(answer)
  if (!reason) return noResponse
  const canRetry = outcomeOf(answer) === 'unknown'
  return { text: canRetry ? `${reason}\n点击重试` : reason, canRetry }
}

/** Says why the server hasn't done what was asked; also that it hasn't answered at all, or has answered with nothing. */
export function useErrorToast() {
  const { utils } = useServices()
  return (answer: ResponseRecord): void => {
    const reason = reasonIn(answer) || (outcomeOf(answer) === 'empty' ? noData().text : answer.retMsg)
    utils.toast(reason || (answer.retCode ? '' : noConnectionText))
  }
}
