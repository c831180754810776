// Serves the built client, with the headers for caching and security.
import { serveStatic } from '@hono/node-server/serve-static'
import type { Hono } from 'hono'
import { compress } from 'hono/compress'
import { readServers } from './settings'

const contentSecurityPolicy = (servers: string) =>
  [
    "default-src 'self'",
    "style-src 'self' 'unsafe-inline'",
    "img-src 'self' data: blob: https:",
    "media-src 'self' blob:",
    `connect-src 'self' blob: data: ${servers}`,
    `frame-src 'self' blob: ${servers}`,
    "frame-ancestors 'self'",
    "object-src 'none'",
    "base-uri 'none'",
    "form-action 'self'",
  ].join('; ')

/**
 * Serves the files of the built client from the folder `root`, and index.html for "/". Paths without a file get the
 * status 404. Call this after all other routes have been added: a file would hide a later route with the same path.
 */
export function serveClient(app: Hono, root: string): void {
  const policy = contentSecurityPolicy(readServers().join(' '))
  app.get(
    '*',
    compress(),
    serveStatic({
      root,
      // `npm run build` also creates a compressed copy of each script and stylesheet.
      precompressed: true,
      onFound: (_path, c) => {
        // The names of files in `assets` contain a hash of the content, so a changed file has a new name.
        const forever = c.req.path.startsWith('/assets/')
        c.header('Cache-Control', forever ? 'public, max-age=31536000, immutable' : 'no-cache')
        c.header('Content-Security-Policy', policy)
        c.header('Referrer-Policy', 'same-origin')
      },
    }),
  )
}
