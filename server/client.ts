// Serves the built client. Browsers cache the files in `assets` forever: a changed file has a new name there, because
// the names contain a hash. Before browsers use any other cached file, they check whether it has changed.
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
 * status 404. Call it after all other routes have been added. Otherwise a file with the same path would hide a route.
 */
export function serveClient(app: Hono, root: string): void {
  // Browsers block the client's requests to other servers unless the policy allows these servers. `readServers` returns
  // them: it reads the same environment variables as the build of the client.
  const allowed = policy(readServers().join(' '))
  app.get(
    '*',
    compress(),
    serveStatic({
      root,
      // Sends the compressed copies from the build, if there are any. They are smaller than those that `compress` makes
      // during a request.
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
