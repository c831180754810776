import { usePhone } from '@/phone'

interface Wait {
  msg: string
  mayLeave: boolean
}

/** What a page waits for at the same time, the latest last. */
const createWaits = (): Set<Wait> => new Set()

/**
 * Shows what the page is waiting for until the answer has arrived. Where it only waits for something to show, the user
 * `mayLeave` meanwhile; then nothing comes of the answer any more.
 */
export function useBusy({ mayLeave = false } = {}) {
  const { alive, native, perPage } = usePhone()
  const waits = perPage(createWaits)

  /** What nobody may leave is told first, however much else is loaded meanwhile. */
  function show(): void {
    const shown = [...waits].findLast((wait) => !wait.mayLeave) ?? [...waits].at(-1)
    native.progress.dismiss()
    if (shown) native.progress.progress(shown)
  }

  return async <Answer>(answer: Promise<Answer>, msg = '正在努力加载中，请稍候'): Promise<Answer> => {
    const wait = { msg, mayLeave }
    waits.add(wait)
    show()
    try {
      await answer
    } finally {
      waits.delete(wait)
      show()
    }
    return mayLeave && !alive() ? new Promise(() => {}) : answer
  }
}
