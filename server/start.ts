// Builds the client and serves it, in one process.
import process, { ppid as shell } from 'node:process'

// Whoever ends `npm start` ends npm's shell, which hands no signal on. It may happen before the build has begun.
if (process.env.npm_lifecycle_event) setInterval(() => process.ppid === shell || process.exit(), 300)

const { build, loadEnv } = await import('vite')
await build({ logLevel: 'warn' })
// The server has to know what the client was built with, wherever that was told.
process.env = { ...process.env, ...loadEnv('production', process.cwd(), ['VITE_', 'SAMPLE_SAFE_CODE']) }
await import('./main')
