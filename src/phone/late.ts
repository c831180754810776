// Code that the first page can do without. It is fetched while the phone is idle, so that using it never waits.
import { defineAsyncComponent, type Component } from 'vue'

const known: (() => Promise<unknown>)[] = []

/** Hands back `load`, which will have been called before anybody needs it. */
export function late<T>(load: () => Promise<T>): () => Promise<T> {
  known.push(load)
  return load
}

export const lateComponent = (load: () => Promise<{ default: Component }>): Component =>
  defineAsyncComponent(late(load))

/** Fetches one piece after the other, whenever the phone has nothing else to do. */
export function fetchWhileIdle(): void {
  const waiting = known.values()
  const idle = window.requestIdleCallback ?? ((run: () => void) => setTimeout(run, 50))
  const next = () => {
    const load = waiting.next().value
    if (load)
      load()
        .catch(console.error)
        .finally(() => idle(next))
  }
  idle(next)
}
