import { writeFile } from 'node:fs/promises'
import { join } from 'node:path'
import { fileURLToPath } from 'node:url'
import { promisify } from 'node:util'
import { brotliCompress } from 'node:zlib'
import vue from '@vitejs/plugin-vue'
import type { Plugin } from 'vite'
import { defineConfig } from 'vitest/config'
import { codeGroups } from './code-groups.ts'
import { screenUnits } from './screen-units.ts'
import { orStop, readAddress, readServers, readSettings, type ServerSettings } from './server/settings.ts'

interface ServerModule {
  createServer(options: { print: (line: string) => void; settings: ServerSettings }): {
    app: { fetch(request: Request): Response | Promise<Response> }
  }
  isApiPath(path: string): boolean
}

/** The sample API server on the same address as the client, while one works on the client. */
function sampleServer(): Plugin {
  return {
    name: 'sample-server',
    apply: 'serve',
    // Where the server alone would listen too; what is asked for on the command line comes first.
    config({ server }) {
      if (process.env.VITEST) return
      const given = orStop(readAddress)
      const port = server?.port ?? given.port
      return { server: { port, strictPort: port !== undefined, host: server?.host ?? given.host } }
    },
    async configureServer(vite) {
      if (process.env.VITEST) return
      // What a settings file tells the client, the server has to know too.
      const settings = orStop(() => readSettings({ ...process.env, ...vite.config.env }))
      const { createServer, isApiPath } = (await vite.ssrLoadModule('/server/app.ts')) as ServerModule
      const { getRequestListener } = await import('@hono/node-server')
      const answer = getRequestListener(createServer({ print: console.log, settings }).app.fetch)
      vite.middlewares.use((request, response, next) => {
        if (isApiPath(request.url ?? '')) void answer(request, response)
        else next()
      })
    },
  }
}

/** A password would go to whatever stands there: what is no address ends the build. */
const checkedServers = (): Plugin => ({
  name: 'checked-servers',
  configResolved: ({ env }) => void orStop(() => readServers(env)),
})

/** Lays the smallest form of each file beside it: a phone's line is slow, and a build has the time that a server hasn't. */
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
 * Puts the phone's own way to fetch code around each `import()`, in the place of Vite's. What that exports is Vite's own
 * affair: therefore package.json names one version of it.
 */
function wholeCode(): Plugin {
  return {
    name: 'whole-code',
    apply: 'build',
    enforce: 'pre',
    load: {
      filter: { id: /vite\/preload-helper/ },
      // What follows an import in `.then()` comes to the second as a function, to be run once the code is here.
      handler: () => `
        import { importWhole } from '@/phone/whole-code'
        export { importWhole as __vitePreload }
        export const __vitePreloadThunk = (...given) => importWhole(...given).then((next) => next?.())
      `,
    },
  }
}

export default defineConfig({
  plugins: [vue(), checkedServers(), sampleServer(), wholeCode(), compressed()],
  resolve: { alias: { '@': fileURLToPath(new URL('./src', import.meta.url)) } },
  // Beside the client's own variables the one that it has to share with the sample server.
  envPrefix: ['VITE_', 'SAMPLE_SAFE_CODE'],
  // All components are written with `setup`, those of the libraries too.
  define: { __VUE_OPTIONS_API__: false },
  css: { postcss: { plugins: [screenUnits()] } },
  optimizeDeps: { include: ['vue', 'qr/decode.js'] },
  build: {
    // The oldest browsers that the client is for. The README names them.
    target: ['ios16.4', 'safari16.4', 'chrome111', 'firefox113'],
    license: { fileName: 'license.md' },
    reportCompressedSize: false,
    modulePreload: {
      polyfill: false,
      // Vite names no files for a piece that is a single one, which has to arrive as well.
      resolveDependencies: (file, needed, { hostType }) =>
        hostType === 'js' && !needed.length ? [file] : needed,
    },
    rolldownOptions: { output: { codeSplitting: codeGroups }, checks: { bundlerTimings: false } },
  },
  test: {
    include: ['tests/**/*.test.ts'],
    globalSetup: 'tests/browser-setup.ts',
    testTimeout: 120_000,
    hookTimeout: 120_000,
    expect: { poll: { timeout: 20_000 } },
  },
})
