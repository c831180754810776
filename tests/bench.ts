// What the client costs on a slow phone: Chromium at phone size with the processor slowed four times. And what it
// costs on a phone's line, with the processor as it is.
// Prints a line for each cost; `npm run bench` builds the client first.
import { rm } from 'node:fs/promises'
import { join } from 'node:path'
import { fileURLToPath } from 'node:url'
import type { Browser, CDPSession, Page } from 'playwright-core'
import { listen } from '../server/listen'
import { readSettings } from '../server/settings'
import { startApp } from './app'
import { buildTrial, openBrowser, phoneSize, serveTrial } from './browser'
import { fill, top, waitForIdle } from './user'

const root = fileURLToPath(new URL('..', import.meta.url))
const rounds = 5

const median = (numbers: number[]) => numbers.toSorted((a, b) => a - b)[Math.floor(numbers.length / 2)]!
const print = (what: string, cost: string) => console.log(`${what.padEnd(44)}${cost.padStart(10)}`)
const printTime = (what: string, times: number[]) => print(what, `${Math.round(median(times))} ms`)

async function newPhone(browser: Browser): Promise<{ page: Page; devtools: CDPSession }> {
  // Movements are part of what the user waits for.
  const context = await browser.newContext({ ...phoneSize, reducedMotion: 'no-preference' })
  // The loader of this script marks functions with a helper that a page doesn't have.
  await context.addInitScript('globalThis.__name = (given) => given')
  const page = await context.newPage()
  return { page, devtools: await context.newCDPSession(page) }
}

async function slowPhone(browser: Browser): Promise<Page> {
  const { page, devtools } = await newPhone(browser)
  await devtools.send('Emulation.setCPUThrottlingRate', { rate: 4 })
  return page
}

async function coldStart(browser: Browser): Promise<void> {
  const client = await listen({ static: join(root, 'dist') })
  const times: number[] = []
  let bytes = 0
  for (let round = 0; round < rounds; round++) {
    const page = await slowPhone(browser)
    // The page is there when its button has been drawn, which is the frame after it was laid out.
    await page.addInitScript(() => {
      const look = () => {
        if (!document.body?.textContent?.includes('登录')) requestAnimationFrame(look)
        else requestAnimationFrame(() => setTimeout(() => performance.mark('painted')))
      }
      requestAnimationFrame(look)
    })
    await page.goto(client.address)
    await page.waitForFunction(() => performance.getEntriesByName('painted').length)
    const cost = await page.evaluate(() => {
      const painted = performance.getEntriesByName('painted')[0]!.startTime
      const loaded = performance.getEntriesByType('resource') as PerformanceResourceTiming[]
      const before = loaded.filter(({ name, startTime }) => /\.(js|css)$/.test(name) && startTime < painted)
      return { painted, bytes: before.reduce((sum, { transferSize }) => sum + transferSize, 0) }
    })
    times.push(cost.painted)
    bytes = cost.bytes
    await page.context().close()
  }
  printTime('cold start to the painted sign-in page', times)
  print('script and style before it, compressed', `${Math.round(bytes / 1000)} kB`)
  await client.close()
}

/** The time from a tap to the frame in which the page asked for is drawn, with the rows that are in sight. */
async function pages(browser: Browser): Promise<void> {
  const folder = await buildTrial()
  const trial = await serveTrial(folder)

  const page = await slowPhone(browser)
  await page.goto(trial.address)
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
  printTime('going back, with its movement', backs)
  print('memory after twenty openings', `${(await memory()).toFixed(1)} MB`)
  print('memory before them', `${before.toFixed(1)} MB`)

  await trial.close()
  await rm(folder, { recursive: true })
}

/** The time from a tap on the management page to the frame in which the page shows what it was opened for. */
async function ways(): Promise<void> {
  const app = await startApp()
  const page = await app.phone({ user: '1001', page: 'components/main/main-mv' })
  const devtools = await page.context().newCDPSession(page)
  await devtools.send('Emulation.setCPUThrottlingRate', { rate: 4 })
  const workbench: number[] = []
  // Each page with a text that only it shows.
  const opened = [
    { name: '消费记录', sign: '复制', times: [] as number[] },
    { name: '报销申请', sign: '请添加消费记录', times: [] as number[] },
  ]
  for (let round = 0; round < rounds; round++) {
    await page.reload()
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
          const seen = document.querySelector('.sheet:not([inert])')
          if (seen?.textContent?.includes(text)) return performance.now() - start
        }
      }, sign)
      times.push(time)
      await waitForIdle(page)
      await page.keyboard.press('Escape')
      await waitForIdle(page)
    }
  }
  printTime('start to the workbench, signed in', workbench)
  for (const { name, times } of opened) printTime(`opening ${name}`, times)
  await app.close()
}

/** The first visit over a phone's line, by a user who types as fast as a machine and taps at once. */
async function line(browser: Browser): Promise<void> {
  const speed = 1.6e6 / 8
  const signIn: number[] = []
  const taps = [
    { name: '登录', sign: '机 票', what: 'from 登录 to the workbench', times: [] as number[] },
    { name: '管 理', sign: '出差申请', what: '', times: [] as number[] },
    {
      name: '出差申请',
      sign: '请添加出差行程',
      what: 'opening 出差申请 right after that',
      times: [] as number[],
    },
  ]
  const arrival: number[] = []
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
    signIn.push(await shown(page, '登录'))
    await fill(page, '请输入您的手机号', '13800001001')
    await fill(page, '请输入密码', readSettings().password)
    for (const { name, sign, times } of taps) times.push(await shown(page, sign, name))
    while (Date.now() - latest < 2000) await page.waitForTimeout(100)
    arrival.push(latest - start)
    requests.push(count)
    await page.context().close()
    await client.close()
  }
  console.log('On a line of 1.6 Mbit/s and 150 ms:')
  printTime('first visit to the sign-in page', signIn)
  for (const { what, times } of taps) if (what) printTime(what, times)
  printTime('all code has arrived', arrival)
  print('requests for code', String(median(requests)))
}

/** The time from the start of the page, or from a tap, to the frame in which the page on top shows a text. */
const shown = (page: Page, sign: string, tapped = '') =>
  page.evaluate(
    async ([sign, tapped]) => {
      const onTop = () => document.querySelector('.sheet:not([inert])')
      const frame = () => new Promise((resolve) => requestAnimationFrame(() => setTimeout(resolve)))
      // A page that still moves in takes no taps.
      if (tapped) while (document.querySelector('.sheet.enter, .busy')) await frame()
      const all = tapped ? Array.from(onTop()!.querySelectorAll('*')) : []
      const tile = all.findLast((one) => one.textContent?.trim() === tapped)
      const start = tile ? performance.now() : 0
      tile?.dispatchEvent(new MouseEvent('click', { bubbles: true }))
      const isShown = () => onTop()?.textContent?.includes(sign!)
      while (!isShown()) await frame()
      return performance.now() - start
    },
    [sign, tapped],
  )

const browser = await openBrowser()
await coldStart(browser)
await line(browser)
await pages(browser)
await browser.close()
await ways()
