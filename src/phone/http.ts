// Sends HTTP requests, without the browser's cache and without cookies. Uploads to the client's own origin do include
// cookies, because `XMLHttpRequest` always sends them there. Responses aren't parsed, and requests aren't retried.
import { simulated } from './sim'
import { resolveInTurn } from './turns'
import type { HttpRequest, HttpResponse } from './types'

const noResponse: HttpResponse = { status: -1, ok: false, body: '' }

/** the time when the user last started to close or reload the client */
let leavingSince = -Infinity
for (const event of ['beforeunload', 'pagehide'])
  addEventListener(event, () => (leavingSince = performance.now()))

/**
 * Resolves to whether the phone is online. Browsers may report by mistake that it is offline: a HEAD request to the
 * client's own server then decides.
 */
export const isOnline = async (): Promise<boolean> =>
  simulated.online &&
  (navigator.onLine || (await send({ method: 'HEAD', address: location.origin, timeout: 3000 })).status > 0)

/** Implements `phone.http`. */
export const http = async (request: HttpRequest): Promise<HttpResponse> =>
  resolveInTurn((await isOnline()) ? await send(request) : { ...noResponse, status: 0 })

async function send(request: HttpRequest): Promise<HttpResponse> {
  const { method, address, headers, body, timeout = 15000 } = request
  if (body instanceof FormData) return sendFiles(request, body, timeout)
  try {
    const response = await fetch(address, {
      method,
      headers,
      body: method === 'GET' ? undefined : body,
      cache: 'no-store',
      credentials: 'omit',
      // Browsers send the headers along with a redirect, and so would pass the session token to another server.
      redirect: headers && 'error',
      signal: AbortSignal.timeout(timeout),
    })
    return { status: response.status, ok: response.ok, body: await response.text() }
  } catch {
    // Safari and Firefox abort all requests when the user closes or reloads the client. Wait, so that the page doesn't
    // show a connection error while it closes.
    if (performance.now() - leavingSince < 5000) await new Promise((run) => setTimeout(run, 10_000))
    return noResponse
  }
}

/**
 * Sends files, however long that takes. Aborts only if there was no progress for `timeout` milliseconds. `fetch` can't
 * be used, because it doesn't report the progress of an upload.
 */
function sendFiles({ method, address, headers = {} }: HttpRequest, body: FormData, timeout: number) {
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
      resolve(status ? { status, ok: status >= 200 && status < 300, body: responseText } : noResponse)
    })
    request.open(method, address)
    for (const [name, value] of Object.entries(headers)) request.setRequestHeader(name, value)
    wait()
    request.send(body)
  })
}
