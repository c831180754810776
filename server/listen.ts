// Starts a server on a port. Each one has its own sample data and clock, so that tests can run side by side.
import type { Server } from 'node:http'
import { networkInterfaces } from 'node:os'
import { serve } from '@hono/node-server'
import { createServer, type InjectFault, type ServerOptions } from './app'
import type { World } from './world'

export interface ListenOptions extends ServerOptions {
  /** 0, the default, chooses a free one */
  port?: number
  /** 127.0.0.1 by default: only this machine can open the server; "0.0.0.0" for phones too */
  host?: string
}

export interface Listening {
  address: string
  /** several if the machine has several addresses and `host` is "0.0.0.0" */
  addresses: string[]
  world: World
  /** Makes an operation, or all with "*", respond late, with an error or not at all. `undefined` ends that. */
  injectFault: InjectFault
  /** Stops the server. Open connections are closed at once. */
  close(): Promise<void>
}

/** Host names that always mean this machine. */
const localHost = /^(localhost|.+\.localhost|127(\.\d+){3}|\[?::1\]?)$/

/**
 * Returns the names at which a browser can open this host. "0.0.0.0" means all addresses and can't be opened itself.
 */
function namesOf(host: string): string[] {
  if (host !== '0.0.0.0' && host !== '::') return [host.includes(':') ? `[${host}]` : host]
  const addresses = Object.values(networkInterfaces()).flatMap((all = []) => all)
  const external = addresses.filter(({ family, internal }) => family === 'IPv4' && !internal)
  return external.length ? external.map(({ address }) => address) : ['127.0.0.1']
}

/** Creates a server and starts it. Rejects if it can't listen, for example because the port is in use. */
export function listen({ port = 0, host = '127.0.0.1', ...options }: ListenOptions = {}): Promise<Listening> {
  const { app, world, injectFault } = createServer(options)
  // Protects a server that only this machine may use against DNS rebinding: a foreign page could point its own host
  // name at this machine. Other host names are accepted only with the header `sec-fetch-site`. Browsers send it to them
  // over https alone, that is through a proxy in front of this server, and pages can't set it.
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
