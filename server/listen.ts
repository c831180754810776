// Starts a server on a port. Each server has its own sample data and clock, so that tests can run side by side.
import type { Server } from 'node:http'
import { networkInterfaces } from 'node:os'
import { serve } from '@hono/node-server'
import { createServer, type SampleServer, type ServerOptions } from './app'

export interface ListenOptions extends ServerOptions {
  /** The default 0 chooses a free port. */
  port?: number
  /** With the default 127.0.0.1 only this machine can open the server. "0.0.0.0" allows phones too. */
  host?: string
}

export interface Listening extends Pick<SampleServer, 'world' | 'injectFault'> {
  /** an address of the server, such as "http://127.0.0.1:8080" */
  address: string
  /** all addresses of the server: one for each network that can reach it */
  addresses: string[]
  /** Stops the server. Open connections are closed at once. */
  close(): Promise<void>
}

const localHost = /^(localhost|.+\.localhost|127(\.\d+){3}|\[?::1\]?)$/

/** Returns the names under which browsers open the server: `host`, or the machine's IP addresses for "0.0.0.0". */
function namesOf(host: string): string[] {
  if (host !== '0.0.0.0' && host !== '::') return [host.includes(':') ? `[${host}]` : host]
  const addresses = Object.values(networkInterfaces()).flatMap((all = []) => all)
  const external = addresses.filter(({ family, internal }) => family === 'IPv4' && !internal)
  return external.length ? external.map(({ address }) => address) : ['127.0.0.1']
}

/**
 * Starts a server with new sample data. Resolves when the server accepts requests. Rejects if it can't listen, for
 * example because the port is in use. Throws if an environment variable has a wrong value.
 */
export function listen({ port = 0, host = '127.0.0.1', ...options }: ListenOptions = {}): Promise<Listening> {
  const { app, world, injectFault } = createServer(options)
  // If `host` is local, refuse requests to other host names: they may be DNS rebinding attacks. Allow requests through
  // an https proxy: they have the header `sec-fetch-site`, which is missing in an attack over http.
  const isAllowed = ({ url, headers }: Request) =>
    !localHost.test(host) || localHost.test(new URL(url).hostname) || headers.has('sec-fetch-site')
  const respond: typeof app.fetch = (request, ...more) =>
    isAllowed(request)
      ? app.fetch(request, ...more)
      : new Response('Open this server as "localhost", or start it with HOST=0.0.0.0 to allow other names.', {
          status: 421,
        })
  return new Promise((resolve, reject) => {
    const server = serve({ fetch: respond, port, hostname: host }, (info) => {
      const addresses = namesOf(host).map((name) => `http://${name}:${info.port}`)
      resolve({
        address: addresses[0]!,
        addresses,
        world,
        injectFault,
        close: () =>
          new Promise((closed) => {
            server.close(() => closed())
            server.closeAllConnections()
          }),
      })
    }) as Server
    server.once('error', reject)
  })
}
