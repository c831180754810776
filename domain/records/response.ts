import type { RetCode } from '../codes/ret-code'

/** The response to a request. `outcomeOf` returns what it means. */
export interface ResponseRecord<T = unknown> {
  retCode: RetCode
  retMsg?: string
  /** true if the phone was offline, so that the server never received the request */
  isUnsent?: boolean
  /** only set if the request succeeded, except in the callbacks of functions such as `api.login(text, callback)` */
  data?: T
}

export interface Paged<T> {
  /** number of items in the whole list, on all pages */
  totalCount: number
  items?: T[]
}
