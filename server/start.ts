// The script behind `npm start`: builds the client, and serves it together with the sample API, in one process.
import process, { ppid as shell } from 'node:process'

// Stopping `npm start` ends only npm's shell, the parent of this process. End this process too when the shell is gone.
if (process.env.npm_lifecycle_event) setInterval(() => process.ppid === shell || process.exit(), 300)

const { build, loadEnv } = await import('vite')
await build({ logLevel: 'warn' })
// The server needs the variables that the build has read from `.env` files.
process.env = { ...process.env, ...loadEnv('production', process.cwd(), ['VITE_', 'SAMPLE_SAFE_CODE']) }
await import('./main')
