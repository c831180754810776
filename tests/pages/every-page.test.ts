// Every page opens by its address, with what the table of pages gives it to show, draws without a fault, and can be
// used by ear.
import { readdirSync } from 'node:fs'
import type { Page } from 'playwright-core'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { pages } from '../../src/components/pages'
import { startApp, type App } from '../app'
import { faultsOf } from '../browser'
import { unspoken } from '../spoken'

let app: App
let phone: Page
let faults: string[]
beforeAll(async () => {
  app = await startApp()
  phone = await app.phone({ user: '1001', page: 'components/main/main-mv' })
  faults = faultsOf(phone)
})
afterAll(() => app?.close())

test('every file of a page stands in the table of pages', () => {
  const files = readdirSync(new URL('../../src/components', import.meta.url), { recursive: true })
  const paths = files.map((file) => `components/${String(file)}`).filter((file) => file.endsWith('.vue'))
  const unknown = paths.map((file) => file.slice(0, -'.vue'.length)).filter((path) => !(path in pages))
  expect(unknown).toEqual(['components/gallery'])
})

test.for(Object.entries(pages))('%s', async ([path, { query, storage }]) => {
  faults.length = 0
  await phone.evaluate((records) => {
    for (const [key, value] of Object.entries(records)) {
      localStorage[`page.${key}`] = typeof value === 'string' ? value : JSON.stringify(value)
    }
  }, storage ?? {})
  await phone.goto(`${app.server.address}/?page=${path}${query ? `?${query}` : ''}`)
  const page = phone.locator(`.sheet > [data-page="${path}"]`)
  await page.locator(':scope > *').first().waitFor({ state: 'attached' })
  await phone.locator('.busy').waitFor({ state: 'detached' })
  expect(await page.innerText()).not.toContain('页面不存在')
  expect(await phone.locator('main').count()).toBe(1)
  expect(await unspoken(page)).toEqual([])
  expect(faults).toEqual([])
})

test('an address that leads nowhere says so, and leads home', async () => {
  await phone.goto(`${app.server.address}/?page=components/nowhere`)
  await phone.getByText('页面不存在').waitFor()
  await phone.getByText('返回').click()
  await phone.locator('[data-page="components/main/main-mv"]').waitFor()
})
