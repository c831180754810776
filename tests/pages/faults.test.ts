// Opens every page while its server fails. The page must not stay busy, must show what couldn't be loaded, load it
// after a tap on 点击重试, and let the user go back.
import { existsSync } from 'node:fs'
import type { Page } from 'playwright-core'
import { beforeAll, beforeEach, expect, test } from 'vitest'
import { pages } from '../../src/components/pages'
import type { SamplePage } from '../../src/phone'
import { pageErrors } from '../browser'
import { useApp } from '../use-app'
import { back, busyResponse, press, top, waitForIdle } from '../user'

/** The home page isn't tested, since Back doesn't close it. */
const home = 'components/main/main-mv'
/** the page below the tested one */
const firstPage = 'components/main/unopen'
const testedPages = Object.entries<SamplePage>(pages).filter(
  ([path]) => existsSync(`src/${path}.vue`) && ![home, firstPage].includes(path),
)

const app = useApp()
let phone: Page
let errors: string[]
const pendingRequests = new Set<unknown>()
let requestCount = 0

beforeAll(async () => {
  phone = await app.phone({ user: '1001', page: firstPage })
  // Wide enough for the panel beside the phone, which opens the pages.
  await phone.setViewportSize({ width: 1000, height: 876 })
  errors = pageErrors(phone)
  phone.on('request', (request) => {
    if (request.method() !== 'POST') return
    pendingRequests.add(request)
    requestCount++
  })
  phone.on('requestfinished', (request) => pendingRequests.delete(request))
  phone.on('requestfailed', (request) => pendingRequests.delete(request))
})

const stack = () => phone.locator('.sheet').count()
beforeEach(async () => {
  const isAlone = (await stack()) === 1 && (await top(phone).locator(`> [data-page="${firstPage}"]`).count())
  if (!isAlone) await phone.goto(`${app.server.address}/?page=${firstPage}`)
  errors.length = requestCount = 0
})

async function open(path: string, { query, storage = {} }: SamplePage) {
  await phone.evaluate((records) => {
    for (const [key, value] of Object.entries(records)) {
      localStorage[`page.${key}`] = typeof value === 'string' ? value : JSON.stringify(value)
    }
  }, storage)
  const address = phone.getByLabel('搜索页面')
  await address.fill(query ? `${path}?${query}` : path)
  await address.press('Enter')
  await address.fill('')
  await top(phone).locator(`> [data-page="${path}"] > *`).first().waitFor({ state: 'attached' })
  await settled()
}
async function settled() {
  await expect.poll(() => pendingRequests.size).toBe(0)
  await waitForIdle(phone)
}

const goingBack = { message: 'going back' }
async function leave() {
  await back(phone)
  // A form may ask whether to save it.
  const questions = () => phone.locator('.box').count()
  await expect.poll(async () => (await stack()) === 1 || (await questions()) > 0, goingBack).toBe(true)
  if (await questions()) await press(phone, '取消')
  await expect.poll(stack, goingBack).toBe(1)
}

const retryButton = '点击重试'
/** A retry is offered only after an unknown outcome. */
const failures = [
  { name: 'out of reach', fault: { status: 502 }, canRetry: true },
  { name: 'busy', fault: busyResponse, canRetry: true },
  { name: 'without data', fault: { body: '{"retCode":"200"}' }, canRetry: false },
  { name: 'refused', fault: { body: '{"retCode":"400","retMsg":"暂不提供"}' }, canRetry: false },
]

test.for(testedPages)('%s', async ([path, sample]) => {
  for (const { name, fault, canRetry } of failures) {
    app.server.injectFault('*', fault)
    await open(path, sample)
    if (requestCount) await expect.poll(() => top(phone).innerText(), { message: name }).toMatch(/\S/)
    const text = await top(phone).innerText()
    // Not earlier: on a busy machine the page sends its requests late.
    app.server.injectFault('*', undefined)
    expect(text, name).not.toMatch(/undefined|null|NaN|Invalid|\[object/)
    if (!canRetry) expect(text, name).not.toContain(retryButton)
    else if (text.includes(retryButton)) {
      await top(phone).getByText(retryButton).filter({ visible: true }).first().click()
      await settled()
      await expect.poll(() => top(phone).getByText(retryButton).filter({ visible: true }).count()).toBe(0)
    }
    await leave()
  }
  expect(errors.filter((error) => !error.startsWith('Failed to load resource'))).toEqual([])
})
