import { usePhone } from '@/phone'

/**
 * Shows what the page is waiting for until the answer has arrived. Where it only waits for something to show, the user
 * `mayLeave` meanwhile; then nothing comes of the answer any more.
 */
export function useBusy({ mayLeave = false } = {}) {
  const { alive, native } = usePhone()
  return async <Answer>(answer: Promise<Answer>, msg = '正在努力加载中，请稍候'): Promise<Answer> => {
    native.progress.progress({ msg, mayLeave })
    try {
      await answer
    } finally {
      native.progress.dismiss()
    }
    return mayLeave && !alive() ? new Promise(() => {}) : answer
  }
}
