// One answer for every request, whatever the network does. No reading, no repeating, no cookies.
import { simulated } from './sim'
import { answer } from './turns'
import type { HttpAnswer, HttpRequest } from './types'

const nothing: HttpAnswer = { status: -1, ok: false, body: '' }
const unsent: HttpAnswer = { ...nothing, status: 0 }

/** Without a network a browser reaches nothing but its own machine. */
const isCut = (address: string) =>
  !navigator.onLine && !/^(localhost|127\.[\d.]+|\[::1\])$/.test(new URL(address, location.href).hostname)

export const http = async (request: HttpRequest): Promise<HttpAnswer> => answer(await send(request))

async function send(request: HttpRequest): Promise<HttpAnswer> {
  if (!simulated.online) return unsent
  const { method, address, headers, body, timeout = 15000 } = request
  if (body instanceof FormData) return carry(request, body, timeout)
  const failed = isCut(address) ? unsent : nothing
  try {
    const response = await fetch(address, {
      method,
      headers,
      body: method === 'GET' ? undefined : body,
      credentials: 'omit',
      signal: AbortSignal.timeout(timeout),
    })
    return { status: response.status, ok: response.ok, body: await response.text() }
  } catch (error) {
    // What has waited for its answer was sent, whatever the browser thinks of its network.
    return (error as Error).name === 'TimeoutError' ? nothing : failed
  }
}

/**
 * Files take as long as the line needs, and are given up once nothing has moved for the time that is told. `fetch`
 * doesn't tell how far they are.
 */
function carry({ method, address, headers = {} }: HttpRequest, body: FormData, timeout: number) {
  return new Promise<HttpAnswer>((resolve) => {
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
