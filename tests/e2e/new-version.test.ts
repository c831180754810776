// The company puts another version of the client in the place of the one that somebody has open.
import type { Page } from 'playwright-core'
import { afterAll, beforeAll, test } from 'vitest'
import { startApp, type App } from '../app'
import { layRelease, type Release } from '../next-release'
import { press, tap, toast, waitForPage, waitForText } from '../user'

let release: Release
let app: App
beforeAll(async () => {
  release = await layRelease()
  app = await startApp({ static: release.folder })
})
afterAll(() => Promise.all([app?.close(), release?.remove()]))

/** The line breaks off before this code has come; when it is back, the code has gone. */
async function miss(page: Page, code: RegExp, sign: string, hasOnePage: boolean): Promise<void> {
  await page.route(code, (route) => route.abort())
  await page.reload()
  await waitForText(page, sign)
  await page.waitForLoadState('networkidle')
  await release.replace()
  await page.unroute(code)
  if (!hasOnePage) return
  await page.route(code, async (route) => {
    const answer = await route.fetch()
    await route.fulfill({ response: answer.ok() ? answer : await page.request.get(app.server.address) })
  })
}

/** Takes the new client, and waits for it: the old one stays on the screen while the browser asks for it. */
async function reopen(page: Page): Promise<void> {
  await page.evaluate(() => Object.assign(window, { isOld: true }))
  await press(page, '重新打开')
  await page.waitForFunction(() => !('isOld' in window))
  await waitForPage(page, 'hotel-index')
}

test.for([
  ['by nothing', false],
  ['by the first page', true],
] as const)(
  'where a file that has gone is answered %s, the new client opens at the same page',
  async ([, hasOnePage]) => {
    const page = await app.phone({ user: '1001', page: 'components/main/main-mv' })
    await miss(page, /hotel-[^/]*\.js/, '酒 店', hasOnePage)
    await tap(page, '酒 店')
    // Who has something to save first can do so.
    await page.getByText('系统已更新').waitFor()
    await press(page, '取消')
    await waitForText(page, '页面加载失败')
    await tap(page, '重试')
    await reopen(page)

    await miss(page, /calendar-sheet-[^/]*\.(js|css)/, '入住', hasOnePage)
    await tap(page, '入住')
    await Promise.all([toast(page, '加载失败'), press(page, '取消')])
    await tap(page, '入住')
    await reopen(page)
    await tap(page, '入住')
    await page.locator('.box .van-calendar').waitFor()
    await page.context().close()
  },
)
