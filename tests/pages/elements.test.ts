// Text fields, taps, lists and slides, used by mouse, finger and keys.
import type { Browser, Page } from 'playwright-core'
import { afterAll, beforeAll, expect, inject, test } from 'vitest'
import { openBrowser, pageErrors, phoneSize, serveFixtures } from '../browser'
import { onePixelPicture } from '../user'

let browser: Browser
let fixtures: Awaited<ReturnType<typeof serveFixtures>>
beforeAll(async () => {
  ;[browser, fixtures] = await Promise.all([openBrowser(), serveFixtures(inject('fixtures'))])
})
afterAll(() => Promise.all([browser?.close(), fixtures?.close()]))

interface Case {
  title: string
  page?: string
  act(page: Page): Promise<unknown>
  /** the events that the page gets, in this order */
  events?: string[]
  /** the texts of fields at the end */
  texts?: Record<string, string>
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

/** Swipes with a finger that trembles first. */
async function swipe(
  page: Page,
  [fromX, fromY]: [number, number],
  [toX, toY]: [number, number],
): Promise<void> {
  const client = await page.context().newCDPSession(page)
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', x?: number, y?: number) =>
    client.send('Input.dispatchTouchEvent', { type, touchPoints: x === undefined ? [] : [{ x, y: y! }] })
  await touch('touchStart', fromX, fromY)
  // Safari sends events for the trembling, Chromium doesn't.
  await page.evaluate(
    ([x, y]) => {
      for (const offset of [0, 1]) {
        const movement = new Event('touchmove', { bubbles: true, cancelable: true })
        Object.assign(movement, { touches: [{ clientX: x + offset, clientY: y }] })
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
    title: 'a field sends `change` once, before `return`, and `blur` after the tap that leaves the field',
    async act(page) {
      await page.click('#free')
      await page.keyboard.type('ab')
      await page.keyboard.press('Enter')
      await page.keyboard.press('Enter')
      await page.click('#clear')
    },
    events: ['focus', 'input a', 'input ab', 'change ab', 'return ab', 'return ab', 'clear', 'blur'],
    texts: { '#free': '' },
  },
  {
    title: 'a field sends `blur` once, however long the tap that leaves the field takes',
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
    events: ['focus', 'clear', 'blur'],
  },
  {
    title: 'an emptied field sends its empty text; a text that the page sets sends no event',
    async act(page) {
      await set(page, `elements.free.value = 'x'`)
      await page.click('#free')
      await page.keyboard.press('Backspace')
      await page.keyboard.press('Tab')
    },
    events: ['focus', 'input ', 'change ', 'blur'],
  },
  {
    title: 'characters that the page refuses disappear at once, and the caret keeps its position',
    async act(page) {
      await page.click('#amount')
      await page.keyboard.type('12.345')
      await page.keyboard.press('Home')
      await page.keyboard.press('ArrowRight')
      await page.keyboard.type('x9')
    },
    events: ['1', '12', '12.', '12.3', '12.34', '12.345', '1x2.34', '192.34'].map((text) => `input ${text}`),
    texts: { '#amount': '192.34' },
  },
  {
    title:
      'full-width digits and the point 。 of an input method become an amount, and the caret keeps its position',
    async act(page) {
      await page.click('#amount')
      for (const key of '1２。５') await page.keyboard.insertText(key)
      await page.keyboard.press('Home')
      await page.keyboard.insertText('３')
      await page.keyboard.insertText('4')
    },
    events: ['1', '12', '12.', '12.5', '312.5', '3412.5'].map((text) => `input ${text}`),
    texts: { '#amount': '3412.5' },
  },
  {
    title: 'an amount keeps the commas that the user types, until they leave the field',
    async act(page) {
      await page.click('#amount')
      await page.keyboard.type('1,234.5')
      expect(await page.inputValue('#amount')).toBe('1,234.5')
      await page.keyboard.press('Tab')
    },
    events: ['1', '1.', '1.2', '1.23', '1234', '1234.', '1234.5'].map((text) => `input ${text}`),
    texts: { '#amount': '1234.5' },
  },
  {
    title: 'an amount loses its spaces at once, so that the page doesn’t refuse the point after a space',
    async act(page) {
      await page.click('#amount')
      await page.keyboard.type('12 .5')
      expect(await page.inputValue('#amount')).toBe('12.5')
      await page.locator('#amount').selectText()
      await page.keyboard.insertText('￥ 1 234,50')
      await page.keyboard.press('Tab')
    },
    events: ['1', '12', '12', '12.', '12.5', '1234.50'].map((text) => `input ${text}`),
    texts: { '#amount': '1234.50' },
  },
  {
    title: 'a field notices a text that a password manager fills in with a `change` event only',
    async act(page) {
      await page.locator('#free').evaluate((field: HTMLInputElement) => {
        field.value = '13800001001'
        field.dispatchEvent(new Event('change', { bubbles: true }))
      })
    },
    events: ['input 13800001001'],
  },
  {
    title: 'invisible characters of a pasted text are removed, but not those inside an emoji',
    async act(page) {
      await page.click('#free')
      await page.keyboard.insertText('\u202A张三\u202C\u200B👨‍👩‍👧。１')
    },
    events: ['focus', 'input 张三👨‍👩‍👧。１'],
    texts: { '#free': '张三👨‍👩‍👧。１' },
  },
  {
    title: 'text from an input method is sent when it is complete, and its Enter key sends no `return`',
    async act(page) {
      await page.click('#free')
      const client = await page.context().newCDPSession(page)
      await client.send('Input.imeSetComposition', { text: 'bei', selectionStart: 3, selectionEnd: 3 })
      await client.send('Input.imeSetComposition', { text: 'beijing', selectionStart: 7, selectionEnd: 7 })
      await client.send('Input.insertText', { text: '北京' })
      const enter = `new KeyboardEvent('keydown', { key: 'Enter', keyCode: 229 })`
      await set(page, `document.activeElement.dispatchEvent(${enter})`)
    },
    events: ['focus', 'input 北京'],
    texts: { '#free': '北京' },
  },
  {
    title:
      'a field follows its model, and the model follows the field when an input method has completed its text',
    async act(page) {
      await set(page, `elements.model.value = '去'`)
      await page.click('#model')
      const client = await page.context().newCDPSession(page)
      await client.send('Input.imeSetComposition', { text: 'bei', selectionStart: 3, selectionEnd: 3 })
      expect(await page.evaluate('elements.model.value')).toBe('去')
      await client.send('Input.insertText', { text: '北京' })
      expect(await page.evaluate('elements.model.value')).toBe('去北京')
    },
    events: ['input 去北京'],
    texts: { '#model': '去北京' },
  },
  {
    title: 'the tap that leaves a field counts once, although the page gets busy with the finished text',
    async act(page) {
      await page.click('#finder')
      await page.keyboard.type('a')
      await page.click('#go')
      await page.waitForSelector('.busy', { state: 'detached' })
      await page.tap('#finder')
      await page.keyboard.type('b')
      await page.tap('#go')
    },
    events: ['find a', 'go', 'find ab', 'go'],
  },
  {
    title:
      'a search field keeps its text, although its page handles only finished texts, and closes the keyboard',
    async act(page) {
      await page.click('#search')
      await page.keyboard.type('上海')
      await page.keyboard.press('Enter')
      await page.waitForSelector('#searched:text-is("上海")')
      expect(await page.evaluate('document.activeElement.id')).toBe('')
      await set(page, `elements.searched.value = ''`)
    },
    texts: { '#search': '' },
  },
  {
    title: 'a field takes the focus when its page says so, not before',
    async act(page) {
      expect(await page.evaluate(() => document.activeElement?.tagName)).toBe('MAIN')
      await set(page, 'elements.focused.value = true')
      await page.keyboard.type('a')
    },
    events: ['focus', 'input a'],
  },
  {
    title:
      'only the innermost element gets a tap; from a field it reaches the row only if the field is read-only',
    async act(page) {
      for (const selector of ['#tapped', '#mute', '#switch', '#outer', '#readonly', '#inner']) {
        await page.click(selector, selector === '#outer' ? { position: { x: 20, y: 30 } } : {})
      }
    },
    events: ['inner', 'switch true', 'outer', 'picker'],
  },
  {
    title: 'Enter and Space tap too; in a row with buttons the text of the row takes these keys',
    async act(page) {
      await page.focus('#tapped')
      await page.keyboard.press('Enter')
      await page.keyboard.press('Space')
      await page.keyboard.press('Shift+Tab')
      await page.keyboard.press('Enter')
      expect(await page.locator('#outer').getAttribute('role')).toBeNull()
    },
    events: ['inner', 'inner', 'outer'],
  },
  {
    title: 'the end of a long press taps neither the row nor the sheet that has opened',
    async act(page) {
      await page.hover('#long')
      await page.mouse.down()
      await page.locator('.cover').waitFor()
      await page.mouse.up()
      await rest(page)
      expect(await page.locator('.cover').count()).toBe(1)
      await page.click('.cover')
      await page.hover('#long')
      // Sent together, so that a slow machine doesn't make a long press of them.
      await Promise.all([page.mouse.down(), page.mouse.up()])
    },
    events: ['long', 'cover', 'short'],
  },
  {
    title: 'the menu key makes a long press, and Enter a tap',
    async act(page) {
      await page.focus('#long')
      await page.keyboard.press('Enter')
      await page.keyboard.press('ContextMenu')
    },
    events: ['short', 'long'],
  },
  {
    title:
      'slides turn by mouse, finger and keys, the last one is followed by the first, and a drag is no tap',
    async act(page) {
      const { y } = (await page.locator('#slider').boundingBox())!
      await drag(page, [300, y + 50], [100, y + 50])
      await swipe(page, [300, y + 50], [100, y + 60])
      await page.focus('#slider')
      await page.keyboard.press('ArrowRight')
      await rest(page)
      await page.click('#slider')
    },
    events: ['slide 1', 'slide 2', 'slide 0', 'slide tap 0'],
  },
  {
    title: 'a slide that gets the focus by Tab is shown, and takes taps',
    async act(page) {
      await page.focus('#slider')
      for (const key of ['Tab', 'Tab', 'Enter']) await page.keyboard.press(key)
      await page.click('#slider')
    },
    events: ['slide 1', 'slide tap 1', 'slide tap 1'],
  },
  {
    title: 'a slide stays visible while it moves out, until the user moves to a further slide',
    async act(page) {
      await page.emulateMedia({ reducedMotion: 'no-preference' })
      await set(
        page,
        `for (let time = 0; time < 2; time++)
           document.querySelector('#slider').dispatchEvent(new KeyboardEvent('keydown', { key: 'ArrowRight' }))
         document.querySelectorAll('#slider > .slide').forEach((slide, index) => {
           if (slide.checkVisibility({ opacityProperty: true, visibilityProperty: true })) events.push('visible ' + index)
         })`,
      )
    },
    events: ['slide 1', 'slide 2', 'visible 1', 'visible 2'],
  },
  {
    title: 'slides with the attributes "false" neither turn by themselves nor go from the last to the first',
    async act(page) {
      await set(page, `elements.sliderOptions.value = { infinite: 'false', autoPlay: 'false', interval: 50 }`)
      await page.focus('#slider')
      for (const key of ['ArrowLeft', 'ArrowRight']) {
        await page.keyboard.press(key)
        await rest(page)
      }
    },
    events: ['slide 1'],
  },
  {
    title:
      'a list requests more rows at its end: once for each gesture, however busy the phone is, and never by itself',
    page: 'lists',
    async act(page) {
      // A tap isn't a gesture that scrolls, so the page can scroll the list afterwards.
      await page.getByText('第3行').click()
      await rest(page)
      await set(page, `document.querySelector('[data-list]').scrollTop = 1e6`)
      await rest(page)
      // The browser also scrolls to the element that gets the focus.
      await page.locator('.row').nth(-2).focus()
      await set(page, `document.querySelector('[data-list]').scrollTop = 0`)
      await rest(page)
      await page.keyboard.press('ArrowDown')
      await page.keyboard.press('Tab')
      await rest(page)
      await set(
        page,
        `events.push('-')
         addEventListener('wheel', () => {
           for (const start = performance.now(); performance.now() < start + 300; );
         }, { once: true })`,
      )
      await page.mouse.move(180, 400)
      await Promise.all([50, 50, 50].map((distance) => page.mouse.wheel(0, distance)))
      await rest(page)
      await swipe(page, [180, 600], [180, 300])
      await set(page, `list.loading.value = 'show'`)
      await swipe(page, [180, 600], [180, 300])
    },
    events: ['row 3', '-', 'loading', 'loading'],
  },
  {
    title: 'a list shorter than the screen refreshes and requests more rows, by mouse and finger',
    page: 'lists?short',
    async act(page) {
      await drag(page, [180, 300], [180, 600])
      await swipe(page, [180, 300], [180, 600])
      await drag(page, [180, 600], [180, 400])
      await swipe(page, [180, 600], [180, 400])
      // Too short for a gesture.
      await swipe(page, [180, 300], [180, 330])
      expect(await page.evaluate(() => window.events)).toContain('scroll 1')
    },
    events: ['refresh', 'refresh', 'loading', 'loading'],
  },
  {
    title:
      'a finger ticks a box by its label, also in Firefox, where the clicks on both have the same `detail`',
    async act(page) {
      await set(
        page,
        `Object.defineProperty(MouseEvent.prototype, 'detail', { value: 1 })
         document.querySelector('.page').insertAdjacentHTML('beforeend', '<label>标签<input type="checkbox" /></label>')`,
      )
      await page.tap('label', { position: { x: 5, y: 5 } })
      expect(await page.isChecked('label input')).toBe(true)
    },
  },
  {
    title: 'the Tab key stops at a list itself only if no visible row can get the focus',
    page: 'lists',
    async act(page) {
      const tab = async () => {
        await page.keyboard.press('Tab')
        return page.evaluate(() => document.activeElement!.className)
      }
      expect(await tab()).toBe('row')
      await page.reload()
      await page.waitForSelector('.row')
      await set(
        page,
        `[...document.querySelectorAll('.row')].slice(0, -1).forEach((row) => (row.tabIndex = -1))`,
      )
      expect([await tab(), await tab()]).toEqual(['scroller', 'row'])
    },
  },
  {
    title: 'a list follows the mouse also outside of the list',
    page: 'lists',
    async act(page) {
      await drag(page, [180, 100], [180, 4])
      expect(await set(page, `document.querySelector('[data-list]').scrollTop`)).toBe(96)
    },
  },
  {
    title: 'a list takes no gestures from the right mouse button, and none while the user zooms',
    page: 'lists',
    async act(page) {
      await page.mouse.move(180, 600)
      await page.mouse.down({ button: 'right' })
      await page.mouse.move(180, 400, { steps: 5 })
      await page.mouse.up({ button: 'right' })
      await page.keyboard.down('Control')
      await page.mouse.wheel(0, -100)
      await rest(page)
    },
    events: [],
  },
  {
    title: 'a switch looks different in high contrast when it is on',
    async act(page) {
      await page.emulateMedia({ forcedColors: 'active' })
      const off = await page.locator('#switch').screenshot()
      await page.click('#switch')
      expect(off.equals(await page.locator('#switch').screenshot())).toBe(false)
    },
  },
]

test.for(cases)('$title', async ({ page: name = 'elements', act, events: expected, texts = {} }) => {
  const context = await browser.newContext({ ...phoneSize, hasTouch: true })
  const page = await context.newPage()
  const errors = pageErrors(page)
  await page.goto(`${fixtures.address}?page=${name}`)
  await page.waitForSelector('[data-list]')
  await act(page)
  const events = () => page.evaluate(() => window.events.filter((event) => !event.startsWith('scroll')))
  if (expected) await expect.poll(events).toEqual(expected)
  // No more events follow.
  await page.waitForTimeout(150)
  if (expected) expect(await events()).toEqual(expected)
  for (const [field, text] of Object.entries(texts)) expect(await page.inputValue(field)).toBe(text)
  expect(errors).toEqual([])
  await context.close()
})

test('a long list renders its rows only when the user comes near them, and each row once', async () => {
  const page = await browser.newPage(phoneSize)
  await page.goto(`${fixtures.address}?page=lists`)
  const rows = page.locator('.row')
  await rows.nth(59).waitFor()
  await set(page, `list.created = 0; list.rows.value = 2000`)
  await rows.nth(100).waitFor()
  await rest(page)
  expect(await rows.count()).toBeLessThan(400)

  // Tab and screen readers move the focus from row to row.
  const reach = async (count: number) => {
    await rows.last().focus()
    return (await rows.count()) >= count
  }
  await expect.poll(() => reach(600), { timeout: 20_000 }).toBe(true)
  // The browser's End key and a fast finger reach the end of the rendered rows.
  const scrollDown = () =>
    page.evaluate(() => {
      const list = document.querySelector('[data-list]')!
      list.scrollTop = list.scrollHeight
      return list.querySelectorAll('.row').length
    })
  await expect.poll(scrollDown, { timeout: 20_000 }).toBe(2000)
  expect(await page.evaluate('list.created')).toBe(2000)
  await page.close()
})

test('the header and the footer of a list are open exactly while the page says so', async () => {
  const page = await browser.newPage(phoneSize)
  await page.goto(`${fixtures.address}?page=lists`)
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

test("a picture from the company's server is loaded once, with the session, which other servers don't get", async () => {
  const page = await browser.newPage(phoneSize)
  const requests: string[] = []
  const dot = '<svg xmlns="http://www.w3.org/2000/svg" width="9" height="9"/>'
  await page.route(/photo/, (route) => {
    requests.push(
      `${new URL(route.request().url()).pathname} ${route.request().headers()['x-auth-token'] ?? 'none'}`,
    )
    return route.fulfill({
      contentType: 'image/svg+xml',
      body: dot,
      headers: { 'access-control-allow-origin': '*' },
    })
  })
  await page.goto(`${fixtures.address}?page=elements`)
  await page.waitForSelector('.icon')
  await set(
    page,
    `localStorage.setItem('page.token', 'T1')
     elements.pictures.value = [location.origin + '/photo/1', location.origin + '/photo/1', 'https://elsewhere.example/photo/2']`,
  )
  await page.waitForFunction(() => {
    const pictures = [...document.querySelectorAll<HTMLImageElement>('.photo')]
    return pictures.length === 3 && pictures.every((picture) => picture.naturalWidth === 9)
  })
  expect(requests.toSorted()).toEqual(['/photo/1 T1', '/photo/2 none'])
  const backgrounds = () =>
    page.locator('.photo').evaluateAll((all) => all.map((one) => getComputedStyle(one).backgroundColor))
  expect(new Set(await backgrounds())).toEqual(new Set(['rgba(0, 0, 0, 0)']))
  await set(
    page,
    `elements.pictures.value = [location.origin + '/lost', 'https://elsewhere.invalid/lost', 'assets:lost.png']`,
  )
  await expect
    .poll(backgrounds, { message: 'a missing picture leaves a light background' })
    .toEqual(Array(3).fill('rgb(238, 238, 238)'))
  // The frame of a foreign page doesn't open either.
  expect(await page.locator('iframe').count()).toBe(0)

  // A picture that failed to load is requested again when it is shown once more, for example large. Its server may not
  // know the type of its files.
  const body = Buffer.from(onePixelPicture, 'base64')
  let tries = 0
  await page.route('**/receipt*', (route) =>
    tries++ ? route.fulfill({ contentType: 'application/octet-stream', body }) : route.abort(),
  )
  await set(page, `elements.pictures.value = [location.origin + '/receipt']`)
  await expect.poll(backgrounds).toEqual(['rgb(238, 238, 238)'])
  await set(page, `elements.pictures.value = Array(2).fill(location.origin + '/receipt')`)
  const large = page.locator('.photo').last()
  await expect.poll(() => large.getAttribute('src')).toMatch(/^blob:/)
  await expect.poll(async () => (await backgrounds())[1]).toBe('rgba(0, 0, 0, 0)')

  // If it stays on the screen, it is requested again by itself.
  tries = 0
  await set(page, `elements.pictures.value = [location.origin + '/receipt?2']`)
  await expect.poll(() => tries).toBe(2)
  await expect.poll(() => large.getAttribute('src')).toMatch(/^blob:/)
  await page.close()
})
