// Imports code over a bad connection. All files are loaded before the import, and files that failed or hang are
// requested again.

/** the files that are loaded or loading, by address */
const files = new Map<string, Promise<unknown>>()
/** scripts that a preload link couldn't load, or that an import couldn't use: they are next requested with `fetch` */
const needsFetch = new Set<string>()
/** files whose code is running: they aren't loaded again, since the server may no longer have them */
const imported = new Set<string>()

const base = () => new URL(import.meta.env.BASE_URL, location.href).href

/**
 * Loads all files that an import needs, then runs the import. Throws if a file can't be loaded; the next call requests
 * it again. The build wraps every `import()` in this function (see `vite.config.ts`), because most browsers never
 * request a file again after an import of it has failed.
 */
export async function importReliably<T>(
  load: () => Promise<T>,
  needed: string[] = [],
  from = base(),
): Promise<T> {
  const addresses = needed.map((file) => new URL(file, from).href)
  await Promise.all(addresses.map(loadFile))
  try {
    const code = await load()
    for (const address of addresses) imported.add(address)
    return code
  } catch (error) {
    for (const address of addresses) {
      if (isStyle(address) || imported.has(address)) continue
      files.delete(address)
      needsFetch.add(address)
    }
    throw error
  }
}

const isStyle = (address: string) => address.endsWith('.css')

function loadFile(address: string): Promise<unknown> {
  let file = files.get(address)
  if (!file) {
    files.set(address, (file = isStyle(address) ? loadStyle(address) : loadScript(address)))
    void file.catch(() => files.delete(address))
  }
  return file
}

async function loadStyle(href: string): Promise<void> {
  const link = await addLink({ rel: 'stylesheet', href })
  if (!link.sheet?.cssRules.length) throw discard(link)
}

/**
 * Loads a script with a preload link, whose response the import then uses. `modulepreload` would also compile the
 * script earlier, but when it fails, the import fails too, and when it hangs, the import hangs too.
 */
async function loadScript(href: string): Promise<void> {
  if (needsFetch.has(href)) return refetch(href)
  needsFetch.add(href)
  const link = await addLink({ rel: 'preload', as: 'script', href })
  const [entry] = performance.getEntriesByName(href) as { contentType?: string }[]
  if (!isScript(entry?.contentType)) throw discard(link)
  needsFetch.delete(href)
}

/** aborts all pending calls of `refetch` */
let refetches = new AbortController()

async function refetch(href: string): Promise<void> {
  const response = await fetch(href, { cache: 'reload', signal: refetches.signal })
  await response.arrayBuffer()
  if (!response.ok || !isScript(response.headers.get('content-type'))) throw new Error(`No script at ${href}`)
}

/**
 * Returns false for files of another type: some servers respond with `index.html` for a missing file. Not every browser
 * reports the type of a preloaded file.
 */
const isScript = (type: string | null | undefined) => !type || type.includes('script')

/** the links whose file is loading */
const pendingLinks = new Set<HTMLLinkElement>()

const addLink = (attributes: Partial<HTMLLinkElement>) =>
  new Promise<HTMLLinkElement>((resolve, reject) => {
    const link = Object.assign(document.createElement('link'), { crossOrigin: '' }, attributes)
    link.onload = () => pendingLinks.delete(link) && resolve(link)
    link.onerror = () => pendingLinks.delete(link) && reject(discard(link))
    pendingLinks.add(link)
    document.head.append(link)
  })

let isStalled = false
/**
 * Call it when `loading` takes too long: a request may hang although the connection is back. The next `retryStalled`
 * then requests all pending files again, unless `loading` succeeds before.
 */
export function markStalled(loading: Promise<boolean>): void {
  isStalled = true
  void loading.then((isHere) => (isStalled &&= !isHere))
}

/**
 * Requests all pending files again if `markStalled` was called. Of the two requests for a script, the faster one
 * counts.
 */
export function retryStalled(): void {
  if (!isStalled) return
  isStalled = false
  refetches.abort()
  refetches = new AbortController()
  for (const link of pendingLinks) {
    if (link.rel === 'stylesheet') link.href += '?'
    else
      void refetch(link.href).then(
        () => {
          // While the link is in the document, the import would wait for it.
          link.remove()
          setTimeout(() => link.dispatchEvent(new Event('load')))
        },
        () => {},
      )
  }
}

/** Removes a link whose file couldn't be loaded, and returns the error to throw. */
function discard(link: HTMLLinkElement): Error {
  link.remove()
  if (link.as === 'script') useUpPreload(link.href)
  return new Error(`No code at ${link.href}`)
}

/**
 * In Chromium the next request for a file uses up its preload, even a failed one, and an import that does so fails for
 * good. So a script element uses it up, and is moved to another document before it can run.
 */
function useUpPreload(src: string): void {
  const script = Object.assign(document.createElement('script'), { crossOrigin: '', src })
  document.head.append(script)
  document.implementation.createHTMLDocument().adoptNode(script)
}
