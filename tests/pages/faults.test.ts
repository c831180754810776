// Every page stands when its server fails: it frees the phone, tells what couldn't be had, brings it at a tap, and lets
// its user go back.
import { existsSync } from 'node:fs'
import type { Page } from 'playwright-core'
import { afterAll, beforeAll, beforeEach, expect, test } from 'vitest'
import { pages } from '../../src/components/pages'
import type { SamplePage } from '../../src/phone'
import { startApp, type App } from '../app'
import { pageErrors } from '../browser'
import { back, busy, press, top, waitForIdle } from '../user'

/** The first page of the phone is never left. */
const home = 'components/main/main-mv'
const beneath = 'components/main/unopen'
const built = Object.entries<SamplePage>(pages).filter(
  ([path]) => existsSync(`src/${path}.vue`) && ![home, beneath].includes(path),
)

let app: App
let phone: Page
let faults: string[]
const waiting = new Set<unknown>()
let asked = 0

beforeAll(async () => {
  app = await startApp()
  phone = await app.phone({ user: '1001', page: beneath })
  // The panel beside the phone opens one page after the other.
  await phone.setViewportSize({ width: 1000, height: 876 })
  faults = pageErrors(phone)
  phone.on('request', (request) => {
    if (request.method() !== 'POST') return
    waiting.add(request)
    asked++
  })
  phone.on('requestfinished', (request) => waiting.delete(request))
  phone.on('requestfailed', (request) => waiting.delete(request))
})
afterAll(() => app?.close())

const stack = () => phone.locator('.sheet').count()
beforeEach(async () => {
  const isAlone = (await stack()) === 1 && (await top(phone).locator(`> [data-page="${beneath}"]`).count())
  if (!isAlone) await phone.reload()
  faults.length = asked = 0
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
  await expect.poll(() => waiting.size).toBe(0)
  await waitForIdle(phone)
}

const wayBack = { message: 'the way back' }
async function leave() {
  await back(phone)
  // A form may ask whether it is to be saved.
  const questions = () => phone.locator('.box').count()
  await expect.poll(async () => (await stack()) === 1 || (await questions()) > 0, wayBack).toBe(true)
  if (await questions()) await press(phone, '取消')
  await expect.poll(stack, wayBack).toBe(1)
}

const again = '点击重试'
/** Only what nobody knows is worth asking for again. */
const failures = [
  { what: 'out of reach', how: { status: 502 }, mayHelp: true },
  { what: 'busy', how: busy, mayHelp: true },
  { what: 'without data', how: { body: '{"retCode":"200"}' }, mayHelp: false },
  { what: 'refused', how: { body: '{"retCode":"400","retMsg":"暂不提供"}' }, mayHelp: false },
]

test.for(built)('%s', async ([path, sample]) => {
  for (const { what, how, mayHelp } of failures) {
    app.server.behave('*', how)
    await open(path, sample)
    app.server.behave('*', undefined)
    if (asked) await expect.poll(() => top(phone).innerText(), { message: what }).toMatch(/\S/)
    const text = await top(phone).innerText()
    expect(text, what).not.toMatch(/undefined|null|NaN|Invalid|\[object/)
    if (!mayHelp) expect(text, what).not.toContain(again)
    else if (text.includes(again)) {
      await top(phone).getByText(again).filter({ visible: true }).first().click()
      await settled()
      await expect.poll(() => top(phone).getByText(again).filter({ visible: true }).count()).toBe(0)
    }
    await leave()
  }
  expect(faults.filter((fault) => !fault.startsWith('Failed to load resource'))).toEqual([])
})
