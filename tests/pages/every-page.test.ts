// Opens every page by its address, with the sample data from the table of pages. Each page must render without errors,
// and users of screen readers must be able to use it.
import { readdirSync } from 'node:fs'
import type { Page, Request } from 'playwright-core'
import { beforeAll, expect, test } from 'vitest'
import { pages } from '../../src/components/pages'
import { accessibilityProblems } from '../accessibility'
import { pageErrors } from '../browser'
import { unreadableNumbers } from '../larger-texts'
import { useApp } from '../use-app'

const amounts = /^(?!roomTotalAmount|taxRate).*(price|amount|money|fee|tax|total|balance|quota|rate|cost)$/i
const counts = /(days|rooms|time)$/i

/**
 * Changes a value as some companies' servers would: amounts have fractions of a cent, and times have another format.
 */
const inOddFormat = (name: string, value: unknown) =>
  typeof value === 'number' && value && amounts.test(name)
    ? value - 0.000001
    : typeof value === 'string'
      ? value.replace(/^(\d{4}-\d\d-\d\d) (\d\d:\d\d)(:\d\d)?$/, '$1T$2:00')
      : value
/** Leaves out amounts, counts and flight numbers, as other servers may. */
const withoutNumbers = (name: string, value: unknown) =>
  (typeof value === 'number' && (amounts.test(name) || counts.test(name))) || name === 'flightNo'
    ? undefined
    : value

let convertValue = inOddFormat
const app = useApp({
  convertResponse: (response) => JSON.parse(JSON.stringify(response, convertValue)) as unknown,
})
let phone: Page
let errors: string[]
const pendingRequests = new Set<Request>()
beforeAll(async () => {
  phone = await app.phone({ user: '1001', page: 'components/main/main-mv' })
  errors = pageErrors(phone)
  phone.on('request', (request) => request.method() === 'POST' && pendingRequests.add(request))
  phone.on('requestfinished', (request) => pendingRequests.delete(request))
  phone.on('requestfailed', (request) => pendingRequests.delete(request))
})

test('every page is in the table of pages', () => {
  const files = readdirSync(new URL('../../src/components', import.meta.url), { recursive: true })
  const paths = files.map((file) => `components/${String(file)}`).filter((file) => file.endsWith('.vue'))
  const unknown = paths.map((file) => file.slice(0, -'.vue'.length)).filter((path) => !(path in pages))
  expect(unknown).toEqual(['components/gallery'])
})

/** Opens a page, checks it, and returns its visible text. */
async function open(path: string): Promise<string> {
  const { query, storage } = pages[path]!
  errors.length = 0
  await phone.evaluate((records) => {
    for (const [key, value] of Object.entries(records)) {
      localStorage[`page.${key}`] = typeof value === 'string' ? value : JSON.stringify(value)
    }
  }, storage ?? {})
  await phone.goto(`${app.server.address}/?page=${path}${query ? `?${query}` : ''}`)
  const page = phone.locator(`.sheet > [data-page="${path}"]`)
  await page.locator(':scope > *').first().waitFor({ state: 'attached' })
  await phone.locator('.busy').waitFor({ state: 'detached' })
  await expect.poll(() => pendingRequests.size).toBe(0)
  const text = await page.innerText()
  expect(text).not.toMatch(/页面不存在|undefined|null|NaN|\.\d{3}|\dT\d/)
  expect(await phone.locator('main').count()).toBe(1)
  expect(await accessibilityProblems(page)).toEqual([])
  expect(await page.locator('[role=tab]:not([role=tablist] *)').allInnerTexts()).toEqual([])
  expect(await page.locator(':is(input, textarea):not([autocorrect=off])').count()).toBe(0)
  expect(errors).toEqual([])
  expect(await unreadableNumbers(phone)).toEqual([])
  return text
}
test.for(Object.keys(pages))('%s', async (path) => void (await open(path)))

test.for([
  'components/approval/approval-main',
  'components/expense/expense-detail',
  'components/hotel/order-approval',
  'components/hotel/order-detail',
  'components/insurance/ins-detail',
  'components/main/manager',
  'components/meal/order-detail',
  'components/order/fly-change-detail',
  'components/order/fly-result',
  'components/order/order-detail',
  'components/personal/order/hotel-order',
  'components/personal/order/insurance-order',
  'components/personal/order/meal-order',
  'components/personal/quota-approval',
  'components/personal/travel-standard',
])('%s leaves out missing amounts, counts and flight numbers, with their units', async (path) => {
  convertValue = withoutNumbers
  expect(await open(path)).not.toMatch(/￥(\s|$)|共[晚天]/)
})

test('an unknown address shows a message, and its button leads home', async () => {
  await phone.goto(`${app.server.address}/?page=components/nowhere`)
  await phone.getByText('页面不存在').waitFor()
  await phone.getByText('返回').click()
  await phone.locator('[data-page="components/main/main-mv"]').waitFor()
})

test('browsers don’t translate the page, because translated amounts are no longer updated', async () => {
  const page = phone.locator('html[translate=no]:has(meta[name=google][content=notranslate])')
  expect(await page.count()).toBe(1)
})

// The same style keeps browsers from reloading the client when the user pulls a page down.
test('scrolling the client never scrolls a web page around it', async () => {
  const src = '/?page=components/personal/travel-standard'
  const portal = `<body style="height: 3000px"><iframe src="${src}" width="375" height="600"></iframe>`
  await phone.route('**/portal', (route) => route.fulfill({ contentType: 'text/html', body: portal }))
  await phone.goto(`${app.server.address}/portal`)
  await phone.frameLocator('iframe').locator('h1').hover()
  await phone.mouse.wheel(0, 300)
  await phone.waitForTimeout(300)
  expect(await phone.evaluate(() => scrollY)).toBe(0)
})

test('browsers that darken web pages leave the client light', async () => {
  await phone.emulateMedia({ colorScheme: 'dark' })
  await open('components/personal/travel-standard')
  const light = await phone.screenshot()
  const devtools = await phone.context().newCDPSession(phone)
  await devtools.send('Emulation.setAutoDarkModeOverride', { enabled: true })
  expect(light.equals(await phone.screenshot())).toBe(true)
})
