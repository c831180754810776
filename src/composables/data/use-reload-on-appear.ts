import { usePhone } from '@/phone'
import { useNewestResponse } from './use-latest-request'

/**
 * Asks each time that the page is seen, and hears only the newest answer. A question that fails changes nothing on the
 * page: `ask` answers nothing then.
 */
export function useReloadOnAppear<Answer>(
  load: () => Promise<Answer | undefined>,
  onResponse: (answer: Answer) => unknown,
): void {
  const newest = useNewestResponse()
  usePhone().onAppear(() => newest(load(), onResponse))
}
