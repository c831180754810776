import type { RetCode } from '../codes/ret-code'

/**
 * The response to a server request. `data` is only set if the request succeeded. Only functions with a callback, such
 * as `api.login(text, callback)`, also pass on the `data` of a refusal.
 */
export interface ResponseRecord<T = unknown> {
  retCode: RetCode
  retMsg?: string
  /** True if the phone was offline, so that the server never received the request. */
  isUnsent?: boolean
  data?: T
}

export interface Paged<T> {
  /** number of items in the whole list, on all pages */
  totalCount: number
  items?: T[]
}
