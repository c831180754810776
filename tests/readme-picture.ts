// Creates the screenshot at the top of the README: the client on four phones side by side.
// `npm run picture` builds the client first.
import { writeFile } from 'node:fs/promises'
import { fileURLToPath } from 'node:url'
import type { Page } from 'playwright-core'
import { startApp } from './app'
import { chinaTime, tap, top, waitForIdle, waitForPage, waitForText } from './user'

const file = fileURLToPath(new URL('../docs/client.webp', import.meta.url))
/** A fixed time, so that a new picture differs only where the pages have changed. */
const now = chinaTime('2026-03-10 10:00')
const gap = 40

const app = await startApp({ now: () => now })
const screenshots: string[] = []

async function open(user: string, address: string): Promise<Page> {
  const page = await app.phone({ user, timezoneId: 'Asia/Shanghai' })
  await page.clock.setFixedTime(now)
  await page.goto(`${app.server.address}/?page=components/${address}`)
  return page
}

/** Adds a screenshot of a page as soon as everything is loaded and no toast is shown. */
async function capture(page: Page): Promise<void> {
  await page.waitForLoadState('networkidle')
  await waitForIdle(page)
  await page.locator('.toasts > *').first().waitFor({ state: 'detached' })
  screenshots.push((await page.screenshot()).toString('base64'))
}

await capture(await open('1001', 'main/main-mv'))

const flights = await open('1001', 'order/fly-order')
await tap(flights, '搜索')
await top(flights).locator('.flight').first().waitFor()
await capture(flights)

const claim = await open('1001', 'expense/expense-detail?no=R20240105')
await tap(claim, '重新填报')
await waitForPage(claim, 'expense/normal')
await top(claim).locator('.allowance').first().waitFor()
await capture(claim)

await tap(claim, '提交')
await waitForText(claim, '恭喜！提交成功')
const { reimNo } = app.server.world.tables.claims.at(-1)!
const approval = await open('1002', `expense/expense-detail?no=${reimNo}&role=0`)
await waitForText(approval, '同意')
await capture(approval)

const sheet = await app.browser.newPage({
  viewport: { width: screenshots.length * (375 + gap) + gap, height: 812 + 2 * gap },
})
await sheet.setContent(`
  <style>
    body { display: flex; gap: ${gap}px; margin: ${gap}px; background: #e8ecf1 }
    img { width: 375px; height: 812px; border-radius: 20px; box-shadow: 0 8px 24px rgb(29 33 41 / 14%) }
  </style>
  ${screenshots.map((shot) => `<img src="data:image/png;base64,${shot}">`).join('')}`)
await sheet.waitForLoadState()
const devtools = await sheet.context().newCDPSession(sheet)
const { data } = await devtools.send('Page.captureScreenshot', { format: 'webp', quality: 88 })
await writeFile(file, data, 'base64')
await app.close()
