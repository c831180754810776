// Serves the built client: hashed files for ever, the page itself always fresh, text compressed.
import { serveStatic } from '@hono/node-server/serve-static'
import type { Hono } from 'hono'
import { compress } from 'hono/compress'
import { readServers } from './settings'

const policy = (others: string) =>
  [
    "default-src 'self'",
    "style-src 'self' 'unsafe-inline'",
    "img-src 'self' data: blob: https:",
    "media-src 'self' blob:",
    `connect-src 'self' blob: data: ${others}`,
    `frame-src 'self' blob: ${others}`,
    "frame-ancestors 'self'",
    "object-src 'none'",
    "base-uri 'none'",
    "form-action 'self'",
  ].join('; ')

export function serveClient(app: Hono, root: string): void {
  // `npm start` has built the client with the same settings.
  const allowed = policy(readServers().join(' '))
  app.get(
    '*',
    compress(),
    serveStatic({
      root,
      // The build has compressed better than there is time for here.
      precompressed: true,
      onFound: (_path, c) => {
        const forever = c.req.path.startsWith('/assets/')
        c.header('Cache-Control', forever ? 'public, max-age=31536000, immutable' : 'no-cache')
        c.header('Content-Security-Policy', allowed)
        c.header('Referrer-Policy', 'same-origin')
      },
    }),
  )
}
