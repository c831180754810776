import vue from '@vitejs/plugin-vue'
import { fileURLToPath } from 'node:url'
import type { Plugin } from 'vite'
import { defineConfig } from 'vitest/config'
import { screenUnits } from './screen-units.ts'

interface ServerModule {
  createServer(options: { print: (line: string) => void }): {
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
      const { VITEST, PORT, HOST } = process.env
      if (VITEST) return
      const port = server?.port ?? (PORT ? Number(PORT) : undefined)
      return { server: { port, strictPort: port !== undefined, host: server?.host ?? (HOST || undefined) } }
    },
    async configureServer(vite) {
      if (process.env.VITEST) return
      const { createServer, isApiPath } = (await vite.ssrLoadModule('/server/app.ts')) as ServerModule
      const { getRequestListener } = await import('@hono/node-server')
      const answer = getRequestListener(createServer({ print: console.log }).app.fetch)
      vite.middlewares.use((request, response, next) => {
        if (isApiPath(request.url ?? '')) void answer(request, response)
        else next()
      })
    },
  }
}

export default defineConfig({
  plugins: [vue(), sampleServer()],
  resolve: { alias: { '@': fileURLToPath(new URL('./src', import.meta.url)) } },
  css: { postcss: { plugins: [screenUnits()] } },
  optimizeDeps: { include: ['vue', 'jsqr'] },
  build: {
    target: 'es2022',
    license: { fileName: 'license.md' },
    reportCompressedSize: false,
    // Pages are fetched while the phone is idle: their long lists of files would only make the first script
    // larger. Styles have to be named.
    modulePreload: { resolveDependencies: (_, files) => files.filter((file) => file.endsWith('.css')) },
  },
  test: {
    include: ['tests/**/*.test.ts'],
    globalSetup: 'tests/browser-setup.ts',
    testTimeout: 60_000,
    hookTimeout: 120_000,
    expect: { poll: { timeout: 10_000 } },
  },
})
