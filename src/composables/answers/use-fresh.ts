import { usePhone } from '@/phone'
import type { ResponseRecord } from '@/shared'
import { answered } from '@/shared/codes/answers'
import { useNewest } from './use-latest'

/**
 * Asks each time that the page is seen, and hears the newest answer alone. What can't be had leaves what is shown as it
 * was; an answer that is taken whole tells by its code that it is none.
 */
export function useFresh<Answer>(
  ask: () => Promise<Answer | undefined>,
  hear: (answer: Answer) => unknown,
): void {
  const newest = useNewest()
  async function had(): Promise<Answer | undefined> {
    const answer = await ask()
    const { retCode = answered.yes } = Object(answer) as Partial<ResponseRecord>
    return retCode === answered.yes ? answer : undefined
  }
  usePhone().onAppear(() => newest(had(), hear))
}
