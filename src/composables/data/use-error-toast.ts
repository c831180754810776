import { noConnectionText } from '@/composables/sending/outcomes'
import { isOneOf } from '@/shared/codes/code'
import { RetCode } from '@/shared/codes/ret-code'
import { isSuccess, outcomeOf } from '@/shared/outcomes'
import type { ResponseRecord } from '@/shared/records/response'
import { useServices } from '@/shared/services'

/**
 * Returns the server's message if it says why a request has failed or has no data. Returns "" without a message, after
 * a success, and after the end of the session, which the sign-in page explains.
 */
export const reasonIn = ({ retCode, retMsg = '' }: ResponseRecord): string =>
  isOneOf(retCode, RetCode.ok, RetCode.signedOut) ? '' : retMsg

/** The text that a page shows in place of data that couldn't be loaded or doesn't exist. */
export interface LoadError {
  text: string
  /** a retry may help */
  canRetry: boolean
}
/** The load error after a lost response, and after a failure without a message. */
export const noResponse: LoadError = { text: '加载失败，点击重试', canRetry: true }
/**
 * Returns the load error for data that doesn't exist. `text` is the server's message; without one, the text is
 * 暂无数据.
 */
export const noData = (text = ''): LoadError => ({ text: text || '暂无数据', canRetry: false })

/**
 * Returns the text that a page shows if data couldn't be loaded, and whether a retry may help. The text has the
 * server's message, if there is one. Returns undefined if the data has loaded, and also if the server has none: for
 * that, see `noData`.
 */
export function loadErrorOf(response: ResponseRecord): LoadError | undefined {
  if (isSuccess(response)) return undefined
  const reason = reasonIn(response)
  if (!reason) return noResponse
  const canRetry = outcomeOf(response) === 'unknown'
  return { text: canRetry ? `${reason}\n点击重试` : reason, canRetry }
}

/**
 * Returns a function for responses without data. It shows the reason as a toast: the server's message, 暂无数据 if the
 * data doesn't exist, or that there is no connection. It shows nothing after a server failure without a message,
 * because `api.request` has shown an error already.
 */
export function useErrorToast() {
  const { utils } = useServices()
  return (response: ResponseRecord): void => {
    const reason = reasonIn(response) || (outcomeOf(response) === 'empty' ? noData().text : response.retMsg)
    utils.toast(reason || (response.retCode ? '' : noConnectionText))
  }
}
