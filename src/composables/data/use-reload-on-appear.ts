import { usePhone } from '@/phone'
import { useNewestResponse } from './use-latest-request'

/**
 * Calls `load` each time the page appears, and then `onResponse` with the result. If `load` has failed, it returns
 * undefined: `onResponse` isn't called, and the page stays as it is. A result is also ignored if a newer one has come
 * first.
 */
export function useReloadOnAppear<Response>(
  load: () => Promise<Response | undefined>,
  onResponse: (response: Response) => unknown,
): void {
  const newest = useNewestResponse()
  usePhone().onAppear(() => newest(load(), onResponse))
}
