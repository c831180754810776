// Starts a server that listens. A test takes a free port, a fresh world and a clock of its own.
import type { Server } from 'node:http'
import { serve } from '@hono/node-server'
import { createServer, type Behave, type ServerOptions } from './app'
import type { World } from './world'

export interface ListenOptions extends ServerOptions {
  /** 0, the default, takes a free one */
  port?: number
  /** without one only this machine is served */
  host?: string
}

export interface Listening {
  address: string
  world: World
  /** makes an operation, or "*" for all, answer late, with an error or not at all; undefined ends that */
  behave: Behave
  close(): Promise<void>
}

/** The names of this machine for itself. */
const itself = /^(localhost|.+\.localhost|127(\.\d+){3}|\[?::1\]?)$/

export function listen({ port = 0, host = '127.0.0.1', ...options }: ListenOptions = {}): Promise<Listening> {
  const { app, world, behave } = createServer(options)
  // A stranger's web page may have its own name lead to this machine, and would then be on this server's own address.
  const isMeant = ({ url }: Request) => !itself.test(host) || itself.test(new URL(url).hostname)
  const answer: typeof app.fetch = (request, ...more) =>
    isMeant(request) ? app.fetch(request, ...more) : new Response('', { status: 421 })
  return new Promise((resolve, reject) => {
    const server = serve({ fetch: answer, port, hostname: host }, (info) => {
      const name = host.includes(':') ? `[${host}]` : host
      resolve({
        address: `http://${name}:${info.port}`,
        world,
        behave,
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
