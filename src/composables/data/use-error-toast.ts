import { noConnectionText } from '@/composables/sending/outcomes'
import { isOneOf } from '@/shared/codes/code'
import { RetCode } from '@/shared/codes/ret-code'
import { isSuccess, outcomeOf } from '@/shared/outcomes'
import type { ResponseRecord } from '@/shared/records/response'
import { useServices } from '@/shared/services'

/**
 * Returns the server's message about a request that was refused, has failed or found no data. Returns "" without a
 * message, after a success, and if the session has ended: the sign-in page says so.
 */
export const reasonIn = ({ retCode, retMsg = '' }: ResponseRecord): string =>
  isOneOf(retCode, RetCode.ok, RetCode.signedOut) ? '' : retMsg

/** The text that a page shows in place of data that couldn't be loaded or doesn't exist. */
export interface LoadError {
  text: string
  /** whether a retry may help: the page then loads the data again when the user taps the text */
  canRetry: boolean
}
/** The load error if the server has sent no message, in most cases because the response was lost. */
export const noResponse: LoadError = { text: '加载失败，点击重试', canRetry: true }
/** Returns the load error for data that doesn't exist. `text` is the server's message, by default 暂无数据. */
export const noData = (text = ''): LoadError => ({ text: text || '暂无数据', canRetry: false })

/**
 * Returns why data couldn't be loaded, for the page to show in its place. Returns undefined if the response has the
 * data, or says that there is none: the page can then show `noData()`.
 *
 * `text` is the server's message, or 加载失败，点击重试 without one. If the outcome is unknown, 点击重试 is added below
 * the message. `canRetry` is true whenever `text` ends with 点击重试: load the data again when the user taps it.
 */
export function loadErrorOf(response: ResponseRecord): LoadError | undefined {
  if (isSuccess(response)) return undefined
  const reason = reasonIn(response)
  if (!reason) return noResponse
  const canRetry = outcomeOf(response) === 'unknown'
  return { text: canRetry ? `${reason}\n点击重试` : reason, canRetry }
}

/**
 * Returns a function that shows the user in a toast why a response has no data: `showError(response)`. The toast has
 * the server's message, 暂无数据 if the data doesn't exist, or 无法连接服务器，请稍后重试 if there was no response. If
 * the response has data, the toast has the server's message too.
 *
 * Pass it the response to `api.request`, which itself shows a toast after an HTTP status of 500: the function shows
 * nothing then. It also shows nothing if the session has ended: the sign-in page says so.
 */
export function useErrorToast() {
  const { utils } = useServices()
  return (response: ResponseRecord): void => {
    const reason = reasonIn(response) || (outcomeOf(response) === 'empty' ? noData().text : response.retMsg)
    utils.toast(reason || (response.retCode ? '' : noConnectionText))
  }
}
