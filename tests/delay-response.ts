import type { Page } from 'playwright-core'
import { operations, type OperationName } from '#domain/operations'
import { nextFrame } from './user'

/** Delays an operation's next response. Returns a function that releases it and waits until the page has handled it. */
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
  const request = page.waitForRequest(address)
  return async () => {
    release()
    await (await (await request).response())?.finished()
    await nextFrame(page)
  }
}
