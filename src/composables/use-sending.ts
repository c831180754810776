import type { ResponseRecord } from '@/shared'
import { useBusy } from './use-busy'
import { useRefusal } from './use-refusal'

/**
 * Has the server do something while the user waits for it. Answers nothing where it was not done: by then he knows why.
 */
export function useSending() {
  const busy = useBusy()
  const tellRefusal = useRefusal()
  return async <T>(
    asked: Promise<ResponseRecord<T>>,
    msg?: string,
  ): Promise<ResponseRecord<T> | undefined> => {
    const answer = await busy(asked, msg)
    if (answer.retCode === '200') return answer
    tellRefusal(answer)
    return undefined
  }
}
