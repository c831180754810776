import { usePhone } from '@/phone'
import { useNewestResponse } from './use-latest-request'

/**
 * Loads data when the page opens, and again each time the user comes back to it. Calls `load`, and then `onResponse`
 * with the result.
 *
 * If loading fails, `load` has to resolve to undefined, as the function `dataOrEmpty` does. Then `onResponse` isn't
 * called, and the page keeps its old data. A result that arrives after a newer one is ignored too.
 */
export function useReloadOnAppear<Response>(
  load: () => Promise<Response | undefined>,
  onResponse: (response: Response) => unknown,
): void {
  const newest = useNewestResponse()
  usePhone().onAppear(() => newest(load(), onResponse))
}
