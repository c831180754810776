import { usePhone } from '@/phone'
import { useLatest } from './use-latest'

/**
 * Asks each time that the page is seen, and hears the newest answer alone. What can't be had leaves what is shown as it
 * was.
 */
export function useFresh<Answer>(
  ask: () => Promise<Answer | undefined>,
  hear: (answer: Answer) => unknown,
): void {
  const latest = useLatest()
  usePhone().onAppear(() => latest(ask(), (answer) => answer !== undefined && hear(answer)))
}
