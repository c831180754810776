// Runs `npm start`: builds the client, and serves it together with the sample API, in one process.
import process, { ppid as shell } from 'node:process'

// Stopping `npm start` ends only the shell in which npm runs this script. So this process checks whether the shell, its
// parent, is still running, and otherwise ends itself. It starts checking before the build, so that the user can stop
// the build too.
if (process.env.npm_lifecycle_event) setInterval(() => process.ppid === shell || process.exit(), 300)

const { build, loadEnv } = await import('vite')
await build({ logLevel: 'warn' })
// The server needs the same variables as the build. Vite also reads them from `.env` files, so load these files here
// too.
process.env = { ...process.env, ...loadEnv('production', process.cwd(), ['VITE_', 'SAMPLE_SAFE_CODE']) }
await import('./main')
