// Serves the built client: hashed files for ever, the page itself always fresh, text compressed.
import { serveStatic } from '@hono/node-server/serve-static'
import type { Hono } from 'hono'
import { compress } from 'hono/compress'

const policy = [
  "default-src 'self'",
  "style-src 'self' 'unsafe-inline'",
  "img-src 'self' data: blob:",
  "media-src 'self' blob:",
  "connect-src 'self' blob: data:",
  "frame-src 'self' blob:",
  "frame-ancestors 'self'",
  "object-src 'none'",
  "base-uri 'none'",
  "form-action 'self'",
].join('; ')

export function serveClient(app: Hono, root: string): void {
  app.get(
    '*',
    compress(),
    serveStatic({
      root,
      onFound: (_path, c) => {
        const forever = c.req.path.startsWith('/assets/')
        c.header('Cache-Control', forever ? 'public, max-age=31536000, immutable' : 'no-cache')
        c.header('Content-Security-Policy', policy)
        c.header('Referrer-Policy', 'same-origin')
      },
    }),
  )
}
