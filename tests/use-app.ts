import { afterAll, beforeAll } from 'vitest'
import type { ListenOptions } from '../server/listen'
import { startApp, type App } from './app'

/** Starts the client for all tests of a file, and closes it after the last one. */
export function useApp(options?: ListenOptions): App {
  const app = {} as App
  beforeAll(async () => void Object.assign(app, await startApp(options)))
  afterAll(() => app.close?.())
  return app
}
