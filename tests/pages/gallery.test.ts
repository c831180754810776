// The gallery, which shows samples of most widgets.
import { expect, test } from 'vitest'
import { accessibilityProblems } from '../accessibility'
import { pageErrors } from '../browser'
import { unreadableNumbers } from '../larger-texts'
import { useApp } from '../use-app'

const app = useApp()

test.for(['android', 'iOS'] as const)('every widget of the gallery is rendered on %s', async (platform) => {
  // Some widgets are rendered only for a signed-in user.
  const page = await app.phone({ user: '1001', platform })
  const errors = pageErrors(page)
  await page.goto(`${app.server.address}/?page=components/gallery`)
  const samples = page.locator('[data-widget]')
  // Some samples appear only after the session token has been read.
  let count = 0
  const isComplete = async () => count === (count = await samples.count()) && count > 150
  await expect.poll(isComplete, { interval: 300 }).toBe(true)
  const blank = () =>
    samples.evaluateAll((all) =>
      all
        .filter((sample) => !sample.querySelector('.stage > *')?.clientHeight)
        .map((sample) => sample.dataset.widget),
    )
  await expect.poll(blank).toEqual([])
  expect(await accessibilityProblems(page.locator('main'))).toEqual([])
  expect(errors).toEqual([])
  expect(await unreadableNumbers(page)).toEqual([])
  await page.close()
})

test('without a session the gallery sends no requests, and stays open', async () => {
  const page = await app.phone()
  const requests: string[] = []
  page.on('request', (request) => request.method() === 'POST' && requests.push(request.url()))
  await page.goto(`${app.server.address}/?page=components/gallery`)
  await page.locator('[data-family]').last().waitFor()
  await page.waitForLoadState('networkidle')
  expect(requests).toEqual([])
  await page.close()
})
