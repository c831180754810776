// Decides when code is loaded. Code that the user is waiting for comes first. All other code is prefetched while the
// user reads and types, so that it is there when it is needed.
import { defineAsyncComponent, type Component } from 'vue'
import { retryStalled } from './reliable-import'

type Load<T = unknown> = () => Promise<T>

const lazyLoads: Load[] = []

/** how many loads the user is waiting for */
let urgentLoads = 0
/** resolves when `urgentLoads` is 0 */
let idle = Promise.resolve()
let setIdle = () => {}

let loadErrorHandler = async () => {}
/** Sets the function that `fetchNow` runs if loading fails. `fetchNow` waits for this function before it throws. */
export const onLoadError = (run: typeof loadErrorHandler) => void (loadErrorHandler = run)

/**
 * Loads code that the user is waiting for, and pauses `prefetch` meanwhile. If two attempts fail, runs the handler of
 * `onLoadError`, which may ask the user to reload the client, and then throws.
 */
export async function fetchNow<T>(load: Load<T>): Promise<T> {
  retryStalled()
  if (!urgentLoads++) idle = new Promise((run) => (setIdle = run))
  try {
    // Try again after an error: the failed request may be an old one that `prefetch` had sent.
    return await load().catch(load)
  } catch (error) {
    await loadErrorHandler()
    throw error
  } finally {
    if (!--urgentLoads) setIdle()
  }
}

/** Resolves when no call of `fetchNow` is running. Await it before less urgent downloads. */
export const afterUrgentLoads = (): Promise<void> => idle

/** Resolves after the next frame has been rendered. Await it before work that would delay that frame. */
export const afterFrame = () => new Promise<void>((run) => requestAnimationFrame(() => setTimeout(run)))

/**
 * Prepares code to be loaded later: `const fetchPlaces = lazy(() => import('./places'))`. When the user needs the code,
 * call `fetchPlaces()`. It resolves to the module, or throws if the code can't be loaded.
 *
 * If `lazy` is called before `prefetch`, `prefetch` also loads the code in the background.
 */
export function lazy<T>(load: Load<T>): Load<T> {
  lazyLoads.push(load)
  return () => fetchNow(load)
}

/** Returns a component whose code is loaded when the component is first shown, or earlier by `prefetch`. */
export const lazyComponent = (load: Load<{ default: Component }>): Component =>
  defineAsyncComponent(lazy(load))

/**
 * Loads code in the background, before the user needs it: runs the functions in `first`, and then all functions that
 * have been passed to `lazy` so far. Call it once, after the first page has been rendered.
 *
 * Only two loads run at a time, and no new one starts while the user is waiting for other code (see `fetchNow`).
 * Resolves when all loads have ended. Errors are logged and not thrown.
 */
export async function prefetch(first: Load[]): Promise<void> {
  const waiting = [...first, ...lazyLoads].values()
  const fetchRest = async () => {
    for (const load of waiting) {
      await idle
      await load().catch(console.error)
    }
  }
  await Promise.all([fetchRest(), fetchRest()])
}
