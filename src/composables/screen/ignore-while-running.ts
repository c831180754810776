/**
 * Wraps the handler of a button, so that a second tap does nothing while the first one is being handled. The second
 * call then resolves to undefined. A handler that only validates a form and sends it needs no wrapper: the functions in
 * `sending` ignore further calls themselves.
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
