// Decides when code is loaded. Code that the user is waiting for comes first. All other code is prefetched while the
// user reads and types, so that it is there when it is needed.
import { defineAsyncComponent, type Component } from 'vue'
import { retryStalled } from './reliable-import'

type Load<T = unknown> = () => Promise<T>

const lazyLoads: Load[] = []

/** how many loads the user is waiting for */
let urgentLoads = 0
/** resolves when no such load is running */
let idle = Promise.resolve()
let setIdle = () => {}

let loadErrorHandler = async () => {}
/**
 * Sets the function that runs when code that the user is waiting for can't be loaded. `fetchNow` waits for it before it
 * throws.
 */
export const onLoadError = (run: typeof loadErrorHandler) => void (loadErrorHandler = run)

/**
 * Loads code that the user is waiting for; prefetching pauses until it is there. `load` may join a prefetch that has
 * already failed, so it is called a second time after an error. Throws if that fails too.
 */
export async function fetchNow<T>(load: Load<T>): Promise<T> {
  retryStalled()
  if (!urgentLoads++) idle = new Promise((run) => (setIdle = run))
  try {
    return await load().catch(load)
  } catch (error) {
    await loadErrorHandler()
    throw error
  } finally {
    if (!--urgentLoads) setIdle()
  }
}

/** Resolves when no code is loading that the user is waiting for. Await it before less urgent downloads. */
export const afterUrgentLoads = (): Promise<void> => idle

/** Resolves after the next frame has been rendered. Await it before work that would delay that frame. */
export const afterFrame = () => new Promise<void>((run) => requestAnimationFrame(() => setTimeout(run)))

/**
 * Returns a function that loads code when it is needed. The code is also prefetched, so it is usually there by then.
 */
export function lazy<T>(load: Load<T>): Load<T> {
  lazyLoads.push(load)
  return () => fetchNow(load)
}

/** Returns a component whose code is loaded when it is first shown, unless it has been prefetched before. */
export const lazyComponent = (load: Load<{ default: Component }>): Component =>
  defineAsyncComponent(lazy(load))

/**
 * Prefetches `first`, then all code that was declared with `lazy`. Only two loads run at a time, so that they hardly
 * delay code that a tap needs. Errors are logged and not thrown.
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
