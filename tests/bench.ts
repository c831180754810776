// Measures how long the client takes on a slow phone, and on a slow connection. Both are simulated in Chromium, the
// phone by slowing the processor down to a quarter. Prints a line for each result; `npm run bench` builds the client
// first.
import { rm } from 'node:fs/promises'
import { join } from 'node:path'
import { fileURLToPath } from 'node:url'
import type { Browser, CDPSession, Page } from 'playwright-core'
import { listen } from '../server/listen'
import { readSettings } from '../server/settings'
import { startApp } from './app'
import { animatedPhone, buildFixtures, openBrowser, serveFixtures } from './browser'
import { fill, top, waitForIdle } from './user'

const root = fileURLToPath(new URL('..', import.meta.url))
const rounds = 5

const median = (numbers: number[]) => numbers.toSorted((a, b) => a - b)[Math.floor(numbers.length / 2)]!
const print = (label: string, result: string) => console.log(`${label.padEnd(44)}${result.padStart(10)}`)
const printTime = (label: string, times: number[]) => print(label, `${Math.round(median(times))} ms`)

async function newPhone(browser: Browser): Promise<{ page: Page; devtools: CDPSession }> {
  // With animations: the user waits for them too.
  const context = await browser.newContext(animatedPhone)
  // `tsx` wraps functions in a helper of its own, which functions that run in the page need there.
  await context.addInitScript('globalThis.__name = (named) => named')
  const page = await context.newPage()
  return { page, devtools: await context.newCDPSession(page) }
}

async function slowPhone(browser: Browser): Promise<Page> {
  const { page, devtools } = await newPhone(browser)
  await devtools.send('Emulation.setCPUThrottlingRate', { rate: 4 })
  return page
}

/** The time until a new user sees the sign-in page, and the size of the code that is loaded before. */
async function coldStart(browser: Browser): Promise<void> {
  const client = await listen({ static: join(root, 'dist') })
  const times: number[] = []
  let bytes = 0
  for (let round = 0; round < rounds; round++) {
    const page = await slowPhone(browser)
    // The page counts as painted one frame after its button is in the document.
    await page.addInitScript(() => {
      const check = () => {
        if (!document.body?.textContent?.includes('登录')) requestAnimationFrame(check)
        else requestAnimationFrame(() => setTimeout(() => performance.mark('painted')))
      }
      requestAnimationFrame(check)
    })
    await page.goto(client.address)
    await page.waitForFunction(() => performance.getEntriesByName('painted').length)
    const result = await page.evaluate(() => {
      const painted = performance.getEntriesByName('painted')[0]!.startTime
      const loaded = performance.getEntriesByType('resource') as PerformanceResourceTiming[]
      const before = loaded.filter(({ name, startTime }) => /\.(js|css)$/.test(name) && startTime < painted)
      return { painted, bytes: before.reduce((sum, { transferSize }) => sum + transferSize, 0) }
    })
    times.push(result.painted)
    bytes = result.bytes
    await page.context().close()
  }
  printTime('cold start to the painted sign-in page', times)
  print('script and style before it, compressed', `${Math.round(bytes / 1000)} kB`)
  await client.close()
}

/**
 * The time from a tap until a page with many rows is rendered, the time to go back, and the memory that remains in use.
 */
async function longLists(browser: Browser): Promise<void> {
  const folder = await buildFixtures()
  const fixtures = await serveFixtures(folder)

  const page = await slowPhone(browser)
  await page.goto(fixtures.address)
  await page.waitForFunction(() => window.phones['login-mv'])
  await page.evaluate(() => window.phones['login-mv']!.navigator.push({ address: 'components/main/main-mv' }))
  await page.waitForFunction(() => window.phones['main-mv'])

  const open = (rows: number) =>
    page.evaluate(async (count) => {
      const start = performance.now()
      window.phones['main-mv']!.navigator.push({ address: `rows?count=${count}` })
      while (!document.querySelector('[data-page=rows]')?.textContent?.includes('T1')) await frame()
      await frame()
      return performance.now() - start

      function frame() {
        return new Promise((resolve) => requestAnimationFrame(() => setTimeout(resolve)))
      }
    }, rows)
  const back = () =>
    page.evaluate(async () => {
      const start = performance.now()
      dispatchEvent(new KeyboardEvent('keydown', { key: 'Escape' }))
      while (document.querySelector('[data-page=rows]')) {
        await new Promise((resolve) => requestAnimationFrame(resolve))
      }
      return performance.now() - start
    })
  const settled = () => page.waitForTimeout(400)
  const memory = async () => {
    const devtools = await page.context().newCDPSession(page)
    await devtools.send('HeapProfiler.collectGarbage')
    const { usedSize } = await devtools.send('Runtime.getHeapUsage')
    return usedSize / 1e6
  }

  await open(50)
  await settled()
  await back()
  await settled()
  const before = await memory()
  const backs: number[] = []
  for (const rows of [50, 1000]) {
    const opens: number[] = []
    for (let round = 0; round < rounds * 2; round++) {
      opens.push(await open(rows))
      await settled()
      backs.push(await back())
      await settled()
    }
    printTime(`opening a page with ${rows} rows`, opens)
  }
  printTime('going back, with its animation', backs)
  print('memory after twenty openings', `${(await memory()).toFixed(1)} MB`)
  print('memory before them', `${before.toFixed(1)} MB`)

  await fixtures.close()
  await rm(folder, { recursive: true })
}

/**
 * The time from the start to the workbench, from the start to a form that is opened by its address, and from a tap on
 * the management page until the opened page shows its content.
 */
async function signedIn(): Promise<void> {
  const app = await startApp()
  const page = await app.phone({ user: '1001', page: 'components/main/main-mv' })
  const devtools = await page.context().newCDPSession(page)
  await devtools.send('Emulation.setCPUThrottlingRate', { rate: 4 })
  const workbench: number[] = []
  const form: number[] = []
  // `sign` is a text that only this page shows.
  const opened = [
    { name: '消费记录', sign: '复制', times: [] as number[] },
    { name: '报销申请', sign: '请添加消费记录', times: [] as number[] },
  ]
  for (let round = 0; round < rounds; round++) {
    await page.goto(`${app.server.address}/?page=components/expense/normal`)
    await page.getByText('请添加消费记录').waitFor()
    form.push(await page.evaluate(() => performance.now()))
    await page.goto(app.server.address)
    await page.getByText('机 票').waitFor()
    workbench.push(await page.evaluate(() => performance.now()))
    await page.getByText('管 理').click()
    await waitForIdle(page)
    for (const { name, sign, times } of opened) {
      const entry = top(page).getByText(name, { exact: true }).first()
      const time = await entry.evaluate(async (tile, text) => {
        const start = performance.now()
        tile.dispatchEvent(new MouseEvent('click', { bubbles: true }))
        for (;;) {
          await new Promise((resolve) => requestAnimationFrame(() => setTimeout(resolve)))
          const visible = document.querySelector('.sheet:not([inert])')
          if (visible?.textContent?.includes(text)) return performance.now() - start
        }
      }, sign)
      times.push(time)
      await waitForIdle(page)
      await page.keyboard.press('Escape')
      await waitForIdle(page)
    }
  }
  printTime('start to the workbench, signed in', workbench)
  printTime('start to a form, by its address', form)
  for (const { name, times } of opened) printTime(`opening ${name}`, times)
  await app.close()
}

/** The first visit on a slow connection, by a user who types and taps without any delay. */
async function slowConnection(browser: Browser): Promise<void> {
  const speed = 1.6e6 / 8
  const signIn: number[] = []
  const taps = [
    { name: '登录', sign: '机 票', label: 'from 登录 to the workbench', times: [] as number[] },
    { name: '管 理', sign: '出差申请', label: '', times: [] as number[] },
    {
      name: '出差申请',
      sign: '请添加出差行程',
      label: 'opening 出差申请 right after that',
      times: [] as number[],
    },
  ]
  const loadTimes: number[] = []
  const requests: number[] = []
  for (let round = 0; round < rounds; round++) {
    const client = await listen({ static: join(root, 'dist') })
    const { page, devtools } = await newPhone(browser)
    await devtools.send('Network.enable')
    await devtools.send('Network.emulateNetworkConditions', {
      offline: false,
      latency: 150,
      downloadThroughput: speed,
      uploadThroughput: speed,
    })
    let latest = 0
    let count = 0
    page.on('requestfinished', (request) => {
      const { pathname } = new URL(request.url())
      if (!/\.(js|css)$/.test(pathname)) return
      latest = Date.now()
      count++
    })
    const start = Date.now()
    await page.goto(client.address, { waitUntil: 'commit' })
    signIn.push(await timeUntil(page, '登录'))
    await fill(page, '请输入您的手机号', '13800001001')
    await fill(page, '请输入密码', readSettings().password)
    for (const { name, sign, times } of taps) times.push(await timeUntil(page, sign, name))
    while (Date.now() - latest < 2000) await page.waitForTimeout(100)
    loadTimes.push(latest - start)
    requests.push(count)
    await page.context().close()
    await client.close()
  }
  console.log('On a connection of 1.6 Mbit/s and 150 ms:')
  printTime('first visit to the sign-in page', signIn)
  for (const { label, times } of taps) if (label) printTime(label, times)
  printTime('all code is loaded', loadTimes)
  print('requests for code', String(median(requests)))
}

/**
 * Returns the time until the top page shows the text `sign`: from the start of the client, or from a tap on the element
 * with the text `tapped`, which this function performs.
 */
const timeUntil = (page: Page, sign: string, tapped = '') =>
  page.evaluate(
    async ([sign, tapped]) => {
      const topPage = () => document.querySelector('.sheet:not([inert])')
      const frame = () => new Promise((resolve) => requestAnimationFrame(() => setTimeout(resolve)))
      // A page takes no taps while it opens.
      if (tapped) while (document.querySelector('.sheet.enter, .busy')) await frame()
      const all = tapped ? Array.from(topPage()!.querySelectorAll('*')) : []
      const tile = all.findLast((element) => element.textContent?.trim() === tapped)
      const start = tile ? performance.now() : 0
      tile?.dispatchEvent(new MouseEvent('click', { bubbles: true }))
      const isShown = () => topPage()?.textContent?.includes(sign!)
      while (!isShown()) await frame()
      return performance.now() - start
    },
    [sign, tapped],
  )

const browser = await openBrowser()
await coldStart(browser)
await slowConnection(browser)
await longLists(browser)
await browser.close()
await signedIn()
