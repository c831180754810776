import { usePhone } from '@/phone'
import { useNewest } from './use-latest'

/**
 * Asks each time that the page is seen, and hears only the newest answer. A question that fails changes nothing on the
 * page: `ask` answers nothing then.
 */
export function useFresh<Answer>(
  ask: () => Promise<Answer | undefined>,
  hear: (answer: Answer) => unknown,
): void {
  const newest = useNewest()
  usePhone().onAppear(() => newest(ask(), hear))
}
