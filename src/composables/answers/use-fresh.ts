import { usePhone } from '@/phone'
import type { ResponseRecord } from '@/shared'
import { answered } from '@/shared/codes/answers'
import { useNewest } from './use-latest'

/**
 * Asks each time that the page is seen, and hears only the newest answer. A question that fails changes nothing on the
 * page. `ask` may answer the data alone, or all that the server has answered: then a `retCode` that isn't "200" is a
 * failure.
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
