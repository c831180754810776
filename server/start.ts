// Builds the client and serves it, in one process.
import process, { ppid as shell } from 'node:process'

// Stopping `npm start` ends only npm's shell, which is the parent of this process and doesn't forward the signal. So
// this process ends itself when its parent is gone. It checks this from the start, because the user may stop it before
// the build has begun.
if (process.env.npm_lifecycle_event) setInterval(() => process.ppid === shell || process.exit(), 300)

const { build, loadEnv } = await import('vite')
await build({ logLevel: 'warn' })
// The server needs the variables that the client was built with. Vite reads them from `.env` files too.
process.env = { ...process.env, ...loadEnv('production', process.cwd(), ['VITE_', 'SAMPLE_SAFE_CODE']) }
await import('./main')
