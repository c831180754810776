// Imports code over a bad connection. All files are loaded before the import, and files that failed or hang are
// requested again.

/** the files that are loading or have been loaded, by address */
const files = new Map<string, Promise<unknown>>()
/**
 * the addresses of scripts whose preload has failed, or that a failed import has needed. They are requested again with
 * `refetch`, which bypasses the browser's cache.
 */
const needsFetch = new Set<string>()
/**
 * the files that have been imported. They aren't requested again when another import fails: their code is running, and
 * the server may no longer have them.
 */
const imported = new Set<string>()

const base = () => new URL(import.meta.env.BASE_URL, location.href).href

/**
 * Loads the files that an import needs, then runs the import (`load`) and resolves to its module. The addresses in
 * `needed` are relative to `from`. Throws if a file can't be loaded; the next call requests it again.
 *
 * Don't call it: write `import()`. The build wraps every `import()` in this function (see `vite.config.ts`), because
 * most browsers never request a file again after an import of it has failed.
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
 * Downloads a script with a `preload` link, so that the import can use it at once. `modulepreload` would also compile
 * it, but if a `modulepreload` fails or hangs, the import does too.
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
 * Returns whether a file with this content type can be a script. Some servers respond with `index.html` if the script
 * is missing. An unknown type is accepted, because not every browser reports the type of a preloaded file.
 */
const isScript = (type: string | null | undefined) => !type || type.includes('script')

/** the links whose file is loading: `retryStalled` requests these files again */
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
 * Call it when the user has waited too long for some code: its request may hang although the connection is back. The
 * next call of `retryStalled` then requests all files again that are still loading. `loading` must resolve to true when
 * the code has loaded, or to false if that fails. If the code has loaded before that call, nothing is requested again.
 */
export function markStalled(loading: Promise<boolean>): void {
  isStalled = true
  void loading.then((isHere) => (isStalled &&= !isHere))
}

/**
 * Call it before loading code that the user is waiting for, as `fetchNow` does. If an earlier load was reported as too
 * slow (see `markStalled`) and hasn't succeeded since, requests all files again that are still loading. Otherwise does
 * nothing.
 */
export function retryStalled(): void {
  if (!isStalled) return
  isStalled = false
  refetches.abort()
  refetches = new AbortController()
  for (const link of pendingLinks) {
    // A new address makes the browser request the stylesheet again.
    if (link.rel === 'stylesheet') link.href += '?'
    // Request the script a second time, beside the first request. The response that arrives first is used.
    else
      void refetch(link.href).then(
        () => {
          // The second request has loaded the script. Remove the link: the import would otherwise wait for the first
          // request, which hangs. Then send the event 'load', for which `addLink` is waiting.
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
 * Makes the browser forget that the preload of a script has failed. Chromium uses even a failed preload for the
 * next request for the file. If that request is an import, the import fails for good. So this function sends the next
 * request itself, with a script element. It moves the element to another document, where the script doesn't run.
 */
function useUpPreload(src: string): void {
  const script = Object.assign(document.createElement('script'), { crossOrigin: '', src })
  document.head.append(script)
  document.implementation.createHTMLDocument().adoptNode(script)
}
