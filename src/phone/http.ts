// One answer for every request, whatever the network does. No reading, no repeating, no cookies.
import { simulated } from './sim'
import { answer } from './turns'
import type { HttpAnswer, HttpRequest } from './types'

const nothing: HttpAnswer = { status: -1, ok: false, body: '' }

export const http = async (request: HttpRequest): Promise<HttpAnswer> => answer(await send(request))

async function send({ method, address, headers, body, timeout = 15000 }: HttpRequest): Promise<HttpAnswer> {
  if (!simulated.online || !navigator.onLine) return { ...nothing, status: 0 }
  try {
    const response = await fetch(address, {
      method,
      headers,
      body: method === 'GET' ? undefined : body,
      credentials: 'omit',
      signal: AbortSignal.timeout(timeout),
    })
    return { status: response.status, ok: response.ok, body: await response.text() }
  } catch {
    return nothing
  }
}
