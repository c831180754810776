import { usePhone } from '@/phone'

/** Shows what the page is waiting for until the answer has arrived. */
export function useBusy() {
  const { progress } = usePhone().native
  return async <Answer>(msg: string, answer: Promise<Answer>): Promise<Answer> => {
    progress.progress({ msg })
    try {
      return await answer
    } finally {
      progress.dismiss()
    }
  }
}
