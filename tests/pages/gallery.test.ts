// The gallery shows every widget with its samples.
import { afterAll, beforeAll, expect, test } from 'vitest'
import { accessibilityProblems } from '../accessibility'
import { startApp, type App } from '../app'
import { pageErrors } from '../browser'

let app: App
beforeAll(async () => {
  app = await startApp()
})
afterAll(() => app?.close())

test.for(['android', 'iOS'] as const)('every widget of the gallery is drawn on %s', async (platform) => {
  // Some widgets are drawn for a signed-in user only.
  const page = await app.phone({ user: '1001', platform })
  const faults = pageErrors(page)
  await page.goto(`${app.server.address}/?page=components/gallery`)
  const samples = page.locator('[data-widget]')
  // It grows for a while.
  let seen = 0
  const isWhole = async () => seen === (seen = await samples.count()) && seen > 150
  await expect.poll(isWhole, { interval: 300 }).toBe(true)
  const blank = () =>
    samples.evaluateAll((all) =>
      all
        .filter((sample) => !sample.querySelector('.stage > *')?.clientHeight)
        .map((sample) => sample.dataset.widget),
    )
  await expect.poll(blank).toEqual([])
  expect(await accessibilityProblems(page.locator('main'))).toEqual([])
  expect(faults).toEqual([])
  await page.close()
})

test('without a session the gallery asks the server for nothing, and stays', async () => {
  const page = await app.phone()
  const asked: string[] = []
  page.on('request', (request) => request.method() === 'POST' && asked.push(request.url()))
  await page.goto(`${app.server.address}/?page=components/gallery`)
  await page.locator('[data-family]:last-of-type').waitFor()
  await page.waitForLoadState('networkidle')
  expect(asked).toEqual([])
  await page.close()
})
