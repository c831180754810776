// Starting the client: after a new release, and over a bad connection.
import { test } from 'vitest'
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
