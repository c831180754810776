/**
 * Returns a function for requests that replace each other, such as those for the prices of different days:
 * `await latest(api.request(…), (response) => …)`. It calls back with the response, unless a newer request has been
 * passed to `latest` in the meantime. Create one `latest` for all requests that fill the same part of the page.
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
 * Like `useLatestRequest`, but for one request that is sent repeatedly. A response is ignored only if a newer request
 * has already had a response. If a request has failed, its promise has to resolve to undefined: it is ignored, and an
 * older response can still be used.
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
