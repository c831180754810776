// Serves the built client and the sample API at one address.
import { existsSync } from 'node:fs'
import { fileURLToPath } from 'node:url'
import { listen } from './listen'
import { orStop, readAddress, readSettings, stop } from './settings'

const client = fileURLToPath(new URL('../dist', import.meta.url))
const { port = 8080, host = '127.0.0.1' } = orStop(readAddress)
const settings = orStop(readSettings)

if (!existsSync(`${client}/index.html`)) stop('The client has not been built yet: run "npm run build" first.')

try {
  const { addresses } = await listen({ port, host, settings, static: client, print: console.log })
  console.log(`The client is ready: ${addresses.join(' or ')} (process ${process.pid})`)
  // A password that somebody has chosen must not get into a log.
  const password = process.env.SAMPLE_PASSWORD ? 'in SAMPLE_PASSWORD' : settings.password
  console.log(`Sign in with 13800001001 and the password ${password}`)
} catch (error) {
  const { code, message } = error as NodeJS.ErrnoException
  stop(
    code === 'EADDRINUSE'
      ? `Port ${port} is in use. Choose another one, as in: PORT=${port + 1} npm start`
      : `The server cannot listen on ${host}:${port}: ${message}`,
  )
}
