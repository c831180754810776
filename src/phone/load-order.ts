// Which code is fetched when. What the first page can do without comes while the user reads and types, so that using
// it never waits; what he has tapped goes before all of it.
import { defineAsyncComponent, type Component } from 'vue'
import { retryStalled } from './whole-code'

type Load<T = unknown> = () => Promise<T>

const lazyLoads: Load[] = []

/** How many pieces the user waits for, and what ends when they are there. */
let wanted = 0
let free = Promise.resolve()
let setFree = () => {}

/** Runs before the user is told that something can't be had. */
let atLoss = async () => {}
export const whenLost = (run: typeof atLoss) => void (atLoss = run)

/**
 * Fetches what the user waits for: nothing is fetched ahead until it is there. It joins a request that was sent ahead;
 * where that one was lost already, it is asked for once more.
 */
export async function fetchNow<T>(load: Load<T>): Promise<T> {
  retryStalled()
  if (!wanted++) free = new Promise((run) => (setFree = run))
  try {
    return await load().catch(load)
  } catch (error) {
    await atLoss()
    throw error
  } finally {
    if (!--wanted) setFree()
  }
}

/** To be waited for by what can come later than the page that the user has asked for. */
export const afterUrgentLoads = (): Promise<void> => free

/** To be waited for by what must not keep the next frame from being drawn. */
export const afterFrame = () => new Promise<void>((run) => requestAnimationFrame(() => setTimeout(run)))

/** Hands back `load`, which will have been called before anybody needs it. */
export function lazy<T>(load: Load<T>): Load<T> {
  lazyLoads.push(load)
  return () => fetchNow(load)
}

export const lazyComponent = (load: Load<{ default: Component }>): Component =>
  defineAsyncComponent(lazy(load))

/** Fetches all of it, what is given first. No more than two pieces are ever on the way when a tap needs the line. */
export async function prefetch(first: Load[]): Promise<void> {
  const waiting = [...first, ...lazyLoads].values()
  const fetchRest = async () => {
    for (const load of waiting) {
      await free
      await load().catch(console.error)
    }
  }
  await Promise.all([fetchRest(), fetchRest()])
}
