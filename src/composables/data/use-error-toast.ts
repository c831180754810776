import { isOneOf } from '#domain/codes/code'
import { RetCode } from '#domain/codes/ret-code'
import type { ResponseRecord } from '#domain/records/response'
import { isSuccess, noConnectionText, outcomeOf } from '@/shared/outcomes'
import { useServices } from '@/shared/services'

/**
 * Returns the server's message about a request that was refused, has failed or found no data. Returns "" if there is no
 * message, if the request was successful, and if the session has ended: the client then asks the user to sign in again.
 */
export const reasonIn = ({ retCode, retMsg = '' }: ResponseRecord): string =>
  isOneOf(retCode, RetCode.ok, RetCode.signedOut) ? '' : retMsg

/** The text that a page shows in place of data that couldn't be loaded or doesn't exist. */
export interface LoadError {
  /** the server's message, or a default text if there is none. It ends with 点击重试 if `canRetry` is true. */
  text: string
  /** whether a retry may help: load the data again when the user taps the text */
  canRetry: boolean
}
/** The load error if the server has sent no message, for example because the response was lost. */
export const noResponse: LoadError = { text: '加载失败，点击重试', canRetry: true }
/** Returns the load error for data that doesn't exist. `text` is the server's message, by default 暂无数据. */
export const noData = (text = ''): LoadError => ({ text: text || '暂无数据', canRetry: false })

/**
 * Returns the error that a page shows in place of data that couldn't be loaded. Returns undefined if the request was
 * successful, even if the response has no data: the page can then show `noData()`.
 */
export function loadErrorOf(response: ResponseRecord): LoadError | undefined {
  if (isSuccess(response)) return undefined
  const reason = reasonIn(response)
  if (!reason) return noResponse
  const canRetry = outcomeOf(response) === 'unknown'
  return { text: canRetry ? `${reason}\n点击重试` : reason, canRetry }
}

/**
 * Returns a function that shows in a toast why a response doesn't have the data that the page needs:
 * `showError(response)`. The toast has the server's message. Without a message it has 暂无数据 if the server found no
 * data, or 无法连接服务器，请稍后重试 if there was no response.
 *
 * Pass it the response to `api.request`, which shows some errors itself: the user still sees each error only once. If
 * the session has ended, the function shows nothing, because the client asks the user to sign in again.
 */
export function useErrorToast() {
  const { utils } = useServices()
  return (response: ResponseRecord): void => {
    const reason = reasonIn(response) || (outcomeOf(response) === 'empty' ? noData().text : response.retMsg)
    utils.toast(reason || (response.retCode ? '' : noConnectionText))
  }
}
