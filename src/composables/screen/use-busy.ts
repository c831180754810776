import { usePhone } from '@/phone'

interface BusyOptions {
  /**
   * Set this if the Back button should still work: for loading data, not for changing data. If the user closes the page
   * in the meantime, `await busy(…)` never ends, so the code after it doesn't run.
   */
  mayLeave?: boolean
}

/**
 * Returns a function that blocks the page until a promise settles: `const result = await busy(promise, msg)`. Meanwhile
 * the user reads `msg`, by default 正在努力加载中，请稍候.
 */
export function useBusy({ mayLeave = false }: BusyOptions = {}) {
  const { alive, markBusy } = usePhone()

  return async <Result>(promise: Promise<Result>, msg = '正在努力加载中，请稍候'): Promise<Result> => {
    const unmark = markBusy(mayLeave ? 'loading' : 'submitting', msg)
    try {
      await promise
    } finally {
      unmark()
    }
    return mayLeave && !alive() ? new Promise(() => {}) : promise
  }
}
