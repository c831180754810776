// How an operation of the API server is told.

export interface Operation {
  path: string
  /** what the argument is: the JSON body unless told otherwise; "query" is one key=value, "suffix" follows the path */
  argument?: 'query' | 'suffix' | 'none'
  /** "check" leaves it to the caller to show a failure */
  show?: 'check'
}

/** An operation with what is sent and what it answers where it succeeds: both are types only, and no values. */
interface Entry<Sent, Data> extends Operation {
  readonly sent: Sent
  readonly data: Data
}

/** `operation<what is sent, what it answers>(path)`; without the second it answers something unknown, or nothing. */
export const operation = <Sent, Data = unknown>(path: string, how?: Omit<Operation, 'path'>) =>
  ({ path, ...how }) as Entry<Sent, Data>
