// Starts a server on a port. Each server has its own sample data and clock, so that tests can run side by side.
import type { Server } from 'node:http'
import { networkInterfaces } from 'node:os'
import { serve } from '@hono/node-server'
import { createServer, type InjectFault, type ServerOptions } from './app'
import type { World } from './world'

export interface ListenOptions extends ServerOptions {
  /** The default 0 chooses a free port. */
  port?: number
  /** With the default 127.0.0.1 only this machine can open the server. "0.0.0.0" allows phones too. */
  host?: string
}

export interface Listening {
  /** the first of `addresses`, such as "http://127.0.0.1:8080" */
  address: string
  /** all addresses of the server: several if the machine has several and `host` is "0.0.0.0" */
  addresses: string[]
  world: World
  /** Makes an operation fail in tests: see `InjectFault`. */
  injectFault: InjectFault
  /** Stops the server. Open connections are closed at once. */
  close(): Promise<void>
}

/** Host names that always mean this machine. */
const localHost = /^(localhost|.+\.localhost|127(\.\d+){3}|\[?::1\]?)$/

/**
 * Returns the host names under which a browser can open a server that listens on `host`. For "0.0.0.0", which browsers
 * can't open, these are the addresses of the machine.
 */
function namesOf(host: string): string[] {
  if (host !== '0.0.0.0' && host !== '::') return [host.includes(':') ? `[${host}]` : host]
  const addresses = Object.values(networkInterfaces()).flatMap((all = []) => all)
  const external = addresses.filter(({ family, internal }) => family === 'IPv4' && !internal)
  return external.length ? external.map(({ address }) => address) : ['127.0.0.1']
}

/**
 * Creates a server with new sample data and starts it, by default on a free port and for this machine only. Rejects if
 * it can't listen, for example because the port is in use. When the server accepts requests, resolves to:
 * - `address`, `addresses`: the server's first address, and all of them
 * - `world`: the server's state
 * - `injectFault`: a function that makes an operation fail in tests
 * - `close`: a function that stops the server
 */
export function listen({ port = 0, host = '127.0.0.1', ...options }: ListenOptions = {}): Promise<Listening> {
  const { app, world, injectFault } = createServer(options)
  // Protects a server that only this machine may use. A web site could let its own host name point to this machine, and
  // its pages could then use the server (DNS rebinding). So the host name in a request must be one of `localHost`.
  // Others are allowed only behind a proxy with https: browsers then send the header `sec-fetch-site`, which pages
  // can't set.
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
