export interface Operation {
  path: string
  /**
   * How the client sends the data of the request:
   * - by default as a JSON body
   * - "query": as one parameter in the query string, `?msgId=M00001`
   * - "suffix": as a text that is appended to the path
   * - "none": the request has no data
   */
  argument?: 'query' | 'suffix' | 'none'
  /**
   * By default, `api` shows the server's message after a refusal or a failure. With "check", the caller has to show the
   * message.
   */
  show?: 'check'
}

/** An operation. `request` and `data` have no values: they only carry the types of the request and the response. */
interface Entry<Request, Data> extends Operation {
  readonly request: Request
  readonly data: Data
}

/** Declares an operation: `operation<Request, Data>(path)`. Leave out `Data` if no page uses the response's data. */
export const operation = <Request, Data = unknown>(path: string, options?: Omit<Operation, 'path'>) =>
  ({ path, ...options }) as Entry<Request, Data>
