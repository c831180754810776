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

export async function fetchLateCode(): Promise<void> {
  for (const load of known) await load().catch(console.error)
}
