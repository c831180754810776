// Code that the first page can do without. It is fetched while the user reads and types, so that using it never
// waits; what he has tapped goes before all of it.
import { defineAsyncComponent, type Component } from 'vue'

type Load<T = unknown> = () => Promise<T>

/** The files of code that are here or on their way, by their addresses. */
const files = new Map<string, Promise<unknown>>()

const base = () => new URL(import.meta.env.BASE_URL, location.href).href

/**
 * The build puts it around every `import()`, with all files that are needed for it: nothing is imported before they
 * are here. Firefox never asks again for what an import has lost, nor does Safari for what was preloaded in vain.
 */
export async function importWhole<T>(load: Load<T>, needed: string[] = [], from = base()): Promise<T> {
  await Promise.all(needed.map((file) => arrival(new URL(file, from).href)))
  return load()
}

function arrival(address: string): Promise<unknown> {
  let file = files.get(address)
  if (!file) {
    files.set(address, (file = address.endsWith('.css') ? addStyle(address) : fetchScript(address)))
    file.catch(() => files.delete(address))
  }
  return file
}

/** Leaves the script in the browser's store, where the import finds it. */
async function fetchScript(address: string): Promise<void> {
  const response = await fetch(address)
  if (!response.ok) throw new Error(`${response.status} for ${address}`)
  await response.arrayBuffer()
}

const addStyle = (href: string) =>
  new Promise((resolve, reject) => {
    const link = Object.assign(document.createElement('link'), { rel: 'stylesheet', href, onload: resolve })
    link.onerror = () => {
      link.remove()
      reject(new Error(`No answer for ${href}`))
    }
    document.head.append(link)
  })

const known: Load[] = []

/** How many pieces the user waits for, and what ends when they are there. */
let wanted = 0
let free = Promise.resolve()
let setFree = () => {}

/**
 * Fetches what the user waits for: nothing is fetched ahead until it is there. It joins a request that was sent ahead;
 * where that one was lost already, it is asked for once more.
 */
export async function fetchNow<T>(load: Load<T>): Promise<T> {
  if (!wanted++) free = new Promise((run) => (setFree = run))
  try {
    return await load().catch(load)
  } finally {
    if (!--wanted) setFree()
  }
}

/** To be waited for by what can come later than the page that the user has asked for. */
export const whenFree = (): Promise<void> => free

/** To be waited for by what must not keep the next frame from being drawn. */
export const afterFrame = () => new Promise<void>((run) => requestAnimationFrame(() => setTimeout(run)))

/** Hands back `load`, which will have been called before anybody needs it. */
export function late<T>(load: Load<T>): Load<T> {
  known.push(load)
  return () => fetchNow(load)
}

export const lateComponent = (load: Load<{ default: Component }>): Component =>
  defineAsyncComponent(late(load))

/** Fetches all of it, what is given first. No more than two pieces are ever on the way when a tap needs the line. */
export async function fetchAhead(first: Load[]): Promise<void> {
  const waiting = [...first, ...known].values()
  const fetchRest = async () => {
    for (const load of waiting) {
      await free
      await load().catch(console.error)
    }
  }
  await Promise.all([fetchRest(), fetchRest()])
}
