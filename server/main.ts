// Serves the built client and the sample API on one address.
import { existsSync } from 'node:fs'
import { fileURLToPath } from 'node:url'
import { listen } from './listen'
import { readSettings } from './settings'

const client = fileURLToPath(new URL('../dist', import.meta.url))
const port = Number(process.env.PORT || 8080)
const host = process.env.HOST || '127.0.0.1'

function stop(sentence: string): never {
  console.error(sentence)
  process.exit(1)
}

if (!existsSync(`${client}/index.html`)) stop('The client has not been built yet: run "npm run build" first.')
if (!Number.isInteger(port) || port < 0 || port > 65535)
  stop(`PORT must be a number up to 65535, not "${process.env.PORT}".`)

try {
  const { address } = await listen({ port, host, static: client, print: console.log })
  console.log(`The client is ready: ${address}`)
  // A password of one's own has no place in a log.
  const password = process.env.SAMPLE_PASSWORD ? 'in SAMPLE_PASSWORD' : readSettings().password
  console.log(`Sign in with 13800001001 and the password ${password}`)
} catch (error) {
  const { code, message } = error as NodeJS.ErrnoException
  stop(
    code === 'EADDRINUSE'
      ? `Port ${port} is in use. Choose another one, as in: PORT=${port + 1} npm start`
      : `The server cannot listen on ${host}:${port}: ${message}`,
  )
}
