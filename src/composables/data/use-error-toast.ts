import { noConnectionText } from '@/composables/sending/outcomes'
import { isOneOf } from '@/shared/codes/code'
import { RetCode } from '@/shared/codes/ret-code'
import { isSuccess, outcomeOf } from '@/shared/outcomes'
import type { ResponseRecord } from '@/shared/records/response'
import { useServices } from '@/shared/services'

/**
 * Returns the server's message if it explains a failure or missing data. "" if there is none, after a success (its
 * message says so), and for an ended session (the sign-in page opens).
 */
export const reasonIn = ({ retCode, retMsg = '' }: ResponseRecord): string =>
  isOneOf(retCode, RetCode.ok, RetCode.signedOut) ? '' : retMsg

/** The text that a page shows in place of data that couldn't be loaded or doesn't exist. */
export interface LoadError {
  text: string
  /** a retry may help */
  canRetry: boolean
}
/** The error after a lost response, or one that gives no reason. */
export const noResponse: LoadError = { text: '加载失败，点击重试', canRetry: true }
/** Returns the error for data that doesn't exist. `text` is the server's explanation, if it has one. */
export const noData = (text = ''): LoadError => ({ text: text || '暂无数据', canRetry: false })

/**
 * Returns why data couldn't be loaded, if possible in the server's words. Undefined if the data has loaded, and also
 * if the server has none.
 */
export function loadErrorOf(response: ResponseRecord): LoadError | undefined {
  if (isSuccess(response)) return undefined
  const reason = reasonIn(response)
  if (!reason) return noResponse
  const canRetry = outcomeOf(response) === 'unknown'
  return { text: canRetry ? `${reason}\n点击重试` : reason, canRetry }
}

/**
 * Returns a function that shows why a request has failed or has brought no data: the server's message, 暂无数据 for missing
 * data, or that there is no connection. It shows nothing for a server failure without a message, since `api.request`
 * has shown that already.
 */
export function useErrorToast() {
  const { utils } = useServices()
  return (response: ResponseRecord): void => {
    const reason = reasonIn(response) || (outcomeOf(response) === 'empty' ? noData().text : response.retMsg)
    utils.toast(reason || (response.retCode ? '' : noConnectionText))
  }
}
