/**
 * Returns a function for requests that replace each other, such as those for the prices of different days:
 * `await latest(api.request(…), (response) => …)`. It passes the response to the callback, also after a failure. But if
 * `latest` has been called again in the meantime, the callback doesn't run. Create one `latest` for all requests that
 * fill the same part of the page.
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
 * Returns a function for a request that is repeated, such as each time the page appears:
 * `await newest(api.requestData(…), (data) => …)`. It passes the result to the callback, unless a newer request has
 * already had a result.
 *
 * If a request fails, its promise has to resolve to undefined, as that of `api.requestData` does. Then the callback
 * doesn't run, and the page can still use the result of an older request that arrives later.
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
