// Filter sheets, calendars, uploads and the busy state, as a user handles them.
import type { Browser } from 'playwright-core'
import { afterAll, beforeAll, expect, inject, test } from 'vitest'
import { openBrowser, phoneSize, serveFixtures } from '../browser'
import { selectedNames } from '../user'
import { openWidgetPage } from './widget-page'

let browser: Browser
let fixtures: Awaited<ReturnType<typeof serveFixtures>>
beforeAll(async () => {
  ;[browser, fixtures] = await Promise.all([openBrowser(), serveFixtures(inject('fixtures'))])
})
afterAll(() => Promise.all([browser?.close(), fixtures?.close()]))

test('the flight filter reports its choice only after 确认, keeps it, and reports that it was cleared', async () => {
  const { page, mount, send, tap, takeEvents } = await openWidgetPage(browser, fixtures)
  const filter = async () => {
    await tap('确认')
    const [report = ''] = await takeEvents()
    return JSON.parse(report.replace('onfilter ', ''))
  }
  const open = () => send('changeState', { show: true })
  const flights = ['XA', 'XB'].map((code) => ({ code, name: code }))
  await mount('multi-list-select', { flights })

  await open()
  for (const text of ['18:00 - 24:00', '06:00 - 12:00', '仅看直飞', '航空公司', 'XB', '舱位', '商务舱'])
    await tap(text)
  // Back closes the sheet, not the page, and reports nothing.
  await page.keyboard.press('Escape')
  await expect.poll(() => page.getByRole('dialog').count()).toBe(0)
  expect(await takeEvents()).toEqual([])

  await open()
  expect(await filter()).toMatchObject({
    filter: {
      hours: [2, 4],
      flights: ['XB'],
      port: { code: '' },
      seat: { code: '2' },
      notStopFlag: true,
      codeShare: false,
    },
    clear: false,
    selected: true,
  })

  // Flights that are loaded later add their airlines, and remove no choice.
  await mount('multi-list-select', { flights: [...flights, { code: 'XC', name: 'XC' }] })
  await open()
  await tap('清空')
  await tap('航空公司')
  await tap('XC')
  expect(await filter()).toMatchObject({
    filter: { hours: [], flights: ['XC'], seat: { code: '' }, notStopFlag: false },
    clear: true,
    selected: true,
  })
  await open()
  await tap('XC')
  expect(await filter()).toMatchObject({ filter: { flights: [] }, clear: false, selected: false })
  await page.close()
})

test('stars and prices: a wrong price keeps the sheet open, and one price is enough for a range', async () => {
  const { page, mount, send, tap, takeEvents } = await openWidgetPage(browser, fixtures)
  await mount('star-select')
  const [low, high] = [page.getByPlaceholder('最低价格'), page.getByPlaceholder('最高价格')]
  const confirm = async (from: string, to: string, starrate = '3,5') => {
    await send('changeState', { show: true, starrate })
    await low.fill(from)
    await high.fill(to)
    await tap('确认')
    const [report] = await takeEvents()
    if (report) return JSON.parse(report.replace('onstarfilter ', ''))
    const toasts = await page.locator('.toasts').innerText()
    return toasts.trim().split('\n').at(-1)
  }
  const stars = { filter: '3,5,', label: '三星,五星,' }
  expect(await confirm('05', '')).toBe('请输入正确的最低价格')
  expect(await confirm('', '0')).toBe('请输入正确的最高价格')
  expect(await confirm('', '100000000')).toBe('最高价格不能高于99999999')
  expect(await confirm('600', '500')).toBe('最高价格不能低于最低价格')
  expect(await confirm('0', '')).toEqual({ ...stars, low: '0', high: 99999999, ol: '0', oh: '' })
  expect(await confirm('', '500')).toEqual({ ...stars, low: '0', high: 500, ol: '', oh: '500' })
  expect(await confirm('', '')).toEqual({ ...stars, low: '', high: '', ol: '', oh: '' })
  expect(await confirm('', '', '4'), 'the page has changed the stars').toMatchObject({ filter: '4,' })
  await page.close()
})

test('a pending submission keeps the page blocked, although other data has been loaded meanwhile', async () => {
  const page = await browser.newPage(phoneSize)
  await page.goto(`${fixtures.address}?page=composables`)
  await page.waitForFunction('window.composables')
  await page.evaluate(`
    window.end = {}
    for (const kind of ['sending', 'loading']) void composables[kind](new Promise((done) => (end[kind] = done)), kind)`)
  const busy = page.locator('.busy')
  expect(await busy.innerText()).toBe('sending')
  await page.evaluate('end.loading()')
  await page.keyboard.press('Escape')
  expect(await busy.innerText()).toBe('sending')
  await page.evaluate('end.sending()')
  await busy.waitFor({ state: 'detached' })
  await page.close()
})

test.for(['android', 'iOS'])('calendars and pictures on %s', async (platform) => {
  const page = await browser.newPage(phoneSize)
  await page.addInitScript((chosen) => {
    localStorage.setItem('phone.simulated', JSON.stringify({ platform: chosen }))
  }, platform)
  await page.clock.setFixedTime('2027-03-15T10:00:00+08:00')
  await page.goto(`${fixtures.address}?page=composables`)
  await page.waitForFunction('window.composables')
  const day = (text: string) => page.locator('.van-calendar__day', { hasText: text }).first().click()

  const calendar = page.locator('.van-calendar')
  const flight = page.evaluate(`composables.pickDay('2027-03-16')`)
  await page.locator('.van-calendar__selected-day', { hasText: '16' }).waitFor()
  expect(await page.locator('.van-calendar__month').count(), 'flights can be booked for a month').toBe(2)
  await day('14')
  await day('20')
  expect(await flight).toBe('2027-03-20')
  await calendar.waitFor({ state: 'detached' })

  const stay = page.evaluate(`composables.pickStay({ start: '2027-03-15', end: '2027-03-17' }, 30)`)
  await expect
    .poll(selectedNames(page))
    .toEqual(['3月15日星期一，今天，入住', '3月16日星期二', '3月17日星期三，离店'])
  await day('18')
  await day('21')
  expect(await stay).toEqual({ start: '2027-03-18', end: '2027-03-21' })
  await calendar.waitFor({ state: 'detached' })
  const cancelled = page.evaluate(`composables.pickStay({ start: '2027-03-15', end: '2027-03-16' })`)
  await calendar.waitFor()
  await page.keyboard.press('Escape')
  expect(await cancelled).toBeUndefined()

  const files = [1, 2].map((key) => ({ fileKey: `k${key}`, reimNo: '0' }))
  await page.route('**/upload', (route) => route.fulfill({ json: { retCode: '200', data: files } }))
  await page.route('**/reimfile/add', (route) =>
    route.fulfill({ json: { retCode: '200', data: ['f1', 'f2'] } }),
  )
  const chooser = page.waitForEvent('filechooser')
  const uploaded = page.evaluate<{ fileId: string; resourcePath: string }[]>('composables.upload(3)')
  await (await chooser).setFiles({ name: 'a.png', mimeType: 'image/png', buffer: Buffer.from('a') })
  expect((await uploaded).map(({ fileId, resourcePath }) => [fileId, resourcePath.split('=')[1]])).toEqual([
    ['f1', 'k1'],
    ['f2', 'k2'],
  ])
  await page.close()
})
