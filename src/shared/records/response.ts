/** What every caller of a server operation receives. `data` is there only on success. */
export interface ResponseRecord<T = unknown> {
  /** "200" success, "401" session ended, "" no answer; other codes belong to single operations */
  retCode: string
  retMsg?: string
  /** the phone had no line: the server never heard of it */
  isUnsent?: boolean
  data?: T
}

export interface Paged<T> {
  /** the number of entries in the whole list */
  totalCount: number
  items: T[]
}
