// Fields, taps, lists and slides under the user's hand.
import type { Browser, Page } from 'playwright-core'
import { afterAll, beforeAll, expect, inject, test } from 'vitest'
import { openBrowser, pageErrors, phoneSize, serveTrial } from '../browser'
import { point } from '../user'

let browser: Browser
let trial: Awaited<ReturnType<typeof serveTrial>>
beforeAll(async () => {
  ;[browser, trial] = await Promise.all([openBrowser(), serveTrial(inject('trial'))])
})
afterAll(() => Promise.all([browser?.close(), trial?.close()]))

interface Case {
  what: string
  page?: string
  act(page: Page): Promise<unknown>
  /** what the page was told, in this order */
  heard?: string[]
  /** the fields' texts at the end */
  shows?: Record<string, string>
}

const rest = (page: Page) => page.waitForTimeout(350)
const set = (page: Page, script: string) => page.evaluate(script)

async function drag(page: Page, from: [number, number], to: [number, number]): Promise<void> {
  await page.mouse.move(...from)
  await page.mouse.down()
  await page.mouse.move(...to, { steps: 8 })
  await page.mouse.up()
  await rest(page)
}

/** A finger that trembles, then moves evenly and leaves. */
async function swipe(
  page: Page,
  [fromX, fromY]: [number, number],
  [toX, toY]: [number, number],
): Promise<void> {
  const client = await page.context().newCDPSession(page)
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', x?: number, y?: number) =>
    client.send('Input.dispatchTouchEvent', { type, touchPoints: x === undefined ? [] : [{ x, y: y! }] })
  await touch('touchStart', fromX, fromY)
  // Safari tells of the trembling, Chromium keeps it to itself.
  await page.evaluate(
    ([x, y]) => {
      for (const aside of [0, 1]) {
        const movement = new Event('touchmove', { bubbles: true, cancelable: true })
        Object.assign(movement, { touches: [{ clientX: x + aside, clientY: y }] })
        document.elementFromPoint(x, y)!.dispatchEvent(movement)
      }
    },
    [fromX, fromY] as const,
  )
  for (let step = 1; step <= 8; step++) {
    await touch('touchMove', fromX + ((toX - fromX) * step) / 8, fromY + ((toY - fromY) * step) / 8)
    await page.waitForTimeout(16)
  }
  await touch('touchEnd')
  await rest(page)
}

const cases: Case[] = [
  {
    what: 'a finished text is told once, before the return key; leaving the field after the tap that caused it',
    async act(page) {
      await page.click('#free')
      await page.keyboard.type('ab')
      await page.keyboard.press('Enter')
      await page.keyboard.press('Enter')
      await page.click('#clear')
    },
    heard: ['focus', 'input a', 'input ab', 'change ab', 'return ab', 'return ab', 'clear', 'blur'],
    shows: { '#free': '' },
  },
  {
    what: 'leaving a field is told once, however long the tap that caused it takes',
    async act(page) {
      await page.click('#free')
      await set(
        page,
        `addEventListener('pointerup', () => phone.sim.raise('msg'), true)
         document.querySelector('#clear').addEventListener('click', () => {
           for (const start = performance.now(); performance.now() < start + 150; );
         })`,
      )
      await page.click('#clear')
    },
    heard: ['focus', 'clear', 'blur'],
  },
  {
    what: 'an emptied field tells its empty text; a text set by the page tells nothing',
    async act(page) {
      await set(page, `elements.free.value = 'x'`)
      await page.click('#free')
      await page.keyboard.press('Backspace')
      await page.keyboard.press('Tab')
    },
    heard: ['focus', 'input ', 'change ', 'blur'],
  },
  {
    what: 'what the page refuses is gone at once, and the caret stays where it was',
    async act(page) {
      await page.click('#amount')
      await page.keyboard.type('12.345')
      await page.keyboard.press('Home')
      await page.keyboard.press('ArrowRight')
      await page.keyboard.type('x9')
    },
    heard: ['1', '12', '12.', '12.3', '12.34', '12.345', '1x2.34', '192.34'].map((text) => `input ${text}`),
    shows: { '#amount': '192.34' },
  },
  {
    what: 'a text that is being composed is told when it is complete, and its return key is none',
    async act(page) {
      await page.click('#free')
      const client = await page.context().newCDPSession(page)
      await client.send('Input.imeSetComposition', { text: 'bei', selectionStart: 3, selectionEnd: 3 })
      await client.send('Input.imeSetComposition', { text: 'beijing', selectionStart: 7, selectionEnd: 7 })
      await client.send('Input.insertText', { text: '北京' })
      const enter = `new KeyboardEvent('keydown', { key: 'Enter', keyCode: 229 })`
      await set(page, `document.activeElement.dispatchEvent(${enter})`)
    },
    heard: ['focus', 'input 北京'],
    shows: { '#free': '北京' },
  },
  {
    what: 'a field follows its model, and the model follows the field once a text is composed',
    async act(page) {
      await set(page, `elements.model.value = '去'`)
      await page.click('#model')
      const client = await page.context().newCDPSession(page)
      await client.send('Input.imeSetComposition', { text: 'bei', selectionStart: 3, selectionEnd: 3 })
      expect(await page.evaluate('elements.model.value')).toBe('去')
      await client.send('Input.insertText', { text: '北京' })
      expect(await page.evaluate('elements.model.value')).toBe('去北京')
    },
    heard: ['input 去北京'],
    shows: { '#model': '去北京' },
  },
  {
    what: 'the tap that ends a text counts, once, although the page gets busy with that text',
    async act(page) {
      await page.click('#finder')
      await page.keyboard.type('a')
      await page.click('#go')
      await page.waitForSelector('.busy', { state: 'detached' })
      await page.tap('#finder')
      await page.keyboard.type('b')
      await page.tap('#go')
    },
    heard: ['find a', 'go', 'find ab', 'go'],
  },
  {
    what: 'a page that hears only of finished texts lets one type',
    async act(page) {
      await page.click('#search')
      await page.keyboard.type('上海')
      await page.keyboard.press('Enter')
      await page.waitForSelector('#searched:text-is("上海")')
      await set(page, `elements.searched.value = ''`)
    },
    shows: { '#search': '' },
  },
  {
    what: 'a field takes the focus when it is asked to, not before',
    async act(page) {
      expect(await page.evaluate(() => document.activeElement?.tagName)).toBe('MAIN')
      await set(page, 'elements.focused.value = true')
      await page.keyboard.type('a')
    },
    heard: ['focus', 'input a'],
  },
  {
    what: 'the innermost tap counts alone; a field in a row is no tap on the row unless it is only to be read',
    async act(page) {
      for (const place of ['#tapped', '#mute', '#switch', '#outer', '#readonly', '#inner']) {
        await page.click(place, place === '#outer' ? { position: { x: 20, y: 30 } } : {})
      }
    },
    heard: ['inner', 'switch true', 'outer', 'picker'],
  },
  {
    what: 'keys tap too, and reach a row that holds buttons by its name',
    async act(page) {
      await page.focus('#tapped')
      await page.keyboard.press('Enter')
      await page.keyboard.press('Space')
      await page.keyboard.press('Shift+Tab')
      await page.keyboard.press('Enter')
      expect(await page.locator('#outer').getAttribute('role')).toBeNull()
    },
    heard: ['inner', 'inner', 'outer'],
  },
  {
    what: 'the release of a long press is no tap, neither for its row nor for the sheet that has opened',
    async act(page) {
      await page.hover('#long')
      await page.mouse.down()
      await page.locator('.cover').waitFor()
      await page.mouse.up()
      await rest(page)
      expect(await page.locator('.cover').count()).toBe(1)
      await page.click('.cover')
      await page.hover('#long')
      // Sent together: a slow machine makes no long press of them.
      await Promise.all([page.mouse.down(), page.mouse.up()])
    },
    heard: ['long', 'cover', 'short'],
  },
  {
    what: 'the menu key presses long, and Enter taps',
    async act(page) {
      await page.focus('#long')
      await page.keyboard.press('Enter')
      await page.keyboard.press('ContextMenu')
    },
    heard: ['short', 'long'],
  },
  {
    what: 'a long press is one however busy the phone is when the finger leaves',
    async act(page) {
      await page.hover('#long')
      await page.mouse.down()
      const work = set(page, 'for (const start = performance.now(); performance.now() < start + 1000; );')
      await page.waitForTimeout(700)
      await Promise.all([work, page.mouse.up()])
    },
    heard: ['long'],
  },
  {
    what: 'slides turn by mouse, finger and keys, round the end, and a drag is no tap',
    async act(page) {
      const { y } = (await page.locator('#slider').boundingBox())!
      await drag(page, [300, y + 50], [100, y + 50])
      await swipe(page, [300, y + 50], [100, y + 60])
      await page.focus('#slider')
      await page.keyboard.press('ArrowRight')
      await rest(page)
      await page.click('#slider')
    },
    heard: ['slide 1', 'slide 2', 'slide 0', 'slide tap 0'],
  },
  {
    what: 'who comes to a slide with Tab sees it, and taps what he sees',
    async act(page) {
      await page.focus('#slider')
      for (const key of ['Tab', 'Tab', 'Enter']) await page.keyboard.press(key)
      await page.click('#slider')
    },
    heard: ['slide 1', 'slide tap 1', 'slide tap 1'],
  },
  {
    what: 'slides that are told "false" neither turn by themselves nor round the end',
    async act(page) {
      await set(page, `elements.turning.value = { infinite: 'false', autoPlay: 'false', interval: 50 }`)
      await page.focus('#slider')
      for (const key of ['ArrowLeft', 'ArrowRight']) {
        await page.keyboard.press(key)
        await rest(page)
      }
    },
    heard: ['slide 1'],
  },
  {
    what: 'a list asks for more at its end, once a gesture, however busy the phone is, and never by itself',
    page: 'lists',
    async act(page) {
      await rest(page)
      await set(page, `document.querySelector('[data-list]').scrollTop = 1e6`)
      await rest(page)
      await set(
        page,
        `heard.push('-')
         addEventListener('wheel', () => {
           for (const start = performance.now(); performance.now() < start + 300; );
         }, { once: true })`,
      )
      await page.mouse.move(180, 400)
      await Promise.all([50, 50, 50].map((far) => page.mouse.wheel(0, far)))
      await rest(page)
      await swipe(page, [180, 600], [180, 300])
      await set(page, `list.loading.value = 'show'`)
      await swipe(page, [180, 600], [180, 300])
    },
    heard: ['-', 'loading', 'loading'],
  },
  {
    what: 'a list shorter than the screen refreshes and asks for more, by mouse and finger',
    page: 'lists?short',
    async act(page) {
      await drag(page, [180, 300], [180, 600])
      await swipe(page, [180, 300], [180, 600])
      await drag(page, [180, 600], [180, 400])
      await swipe(page, [180, 600], [180, 400])
      // Too short to be meant.
      await swipe(page, [180, 300], [180, 330])
    },
    heard: ['refresh', 'refresh', 'loading', 'loading'],
  },
]

test.for(cases)('$what', async ({ page: name = 'elements', act, heard: expected, shows = {} }) => {
  const context = await browser.newContext({ ...phoneSize, hasTouch: true })
  const page = await context.newPage()
  const faults = pageErrors(page)
  await page.goto(`${trial.address}?page=${name}`)
  await page.waitForSelector('[data-list]')
  await act(page)
  const told = () => page.evaluate(() => window.heard.filter((what) => !what.startsWith('scroll')))
  if (expected) await expect.poll(told).toEqual(expected)
  // Nothing follows.
  await page.waitForTimeout(150)
  if (expected) expect(await told()).toEqual(expected)
  for (const [field, text] of Object.entries(shows)) expect(await page.inputValue(field)).toBe(text)
  expect(faults).toEqual([])
  await context.close()
})

test('header and footer are open exactly while the page says so', async () => {
  const page = await browser.newPage(phoneSize)
  await page.goto(`${trial.address}?page=lists`)
  await page.waitForSelector('.row')
  const top = () =>
    page
      .locator('.row')
      .first()
      .boundingBox()
      .then((box) => Math.round(box!.y))
  const closed = await top()
  await set(page, `list.refreshing.value = 'show'`)
  await expect.poll(top).toBe(closed + 50)
  await set(
    page,
    `list.refreshing.value = 'hide'; list.refreshing.value = 'show'; list.refreshing.value = 'hide'`,
  )
  await expect.poll(top).toBe(closed)
  await page.mouse.move(180, 400)
  await page.mouse.wheel(0, 1e5)
  await rest(page)
  await set(page, `list.loading.value = 'show'`)
  const footer = page.getByText('加载更多')
  await footer.waitFor()
  const end = async () => await footer.boundingBox().then((box) => box!.y + box!.height)
  await expect.poll(end).toBeLessThanOrEqual(812 - 45 + 1)
  await page.close()
})

test("a picture of the company's server is fetched with the session, once, and no other server sees it", async () => {
  const page = await browser.newPage(phoneSize)
  const asked: string[] = []
  const dot = '<svg xmlns="http://www.w3.org/2000/svg" width="9" height="9"/>'
  await page.route(/photo/, (route) => {
    asked.push(
      `${new URL(route.request().url()).pathname} ${route.request().headers()['x-auth-token'] ?? 'none'}`,
    )
    return route.fulfill({
      contentType: 'image/svg+xml',
      body: dot,
      headers: { 'access-control-allow-origin': '*' },
    })
  })
  await page.goto(`${trial.address}?page=elements`)
  await page.waitForSelector('.icon')
  await set(
    page,
    `localStorage.setItem('page.token', 'T1')
     elements.pictures.value = [location.origin + '/photo/1', location.origin + '/photo/1', 'https://elsewhere.example/photo/2']`,
  )
  await page.waitForFunction(() => {
    const pictures = [...document.querySelectorAll<HTMLImageElement>('.own')]
    return pictures.length === 3 && pictures.every((picture) => picture.naturalWidth === 9)
  })
  expect(asked.toSorted()).toEqual(['/photo/1 T1', '/photo/2 none'])
  const grounds = () =>
    page.locator('.own').evaluateAll((own) => own.map((one) => getComputedStyle(one).backgroundColor))
  expect(new Set(await grounds())).toEqual(new Set(['rgba(0, 0, 0, 0)']))
  await set(
    page,
    `elements.pictures.value = [location.origin + '/lost', 'https://elsewhere.invalid/lost', 'assets:lost.png']`,
  )
  await expect
    .poll(grounds, { message: 'what is missing leaves a light ground' })
    .toEqual(Array(3).fill('rgb(238, 238, 238)'))
  // Neither does the frame of a foreign page open.
  expect(await page.locator('iframe').count()).toBe(0)

  // One that is opened large after a bad moment is asked for anew. Its server need not know what its files are.
  const body = Buffer.from(point, 'base64')
  let tries = 0
  await page.route('**/receipt', (route) =>
    tries++ ? route.fulfill({ contentType: 'application/octet-stream', body }) : route.abort(),
  )
  await set(page, `elements.pictures.value = [location.origin + '/receipt']`)
  await expect.poll(grounds).toEqual(['rgb(238, 238, 238)'])
  await set(page, `elements.pictures.value = Array(2).fill(location.origin + '/receipt')`)
  const large = page.locator('.own').last()
  await expect.poll(() => large.getAttribute('src')).toMatch(/^blob:/)
  await expect.poll(async () => (await grounds())[1]).toBe('rgba(0, 0, 0, 0)')
  await page.close()
})
