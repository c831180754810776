/**
 * Returns a function that waits for a response, and passes it to a callback unless the function has been called again
 * in the meantime: `await latest(api.request(…), (response) => …)`. So a late response can't overwrite newer data, for
 * example if the user quickly selects one day after another in a list of prices.
 *
 * The callback also gets the response to a failed request. Create one `latest` for all requests that fill the same part
 * of the page.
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
 * `await newest(api.requestData(…), (data) => …)`. It passes the data to the callback, unless a newer request has
 * already returned data. If a request fails, it has to resolve to undefined, as `api.requestData` does. The response to
 * an older request is then still used, which `useLatestRequest` would ignore.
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
