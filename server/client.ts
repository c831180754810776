// Serves the built client, with texts compressed. Browsers cache the files in `assets` forever, because their names
// contain a hash. For all others they ask each time whether the file has changed.
import { serveStatic } from '@hono/node-server/serve-static'
import type { Hono } from 'hono'
import { compress } from 'hono/compress'
import { readServers } from './settings'

/** The content security policy, with the other servers that the client may use. */
const policy = (servers: string) =>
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

/** Adds the route for the built client in the folder `root`. Call it last: the route matches all paths. */
export function serveClient(app: Hono, root: string): void {
  // `npm start` has built the client with the same environment variables.
  const allowed = policy(readServers().join(' '))
  app.get(
    '*',
    compress(),
    serveStatic({
      root,
      // The build has already compressed the files, better than there is time for here.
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
