/**
 * Returns a function that waits for a response, and passes it to a callback unless the function has been called again
 * in the meantime: `await latest(api.request(…), (response) => …)`. So a late response can't overwrite newer data, for
 * example if the user quickly selects one day after another in a list of prices.
 *
 * The callback also gets the response to a failed request. `await latest(…)` ends even if the callback hasn't run, so
 * put all code that needs the response into the callback. Create one `latest` for all requests that fill the same part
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
 * already returned data.
 *
 * A failed request has to resolve to undefined, as `api.requestData` does: the callback then doesn't run, and the
 * response to an older request is still used. `useLatestRequest` would ignore this response.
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
