// A new version of the client is released while users have the old one open.
import type { Page } from 'playwright-core'
import { afterAll, beforeAll, test } from 'vitest'
import { startApp, type App } from '../app'
import { phoneSize } from '../browser'
import { copyClient, type Release } from '../next-release'
import { press, tap, toast, top, waitForPage, waitForText } from '../user'

let release: Release
let app: App
beforeAll(async () => {
  release = await copyClient()
  app = await startApp({ static: release.folder })
})
afterAll(() => Promise.all([app?.close(), release?.remove()]))

/**
 * Reloads the page without this code, as on a bad connection. Then releases the next version, which no longer has the
 * file. `text` shows that the page has loaded. With `sendsFirstPage` the server responds with `index.html` to requests
 * for missing files.
 */
async function releaseWithout(
  page: Page,
  code: RegExp,
  text: string,
  sendsFirstPage: boolean,
): Promise<void> {
  await page.route(code, (route) => route.abort())
  await page.reload()
  await waitForText(page, text)
  await page.waitForLoadState('networkidle')
  await release.replace()
  await page.unroute(code)
  if (!sendsFirstPage) return
  await page.route(code, async (route) => {
    const response = await route.fetch()
    await route.fulfill({ response: response.ok() ? response : await page.request.get(app.server.address) })
  })
}

/** Opens the new version, and waits for it: the old one stays on the screen while the browser loads the new one. */
async function reopen(page: Page): Promise<void> {
  await page.evaluate(() => Object.assign(window, { isOld: true }))
  await press(page, '重新打开')
  await page.waitForFunction(() => !('isOld' in window))
  await waitForPage(page, 'hotel-index')
}

test.for([
  ['an error', false],
  ['the first page', true],
] as const)(
  'the new version opens at the same page if the server responds to a missing file with %s',
  async ([, sendsFirstPage]) => {
    const page = await app.phone({ user: '1001', page: 'components/main/main-mv' })
    await releaseWithout(page, /hotel-[^/]*\.js/, '酒 店', sendsFirstPage)
    await tap(page, '酒 店')
    // The user can cancel, to save something first.
    await page.getByText('应用已更新').waitFor()
    await press(page, '取消')
    await waitForText(page, '页面加载失败')
    await tap(page, '重试')
    await reopen(page)

    await releaseWithout(page, /calendar-sheet-[^/]*\.(js|css)/, '入住', sendsFirstPage)
    await tap(page, '入住')
    await Promise.all([toast(page, '加载失败'), press(page, '取消')])
    await tap(page, '入住')
    await reopen(page)
    await tap(page, '入住')
    await page.locator('.box .van-calendar').waitFor()
    await page.context().close()
  },
)

test('the new version doesn’t open a record that the version before it has stored', async () => {
  const page = await app.phone({ user: '1001', page: 'components/consume/consume-list?page=xiaofei' })
  await top(page).locator('article').first().click()
  await waitForPage(page, 'add-consume')
  const { lineId } = await page.evaluate(() => {
    localStorage['phone.records'] = '1'
    return JSON.parse(localStorage['page.editor']) as { lineId: string }
  })
  await page.goto(`${app.server.address}/?page=components/consume/add-consume?lineId=${lineId}`)
  await toast(page, '消费记录加载失败，请重新打开')
  await page.context().close()
})

test('if the client’s code can’t be loaded, a link to reload appears after a while', async () => {
  const page = await app.browser.newPage(phoneSize)
  await page.route(/index-[^/]*\.js/, (route) => route.abort(), { times: 1 })
  await page.goto(app.server.address)
  const link = page.getByText('长时间未打开？点此重新加载')
  await link.waitFor({ state: 'hidden' })
  await page.evaluate(() => document.getAnimations().forEach((animation) => animation.finish()))
  await link.click()
  await waitForPage(page, 'login-mv')
  await page.close()
})
