// A proxy between a browser and the sample server. It makes responses fail in the same way in every engine.
import { once } from 'node:events'
import { createServer, request as sendRequest, type ServerResponse } from 'node:http'
import type { AddressInfo } from 'node:net'
import { pipeline } from 'node:stream'

/** The ways in which a response can fail. `replaced`: some servers send their first page in place of a missing file. */
export const faults = {
  lost: (response) => response.destroy(),
  incomplete: (response) =>
    response.writeHead(200, { 'content-length': 99 }).write('half', () => response.destroy()),
  badGateway: (response) => response.writeHead(502).end(),
  replaced: (response) => response.writeHead(200, { 'content-type': 'text/html' }).end('<!doctype html>'),
} satisfies Record<string, (response: ServerResponse) => unknown>

export interface FaultyProxy {
  address: string
  /** Returns how the response for a path fails, `undefined` if it doesn't. Tests replace this function. */
  faultOf(path: string): keyof typeof faults | undefined
  close(): void
}

/** Starts a proxy for the server with this address. All responses pass until `faultOf` is replaced. */
export async function startFaultyProxy(target: string): Promise<FaultyProxy> {
  const server = createServer((request, response) => {
    const { url = '', method, headers } = request
    const fault = proxy.faultOf(url)
    if (fault) return void faults[fault](response)
    const forwarded = sendRequest(target + url, { method, headers }, (original) => {
      response.writeHead(original.statusCode!, original.headers)
      // If the server's response breaks off, because its file was deleted meanwhile, this one does too.
      pipeline(original, response, () => {})
    })
    request.pipe(forwarded.on('error', () => response.destroy()))
  })
  await once(server.listen(0, '127.0.0.1'), 'listening')
  const proxy: FaultyProxy = {
    address: `http://127.0.0.1:${(server.address() as AddressInfo).port}`,
    faultOf: () => undefined,
    close() {
      server.close()
      server.closeAllConnections()
    },
  }
  return proxy
}
