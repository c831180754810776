import { writeFile } from 'node:fs/promises'
import { join } from 'node:path'
import { fileURLToPath } from 'node:url'
import { promisify } from 'node:util'
import { brotliCompress } from 'node:zlib'
import vue from '@vitejs/plugin-vue'
import type { Plugin } from 'vite'
import { defineConfig } from 'vitest/config'
import { codeGroups } from './scripts/code-groups.ts'
import { screenUnits } from './scripts/screen-units.ts'
import { orStop, readAddress, readServers, readSettings, type ServerSettings } from './server/settings.ts'

interface ServerModule {
  createServer(options: { print: (line: string) => void; settings: ServerSettings }): {
    app: { fetch(request: Request): Response | Promise<Response> }
  }
  isApiPath(path: string): boolean
}

/** Runs the sample API server on the same address as the client, for `npm run dev`. */
function sampleServer(): Plugin {
  return {
    name: 'sample-server',
    apply: 'serve',
    // Listens on `HOST` and `PORT`, like the server itself, unless the command line says otherwise.
    config({ server }) {
      if (process.env.VITEST) return
      const address = orStop(readAddress)
      const port = server?.port ?? address.port
      return { server: { port, strictPort: port !== undefined, host: server?.host ?? address.host } }
    },
    async configureServer(vite) {
      if (process.env.VITEST) return
      // Vite also reads `.env` files. The server needs the values in them that it shares with the client.
      const settings = orStop(() => readSettings({ ...process.env, ...vite.config.env }))
      const { createServer, isApiPath } = (await vite.ssrLoadModule('/server/app.ts')) as ServerModule
      const { getRequestListener } = await import('@hono/node-server')
      const handle = getRequestListener(createServer({ print: console.log, settings }).app.fetch)
      vite.middlewares.use((request, response, next) => {
        if (isApiPath(request.url ?? '')) void handle(request, response)
        else next()
      })
    },
  }
}

/** Stops the build if the address of a server isn't valid: the client would send passwords there. */
const checkedServers = (): Plugin => ({
  name: 'checked-servers',
  configResolved: ({ env }) => void orStop(() => readServers(env)),
})

/**
 * Adds a compressed copy of each script and stylesheet: phones' connections are slow, and a build has more time to
 * compress than a server.
 */
function compressed(): Plugin {
  const compress = promisify(brotliCompress)
  return {
    name: 'compressed',
    apply: 'build',
    async writeBundle({ dir = '' }, bundle) {
      const files = Object.values(bundle).filter(({ fileName }) => /\.(js|css)$/.test(fileName))
      await Promise.all(
        files.map(async (file) =>
          writeFile(
            join(dir, `${file.fileName}.br`),
            await compress('code' in file ? file.code : file.source),
          ),
        ),
      )
    },
  }
}

/**
 * Makes index.html load all files of the first page by `<script>` in place of `<link rel="modulepreload">`: if a preload
 * has failed, Safari doesn't request its file again, not even after a reload.
 */
const scriptsForPreloads = (): Plugin => ({
  name: 'scripts-for-preloads',
  apply: 'build',
  transformIndexHtml: {
    order: 'post',
    handler: (html) =>
      html.replace(
        /<link rel="modulepreload" crossorigin href="([^"]+)">/g,
        '<script type="module" crossorigin src="$1"></script>',
      ),
  },
})

export default defineConfig({
  plugins: [vue(), checkedServers(), sampleServer(), scriptsForPreloads(), compressed()],
  resolve: { alias: { '@': fileURLToPath(new URL('./src', import.meta.url)) } },
  // `SAMPLE_SAFE_CODE` must be the same in the client and the sample server.
  envPrefix: ['VITE_', 'SAMPLE_SAFE_CODE'],
  // All components use `setup`, also those of libraries.
  define: { __VUE_OPTIONS_API__: false },
  css: { postcss: { plugins: [screenUnits()] } },
  optimizeDeps: { include: ['vue', 'qr/decode.js'] },
  build: {
    // The oldest supported browsers, as listed in the README.
    target: ['ios16.4', 'safari16.4', 'chrome111', 'firefox113'],
    license: { fileName: 'license.md' },
    reportCompressedSize: false,
    modulePreload: { polyfill: false },
    chunkSizeWarningLimit: 1000,
    rolldownOptions: {
      // A module runs when a page that imports it is opened. Otherwise all modules of a file would run at once, and a
      // page would take longer to open when the client starts.
      output: { codeSplitting: codeGroups, strictExecutionOrder: true },
      checks: { bundlerTimings: false },
    },
  },
  test: {
    include: ['tests/**/*.test.ts'],
    globalSetup: 'tests/browser-setup.ts',
    testTimeout: 120_000,
    hookTimeout: 120_000,
    expect: { poll: { timeout: 20_000 } },
  },
})
