// Serves the built client, with text files compressed. Browsers cache the files in `assets` forever, because their
// names contain a hash. Before they use any other cached file, they check whether it has changed.
import { serveStatic } from '@hono/node-server/serve-static'
import type { Hono } from 'hono'
import { compress } from 'hono/compress'
import { readServers } from './settings'

/**
 * Returns the content security policy. `servers` has the other servers that the client may use, separated by spaces.
 */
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

/**
 * Serves the files of the built client from the folder `root`, and index.html for "/". Paths without a file get the
 * status 404. Call it last, so that no file hides another route.
 */
export function serveClient(app: Hono, root: string): void {
  // Allows the servers that the client uses. `readServers` reads them from the environment variables with which `npm
  // start` has built the client.
  const allowed = policy(readServers().join(' '))
  app.get(
    '*',
    compress(),
    serveStatic({
      root,
      // Sends the files that the build has already compressed. The build compresses them better, because it has more
      // time than a request.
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
