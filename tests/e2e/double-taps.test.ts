// The second tap of a double tap on a busy phone: it comes while the page still stores what the next page reads.
import type { Locator, Page } from 'playwright-core'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { startApp, type App } from '../app'
import { back, pick, tap, top, waitForIdle, waitForPage } from '../user'

let app: App
beforeAll(async () => {
  app = await startApp()
})
afterAll(() => app?.close())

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

const button = (page: Page, text: string) => top(page).getByText(text, { exact: true }).first()

test.for([
  {
    opens: 'order/fly-order-apply',
    from: 'order/fly-order',
    async prepare(page: Page) {
      await tap(page, '搜索')
      await waitForIdle(page)
      await top(page).locator('.flight').nth(3).click()
      await waitForIdle(page)
      return button(page, '预订')
    },
  },
  {
    opens: 'order/fly-changeFlight',
    from: 'order/order-detail?no=F20241022',
    async prepare(page: Page) {
      await tap(page, '申请改签')
      await tap(page, '张三')
      return button(page, '选择目标航班')
    },
  },
  {
    opens: 'order/fly-changeCabin',
    from: 'order/order-detail?no=F20241022',
    async prepare(page: Page) {
      await tap(page, '申请改签')
      await tap(page, '张三')
      await tap(page, '选择目标航班')
      await waitForIdle(page)
      return top(page).locator('.flight').nth(3)
    },
  },
  {
    opens: 'consume/consume-list',
    from: 'expense/normal',
    async prepare(page: Page) {
      await pick(page, '请选择报销类型')
      return button(page, '请添加消费记录')
    },
  },
  {
    opens: 'travel/common-user',
    from: 'consume/consume-list',
    async prepare(page: Page) {
      await waitForIdle(page)
      await top(page).locator('article .check').first().click()
      return top(page).locator('.actions').getByText('代报销')
    },
  },
])('a double tap opens $opens once', async ({ opens, from, prepare }) => {
  const page = await app.phone({ user: '1001', page: `components/${from}` })
  const element = await prepare(page)
  await element.waitFor()
  await waitForIdle(page)
  await tapWhileStoring(element)
  await waitForPage(page, opens)
  await back(page)
  await element.waitFor()
  expect(await page.locator(`[data-page$="${opens}"]`).count()).toBe(0)
  await page.close()
})
