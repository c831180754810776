/**
 * One at a time, from the tap to the outcome: while the first call is under way, further ones do nothing.
 */
export function ignoreWhileRunning<Given extends unknown[], Result>(
  run: (...given: Given) => Promise<Result>,
) {
  let running = false
  return async (...given: Given): Promise<Result | undefined> => {
    if (running) return undefined
    running = true
    try {
      return await run(...given)
    } finally {
      running = false
    }
  }
}
