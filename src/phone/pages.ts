// Where the code of a page is found. The phone is told at its start which pages there are;
// nothing is ever loaded from an address.
import type { Component } from 'vue'

type Load = () => Promise<{ default: Component }>

const loaders = new Map<string, Load>()
const loaded = new Map<string, Component>()

/** What is shown for a page that is known by its address, but not there yet. */
export interface Unopened {
  path: string
  isKnown(path: string): boolean | Promise<boolean>
}
let unopened: Unopened | undefined

export function installPages(pages: Record<string, Load>, standIn?: Unopened): void {
  for (const [path, load] of Object.entries(pages)) loaders.set(path, load)
  unopened = standIn
}

export const hasPage = (path: string): boolean => loaders.has(path)
export const pagePaths = (): string[] => [...loaders.keys()]

/** A page that has been fetched already, which then opens within the same frame. */
export const readyPage = (path: string): Component | undefined => loaded.get(path)

export async function fetchPage(path: string): Promise<Component | undefined> {
  const known = loaded.get(path)
  if (known) return known
  const standIn = !hasPage(path) && (await unopened?.isKnown(path)) ? unopened?.path : undefined
  const module = await loaders.get(standIn ?? path)?.()
  if (module) loaded.set(path, module.default)
  return module?.default
}

/** Fetches the code of all pages, one after the other, whenever the phone has nothing else to do. */
export function fetchWhileIdle(): void {
  const waiting = pagePaths().filter((path) => !loaded.has(path))
  const idle = window.requestIdleCallback ?? ((run: () => void) => setTimeout(run, 50))
  const next = () => {
    const path = waiting.shift()
    if (path)
      fetchPage(path)
        .catch(console.error)
        .finally(() => idle(next))
  }
  idle(next)
}
