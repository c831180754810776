// One answer for every request, whatever the network does. No reading, no repeating, no cookies, no cache.
import { simulated } from './sim'
import { resolveInTurn } from './turns'
import type { HttpRequest, HttpResponse } from './types'

const nothing: HttpResponse = { status: -1, ok: false, body: '' }

/** When somebody has begun to leave the client, or to load it anew. */
let leaving = -Infinity
for (const event of ['beforeunload', 'pagehide']) addEventListener(event, () => (leaving = performance.now()))

/**
 * Whether the phone has a line. A browser may take itself for offline though its line carries: the server that the
 * client came from is asked then, before anything goes out that might arrive unheard.
 */
export const isOnline = async (): Promise<boolean> =>
  simulated.online &&
  (navigator.onLine || (await send({ method: 'HEAD', address: location.origin, timeout: 3000 })).status > 0)

export const http = async (request: HttpRequest): Promise<HttpResponse> =>
  resolveInTurn((await isOnline()) ? await send(request) : { ...nothing, status: 0 })

async function send(request: HttpRequest): Promise<HttpResponse> {
  const { method, address, headers, body, timeout = 15000 } = request
  if (body instanceof FormData) return carry(request, body, timeout)
  try {
    const response = await fetch(address, {
      method,
      headers,
      body: method === 'GET' ? undefined : body,
      cache: 'no-store',
      credentials: 'omit',
      signal: AbortSignal.timeout(timeout),
    })
    return { status: response.status, ok: response.ok, body: await response.text() }
  } catch {
    // Safari and Firefox break off requests then, while scripts still run: to them it would look like an outcome.
    if (performance.now() - leaving < 5000) await new Promise((run) => setTimeout(run, 10_000))
    return nothing
  }
}

/**
 * Files take as long as the line needs, and are given up once nothing has moved for the time that is told. `fetch`
 * doesn't tell how far they are.
 */
function carry({ method, address, headers = {} }: HttpRequest, body: FormData, timeout: number) {
  return new Promise<HttpResponse>((resolve) => {
    const request = new XMLHttpRequest()
    let timer = 0
    const wait = () => {
      clearTimeout(timer)
      timer = window.setTimeout(() => request.abort(), timeout)
    }
    request.upload.addEventListener('progress', wait)
    request.addEventListener('progress', wait)
    request.addEventListener('loadend', () => {
      clearTimeout(timer)
      const { status, responseText } = request
      resolve(status ? { status, ok: status >= 200 && status < 300, body: responseText } : nothing)
    })
    request.open(method, address)
    for (const [name, value] of Object.entries(headers)) request.setRequestHeader(name, value)
    wait()
    request.send(body)
  })
}
