import { usePhone } from '@/phone'
import { useNewestResponse } from './use-latest-request'

/**
 * Calls `load` each time the page appears, and then `onResponse` with the result. `load` has to return undefined if it
 * has failed: `onResponse` isn't called then, and the page stays as it is. A result that arrives after a newer one is
 * ignored too.
 */
export function useReloadOnAppear<Response>(
  load: () => Promise<Response | undefined>,
  onResponse: (response: Response) => unknown,
): void {
  const newest = useNewestResponse()
  usePhone().onAppear(() => newest(load(), onResponse))
}
