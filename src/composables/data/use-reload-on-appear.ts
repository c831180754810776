import { usePhone } from '@/phone'
import { useNewestResponse } from './use-latest-request'

/**
 * Calls `load` each time the page appears, and then `onResponse` with the result. `onResponse` isn't called if `load`
 * returns undefined (it has failed: the page stays as it is), or if a newer result has come first.
 */
export function useReloadOnAppear<Response>(
  load: () => Promise<Response | undefined>,
  onResponse: (response: Response) => unknown,
): void {
  const newest = useNewestResponse()
  usePhone().onAppear(() => newest(load(), onResponse))
}
