// Imports code over a bad connection. The files are downloaded before the import: a failed download can be repeated,
// but in most browsers a failed import can't.

/** the files that are loading or have been loaded, by address */
const files = new Map<string, Promise<unknown>>()
/** the addresses of scripts that couldn't be loaded or run: the next request for them bypasses the browser's cache */
const needsFetch = new Set<string>()
const importedFiles = new Set<string>()

const base = () => new URL(import.meta.env.BASE_URL, location.href).href

/**
 * Downloads the files that an import needs, then runs the import (`load`) and resolves to its module. The addresses in
 * `needed` are relative to `from`. Throws if a file can't be loaded; the next call requests it again.
 *
 * Don't call this function: write `import()`. The build wraps every `import()` in it, see `vite.config.ts`.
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
    for (const address of addresses) importedFiles.add(address)
    return code
  } catch (error) {
    for (const address of addresses) {
      if (isStyle(address) || importedFiles.has(address)) continue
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
 * Downloads a script before its import. Uses `preload`, because after a failed `modulepreload` the import would fail
 * too.
 */
async function loadScript(href: string): Promise<void> {
  if (needsFetch.has(href)) return refetch(href)
  needsFetch.add(href)
  const link = await addLink({ rel: 'preload', as: 'script', href })
  const [entry] = performance.getEntriesByName(href) as { contentType?: string }[]
  if (!isScript(entry?.contentType)) throw discard(link)
  needsFetch.delete(href)
}

let refetchController = new AbortController()

async function refetch(href: string): Promise<void> {
  const response = await fetch(href, { cache: 'reload', signal: refetchController.signal })
  await response.arrayBuffer()
  if (!response.ok || !isScript(response.headers.get('content-type'))) throw new Error(`No script at ${href}`)
}

/**
 * Returns whether a file with this content type can be a script. Some servers respond with `index.html` if the script
 * is missing. An unknown type is accepted, because not every browser reports the type of a preloaded file.
 */
const isScript = (type: string | null | undefined) => !type || type.includes('script')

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
 * Call it when code takes too long to load, because a request may hang. The next call of `retryStalled` then sends a
 * second request for each file that is still loading, unless the code has arrived meanwhile.
 *
 * `loading` must resolve to true when the code has loaded, or to false if that fails.
 */
export function markStalled(loading: Promise<boolean>): void {
  isStalled = true
  void loading.then((isHere) => (isStalled &&= !isHere))
}

/**
 * Sends a second request for each file that is still loading, but only if `markStalled` has reported that a request may
 * hang. Call it before loading code that the user is waiting for.
 */
export function retryStalled(): void {
  if (!isStalled) return
  isStalled = false
  refetchController.abort()
  refetchController = new AbortController()
  for (const link of pendingLinks) {
    // A new address makes the browser request the stylesheet again.
    if (link.rel === 'stylesheet') link.href += '?'
    // Request the script a second time. The response that arrives first is used.
    else
      void refetch(link.href).then(
        () => {
          // Remove the link: the import would otherwise wait for the link's request, which hangs.
          link.remove()
          // Tell `addLink` that the script has loaded.
          setTimeout(() => link.dispatchEvent(new Event('load')))
        },
        () => {},
      )
  }
}

function discard(link: HTMLLinkElement): Error {
  link.remove()
  if (link.as === 'script') useUpPreload(link.href)
  return new Error(`No code at ${link.href}`)
}

/**
 * After a failed preload, Chromium also fails the next request for the same script. This function sends that request,
 * so that a later import doesn't fail. The script never runs, because its element is moved to another document.
 */
function useUpPreload(src: string): void {
  const script = Object.assign(document.createElement('script'), { crossOrigin: '', src })
  document.head.append(script)
  document.implementation.createHTMLDocument().adoptNode(script)
}
