// How code comes over a bad line: nothing is imported before its files are here as a whole, and what was lost or hangs
// is asked for anew.

/** The files of code that are here or on their way, by their addresses. */
const files = new Map<string, Promise<unknown>>()
/** Scripts that a link has not brought, or something else in their place. */
const lost = new Set<string>()
/** What runs stays, also when its file has gone from the server. */
const running = new Set<string>()

const base = () => new URL(import.meta.env.BASE_URL, location.href).href

/**
 * The build puts it around every `import()`, with all files that are needed for it: nothing is imported before they
 * are here. Most browsers never ask again for what an import has lost.
 */
export async function importWhole<T>(
  load: () => Promise<T>,
  needed: string[] = [],
  from = base(),
): Promise<T> {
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

/**
 * The import takes over what the link has brought. `modulepreload` would spare some compiling, but what it has lost is
 * lost to the import too, and no import gets past one that hangs.
 */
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
export function markStalled(asked: Promise<boolean>): void {
  isStuck = true
  void asked.then((isHere) => (isStuck &&= !isHere))
}

/** Asks once more for all that is on its way, if somebody has given it up. Of a script that comes first which is faster. */
export function retryStalled(): void {
  if (!isStuck) return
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
  if (link.as === 'script') takeLoss(link.href)
  return new Error(`No code at ${link.href}`)
}

/**
 * In Chromium whoever asks first takes over what a link has brought, also when that is nothing. An import would fail of
 * it for good: a script takes it that has left the page before it could run.
 */
function takeLoss(src: string): void {
  const script = Object.assign(document.createElement('script'), { crossOrigin: '', src })
  document.head.append(script)
  document.implementation.createHTMLDocument().adoptNode(script)
}
