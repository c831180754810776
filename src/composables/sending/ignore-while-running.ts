/**
 * Wraps a function so that it runs only once at a time, such as from a tap until its outcome is known. A call in the
 * meantime does nothing and resolves to undefined.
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
