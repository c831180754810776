// Starts a server that listens. A test takes a free port, a fresh world and a clock of its own.
import type { Server } from 'node:http'
import { networkInterfaces } from 'node:os'
import { serve } from '@hono/node-server'
import { createServer, type InjectFault, type ServerOptions } from './app'
import type { World } from './world'

export interface ListenOptions extends ServerOptions {
  /** 0, the default, takes a free one */
  port?: number
  /** without one only this machine is served */
  host?: string
}

export interface Listening {
  address: string
  /** all of them, where it listens on more than one */
  addresses: string[]
  world: World
  /** makes an operation, or "*" for all, answer late, with an error or not at all; undefined ends that */
  behave: InjectFault
  close(): Promise<void>
}

/** The names of this machine for itself. */
const itself = /^(localhost|.+\.localhost|127(\.\d+){3}|\[?::1\]?)$/

/** By what a browser finds a host. One that stands for every address of this machine is none that can be opened. */
function namesOf(host: string): string[] {
  if (host !== '0.0.0.0' && host !== '::') return [host.includes(':') ? `[${host}]` : host]
  const addresses = Object.values(networkInterfaces()).flatMap((found = []) => found)
  const outward = addresses.filter(({ family, internal }) => family === 'IPv4' && !internal)
  return outward.length ? outward.map(({ address }) => address) : ['127.0.0.1']
}

export function listen({ port = 0, host = '127.0.0.1', ...options }: ListenOptions = {}): Promise<Listening> {
  const { app, world, injectFault } = createServer(options)
  // A stranger's web page may have its own name lead to this machine, and would then be on this server's own address.
  // It can't do so by https, as a proxy in front of this server can: browsers tell this header there alone, and let
  // no page write it.
  const isMeant = ({ url, headers }: Request) =>
    !itself.test(host) || itself.test(new URL(url).hostname) || headers.has('sec-fetch-site')
  const answer: typeof app.fetch = (request, ...more) =>
    isMeant(request)
      ? app.fetch(request, ...more)
      : new Response('Only this machine is served. HOST=0.0.0.0 serves others too.', { status: 421 })
  return new Promise((resolve, reject) => {
    const server = serve({ fetch: answer, port, hostname: host }, (info) => {
      const addresses = namesOf(host).map((name) => `http://${name}:${info.port}`)
      resolve({
        address: addresses[0]!,
        addresses,
        world,
        behave: injectFault,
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
