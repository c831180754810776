import type { RetCode } from '../codes/ret-code'

/** What every caller of a server operation receives. `data` is there only on success. */
export interface ResponseRecord<T = unknown> {
  retCode: RetCode
  retMsg?: string
  /** the phone had no line: the server never heard of it */
  isUnsent?: boolean
  data?: T
}

export interface Paged<T> {
  /** the number of entries in the whole list */
  totalCount: number
  items?: T[]
}
