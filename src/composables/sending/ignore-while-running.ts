/**
 * Wraps the handler of a button, so that a second tap has no effect while the first one is being handled. Returns a
 * function that calls `run` and resolves to its result. If an earlier call is still running, the function does nothing
 * and resolves to undefined.
 */
export function ignoreWhileRunning<Args extends unknown[], Result>(run: (...args: Args) => Promise<Result>) {
  let running = false
  return async (...args: Args): Promise<Result | undefined> => {
    if (running) return undefined
    running = true
    try {
      return await run(...args)
    } finally {
      running = false
    }
  }
}
