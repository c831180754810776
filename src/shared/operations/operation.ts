export interface Operation {
  path: string
  /**
   * Where the request's data goes: by default into a JSON body. With "query", it is a single key=value in the query
   * string. With "suffix", it is a text that is appended to the path. With "none", the request has no data.
   */
  argument?: 'query' | 'suffix' | 'none'
  /**
   * By default, `api` shows the server's message after a refusal or a failure. With "check", the caller has to show it.
   */
  show?: 'check'
}

/**
 * An operation with the types of its request and of its response's data. `request` and `data` exist only for the type
 * checker: at run time both are undefined.
 */
interface Entry<Request, Data> extends Operation {
  readonly request: Request
  readonly data: Data
}

/** Declares an operation: `operation<Request, Data>(path)`. Leave out `Data` if no page uses the response's data. */
export const operation = <Request, Data = unknown>(path: string, options?: Omit<Operation, 'path'>) =>
  ({ path, ...options }) as Entry<Request, Data>
