// The declaration of an API operation.

export interface Operation {
  path: string
  /**
   * how the request is sent: by default as a JSON body; "query": as one key=value in the query string; "suffix":
   * appended to the path; "none": not at all
   */
  argument?: 'query' | 'suffix' | 'none'
  /** "check": `api` doesn't show the server's message if it refuses or fails, so that the caller can */
  show?: 'check'
}

/** An operation with the types of its request and of the response's data. Both fields exist only as types. */
interface Entry<Request, Data> extends Operation {
  readonly request: Request
  readonly data: Data
}

/** Declares an operation: `operation<Request, Data>(path)`. Leave out `Data` if no page uses the response's data. */
export const operation = <Request, Data = unknown>(path: string, options?: Omit<Operation, 'path'>) =>
  ({ path, ...options }) as Entry<Request, Data>
