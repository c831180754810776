/**
 * Returns a function for requests that replace each other, such as those for the prices of different days:
 * `await latest(api.request(…), (response) => …)`. It passes the response to the callback, unless a newer request has
 * been passed to `latest` in the meantime. Create one `latest` for all requests that fill the same part of the page.
 */
export function useLatestRequest() {
  let last: object | undefined
  return async <Response>(
    request: Promise<Response>,
    onResponse: (response: Response) => unknown,
  ): Promise<void> => {
    const thisRequest = (last = {})
    const response = await request
    if (thisRequest === last) await onResponse(response)
  }
}

/**
 * Like `useLatestRequest`, but for a request that is repeated, such as each time the page appears. The returned
 * function ignores a response only if a newer request has already had a response.
 *
 * After a failure, the promise of the request has to resolve to undefined. The function ignores it, and can still use
 * the response to an older request.
 */
export function useNewestResponse() {
  let count = 0
  let newest = 0
  return async <Response>(
    request: Promise<Response | undefined>,
    onResponse: (response: Response) => unknown,
  ): Promise<void> => {
    const thisRequest = ++count
    const response = await request
    if (response === undefined || thisRequest < newest) return
    newest = thisRequest
    await onResponse(response)
  }
}
