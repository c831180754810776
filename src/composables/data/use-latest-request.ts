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
