// Code that the first page can do without. It is fetched while the user reads and types, so that using it never
// waits; what he has tapped goes before all of it.
import { defineAsyncComponent, type Component } from 'vue'

type Load<T = unknown> = () => Promise<T>

/** The files of code that are here or on their way, by their addresses. */
const files = new Map<string, Promise<unknown>>()
/** Scripts that a link has not brought, or something else in their place. */
const lost = new Set<string>()
/** What runs stays, also when its file has gone from the server. */
const running = new Set<string>()

const base = () => new URL(import.meta.env.BASE_URL, location.href).href

/**
 * The build puts it around every `import()`, with all files that are needed for it: nothing is imported before they
 * are here. Firefox never asks again for what an import has lost.
 */
export async function importWhole<T>(load: Load<T>, needed: string[] = [], from = base()): Promise<T> {
  const addresses = needed.map((file) => new URL(file, from).href)
  await Promise.all(addresses.map(arrival))
  try {
    const code = await load()
    for (const address of addresses) running.add(address)
    return code
  } catch (error) {
    for (const address of addresses) {
      if (isStyle(address) || running.has(address)) continue
      files.delete(address)
      lost.add(address)
    }
    throw error
  }
}

const isStyle = (address: string) => address.endsWith('.css')

function arrival(address: string): Promise<unknown> {
  let file = files.get(address)
  if (!file) {
    files.set(address, (file = isStyle(address) ? fetchStyle(address) : fetchScript(address)))
    void file.catch(() => files.delete(address))
  }
  return file
}

async function fetchStyle(href: string): Promise<void> {
  const link = await addLink({ rel: 'stylesheet', href })
  if (!link.sheet?.cssRules.length) throw lose(link)
}

/** The import takes over what the link has brought. Neither Firefox nor Safari asks again for what a link has lost. */
async function fetchScript(href: string): Promise<void> {
  if (lost.has(href)) return fetchAgain(href)
  lost.add(href)
  const link = await addLink({ rel: 'preload', as: 'script', href })
  const [told] = performance.getEntriesByName(href) as { contentType?: string }[]
  if (!isScript(told?.contentType)) throw lose(link)
  lost.delete(href)
}

/** Ends what hangs. */
let patience = new AbortController()

async function fetchAgain(href: string): Promise<void> {
  const response = await fetch(href, { cache: 'reload', signal: patience.signal })
  await response.arrayBuffer()
  if (!response.ok || !isScript(response.headers.get('content-type'))) throw new Error(`No script at ${href}`)
}

/** Some servers answer a file that has gone with their first page. Not every browser tells what has come. */
const isScript = (type: string | null | undefined) => !type || type.includes('script')

/** Those whose file is on its way. */
const links = new Set<HTMLLinkElement>()

const addLink = (attributes: Partial<HTMLLinkElement>) =>
  new Promise<HTMLLinkElement>((resolve, reject) => {
    const link = Object.assign(document.createElement('link'), { crossOrigin: '' }, attributes)
    link.onload = () => links.delete(link) && resolve(link)
    link.onerror = () => links.delete(link) && reject(lose(link))
    links.add(link)
    document.head.append(link)
  })

let isStuck = false
/** To be told by whoever has waited for too long: a request may hang though the line is back, or be slow. */
export function giveUp(asked: Promise<boolean>): void {
  isStuck = true
  void asked.then((isHere) => (isStuck &&= !isHere))
}

/** Asks once more for all that is on its way. Of a script that comes first which is faster. */
function askAnew(): void {
  isStuck = false
  patience.abort()
  patience = new AbortController()
  for (const link of links) {
    if (link.rel === 'stylesheet') link.href += '?'
    else
      void fetchAgain(link.href).then(
        () => {
          // An import would wait with the link as long as that stands there.
          link.remove()
          setTimeout(() => link.dispatchEvent(new Event('load')))
        },
        () => {},
      )
  }
}

function lose(link: HTMLLinkElement): Error {
  link.remove()
  return new Error(`No code at ${link.href}`)
}

const known: Load[] = []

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
  if (isStuck) askAnew()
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
