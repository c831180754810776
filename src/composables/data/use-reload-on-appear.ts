import { usePhone } from '@/phone'
import { useNewestResponse } from './use-latest-request'

/**
 * Calls `load` when the page opens and each time it appears again, and then `onResponse` with the result. If loading
 * fails, `load` has to resolve to undefined, as the function `dataOrEmpty` does: then `onResponse` isn't called, and
 * the page keeps its old data. A result that arrives after a newer one is ignored too.
 */
export function useReloadOnAppear<Response>(
  load: () => Promise<Response | undefined>,
  onResponse: (response: Response) => unknown,
): void {
  const newest = useNewestResponse()
  usePhone().onAppear(() => newest(load(), onResponse))
}
