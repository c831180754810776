import { afterAll, beforeAll } from 'vitest'
import type { ListenOptions } from '../server/listen'
import { startApp, type App } from './app'

/**
 * Starts the client with a sample server for all tests of a file, and closes both after the last one. `user.ts` has the
 * functions with which tests use the client:
 *
 * ```ts
 * const app = useApp()
 * test('the user opens their flight orders', async () => {
 *   const page = await app.phone({ user: '1001', page: 'components/personal/main' })
 *   await tap(page, '机票')
 *   await waitForPage(page, 'personal/order/fly-main-order')
 * })
 * ```
 *
 * A test that needs unchanged sample data calls `startApp` itself.
 */
export function useApp(options?: ListenOptions): App {
  const app = {} as App
  beforeAll(async () => void Object.assign(app, await startApp(options)))
  afterAll(() => app.close?.())
  return app
}
