import { usePhone } from '@/phone'

interface Wait {
  msg: string
  mayLeave: boolean
}

interface BusyOptions {
  /**
   * Set this if the Back button should still work: for loading data, not for changing data. If the user closes the page
   * in the meantime, `await busy(…)` never ends, so the code after it doesn't run.
   */
  mayLeave?: boolean
}

const createWaits = (): Set<Wait> => new Set()

/**
 * Returns a function that blocks the page until a promise settles: `const result = await busy(promise, msg)`. Meanwhile
 * the user reads `msg`, by default 正在努力加载中，请稍候.
 */
export function useBusy({ mayLeave = false }: BusyOptions = {}) {
  const { alive, native, perPage } = usePhone()
  const waits = perPage(createWaits)

  function show(): void {
    // The phone shows one message at a time. Prefer a message that blocks the Back button.
    const shown = [...waits].findLast((wait) => !wait.mayLeave) ?? [...waits].at(-1)
    native.progress.dismiss()
    if (shown) native.progress.progress(shown)
  }

  return async <Result>(promise: Promise<Result>, msg = '正在努力加载中，请稍候'): Promise<Result> => {
    const wait = { msg, mayLeave }
    waits.add(wait)
    show()
    try {
      await promise
    } finally {
      waits.delete(wait)
      show()
    }
    return mayLeave && !alive() ? new Promise(() => {}) : promise
  }
}
