// An answer that comes after those to newer questions, however fast the line is.
import type { Page } from 'playwright-core'
import { operations, type OperationName } from '../src/shared/operations'
import { nextFrame } from './user'

/** Keeps back the answer to the next question of this kind. Answers how it is let go, and heard by the page. */
export async function delayResponse(page: Page, operation: OperationName): Promise<() => Promise<void>> {
  const address = `**${operations[operation].path}`
  let release = () => {}
  const released = new Promise<void>((resolve) => (release = resolve))
  await page.route(
    address,
    async (route) => {
      const response = await route.fetch()
      await released
      await route.fulfill({ response })
    },
    { times: 1 },
  )
  const asked = page.waitForRequest(address)
  return async () => {
    release()
    await (await (await asked).response())?.finished()
    await nextFrame(page)
  }
}
