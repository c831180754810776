import { usePhone } from '@/phone'

/** Shows what the page is waiting for until the answer has arrived. */
export function useBusy() {
  const { progress } = usePhone().native
  return async <Answer>(answer: Promise<Answer>, msg = '正在努力加载中，请稍候'): Promise<Answer> => {
    progress.progress({ msg })
    try {
      return await answer
    } finally {
      progress.dismiss()
    }
  }
}
