// Starting the client: after a new release, and over a bad connection.
import { expect, test } from 'vitest'
import { phoneSize } from '../browser'
import { useApp } from '../use-app'
import { tap, toast, top, waitForPage, waitForText } from '../user'

const app = useApp()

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

test('a page whose code can’t be loaded lets the user retry, also without a connection', async () => {
  const page = await app.phone({ user: '1001', page: 'components/main/main-mv' })
  const code = /\/pages-[^/]*\.js/
  await page.route(code, (route) => route.abort())
  await page.goto(`${app.server.address}/?page=components/expense/normal`)
  await waitForText(page, '页面加载失败')
  await page.context().setOffline(true)
  await tap(page, '重试')
  await toast(page, '加载失败，请检查网络后重试')
  await page.context().setOffline(false)
  await page.unroute(code)
  await tap(page, '重试')
  await waitForText(page, '请添加消费记录')
  await page.context().close()
})

test('重试 doesn’t reload the client if the page’s code arrives meanwhile', async () => {
  const page = await app.phone({ user: '1001', page: 'components/main/main-mv' })
  let sendCode = () => {}
  const isSent = new Promise<void>((resolve) => (sendCode = resolve))
  let sendAgain = () => {}
  const isSentAgain = new Promise<void>((resolve) => (sendAgain = resolve))
  await page.route(/\/pages-[^/]*\.js/, async (route) => {
    await (route.request().resourceType() === 'fetch' ? isSentAgain : isSent)
    await route.continue()
  })
  await page.clock.install()
  const request = page.waitForRequest(/\/pages-/)
  await page.goto(`${app.server.address}/?page=components/expense/normal`, { waitUntil: 'commit' })
  await request
  const main = top(page).locator('main')
  const sign = await main.evaluate((element) => getComputedStyle(element, '::after').content)
  expect(sign, 'the sign that the page is loading').not.toBe('none')
  await page.clock.fastForward(15_000)
  await tap(page, '重试')
  sendCode()
  await waitForText(page, '请添加消费记录')
  const response = page.waitForResponse(
    (one) => one.request().resourceType() === 'fetch' && /pages-/.test(one.url()),
  )
  await page.evaluate('window.isOld = true')
  sendAgain()
  await (await response).finished()
  await page.waitForTimeout(300)
  expect(await page.evaluate('window.isOld')).toBe(true)
  await page.context().close()
})
