// The second tap of a double tap on a busy phone: it comes while the page still stores what the next page reads.
import type { Locator, Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { useApp } from '../use-app'
import { back, top, waitForIdle, waitForPage } from '../user'

const app = useApp()

/** Taps an element, and again whenever the page stores something under another key, until another page opens. */
const tapWhileStoring = (element: Locator) =>
  element.evaluate((button: HTMLElement) => {
    const openPages = () => document.querySelectorAll('.sheet').length
    const before = openPages()
    const stored = new Set<string>()
    const { setItem } = Storage.prototype
    Storage.prototype.setItem = function (key, text) {
      setItem.call(this, key, text)
      if (stored.has(key)) return
      stored.add(key)
      queueMicrotask(() => openPages() === before && button.click())
    }
    button.click()
  })

type Find = (page: Page) => Locator
const text =
  (shown: string): Find =>
  (page) =>
    top(page).getByText(shown, { exact: true }).filter({ visible: true }).first()
const flight: Find = (page) => top(page).locator('.flight').nth(3)
const ok: Find = (page) => page.locator('.box').getByRole('button', { name: '确定' })
const record: Find = (page) => top(page).locator('article .check').first()
const delegate: Find = (page) => top(page).locator('.actions').getByText('代报销')

/** The passenger on the change form. The order before it also shows the name. */
const passenger: Find = (page) => top(page).locator('[data-page$="fly-change"]').getByText('张三')

const order = 'order/order-detail?no=F20241022'
const toFlights = [text('申请改签'), passenger, text('选择目标航班')]

// The last element of each row is tapped twice, those before it once.
test.for<[opens: string, from: string, ...elements: Find[]]>([
  ['order/fly-order-apply', 'order/fly-order', text('搜索'), flight, text('预订')],
  ['order/fly-changeFlight', order, ...toFlights],
  ['order/fly-changeCabin', order, ...toFlights, flight],
  ['consume/consume-list', 'expense/normal', text('请选择报销类型'), ok, text('请添加消费记录')],
  ['travel/common-user', 'consume/consume-list', record, delegate],
])('a double tap opens %s once', async ([opens, from, ...elements]) => {
  const page = await app.phone({ user: '1001', page: `components/${from}` })
  const last = elements.pop()!(page)
  for (const find of elements) {
    await waitForIdle(page)
    await find(page).click()
  }
  await last.waitFor()
  await waitForIdle(page)
  await tapWhileStoring(last)
  await waitForPage(page, opens)
  await back(page)
  await last.waitFor()
  expect(await page.locator(`[data-page$="${opens}"]`).count()).toBe(0)
  await page.close()
})
