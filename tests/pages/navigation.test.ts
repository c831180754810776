// How pages open and close, and which events and messages they get. Each step of a case runs in a turn of its own.
import type { Browser, BrowserContextOptions, CDPSession, Page } from 'playwright-core'
import { afterAll, beforeAll, expect, inject, test } from 'vitest'
import { animatedPhone, openBrowser, phoneSize, serveFixtures } from '../browser'

let browser: Browser
let fixtures: Awaited<ReturnType<typeof serveFixtures>>
beforeAll(async () => {
  ;[browser, fixtures] = await Promise.all([openBrowser(), serveFixtures(inject('fixtures'))])
})
afterAll(() => Promise.all([browser?.close(), fixtures?.close()]))

interface Case {
  title: string
  /** scripts that use `phones`, the phone of each page by name */
  steps: string[]
  /** the names of the open pages at the end, the top one last */
  stack: string[]
  events?: unknown[]
}

const push = (from: string, to: string) => `phones['${from}'].navigator.push({ address: 'blank?${to}' })`
const pop = (name: string) => `phones['${name}'].navigator.pop()`
const home = `phones['login-mv'].navigator.push({ address: 'components/main/main-mv' })`
const signedIn = [home, pop('login-mv')]
const openABC = [push('main-mv', 'a'), push('a', 'b'), push('b', 'c')]

const cases: Case[] = [
  {
    title: 'a page closes only itself, also below another page, and also if it calls `pop` twice',
    steps: [home, `${pop('login-mv')}; ${pop('login-mv')}`],
    stack: ['main-mv'],
  },
  {
    title: 'when two pages close together, only the page below both appears',
    steps: [...signedIn, ...openABC, 'events.length = 0', `${pop('c')}; ${pop('b')}`],
    stack: ['main-mv', 'a'],
    events: ['a appears'],
  },
  {
    title: 'pages that close each other by message do not appear in between',
    steps: [
      ...signedIn,
      ...openABC,
      `for (const [name, next] of [['b', 'a'], ['a', 'main-mv']]) {
         const channel = phones[name].channel('chain:' + name)
         channel.listen(() => { phones[name].navigator.pop(); phones[name].channel('chain:' + next).post('') })
       }
       events.length = 0`,
      `${pop('c')}; phones.c.channel('chain:b').post('')`,
    ],
    stack: ['main-mv'],
    events: ['main-mv appears'],
  },
  {
    title: 'a closed page can still open another one in the same turn, but not later',
    steps: [...signedIn, push('main-mv', 'a'), `${pop('a')}; ${push('a', 'b')}`, push('a', 'c')],
    stack: ['main-mv', 'b'],
  },
  {
    title: 'closing all pages keeps home and the page that the last one has opened',
    steps: [...signedIn, ...openABC, `${push('c', 'd')}; phones.c.navigator.finishAll()`],
    stack: ['main-mv', 'd'],
  },
  {
    title: '`popToView` closes one page more than its argument says, but never home',
    steps: [
      ...signedIn,
      ...openABC,
      'phones.c.native.pop.popToView(1)',
      push('a', 'e'),
      'phones.e.native.pop.popToView(9)',
    ],
    stack: ['main-mv'],
  },
  {
    title: 'the sign-in page closes all other pages',
    steps: [...signedIn, ...openABC, `phones.b.navigator.push({ address: 'login-mv' })`],
    stack: ['login-mv'],
  },
  {
    title: 'closing the last page opens the sign-in page',
    steps: [pop('login-mv')],
    stack: ['login-mv'],
  },
  {
    title: 'a tab appears when it is selected, not before, and when its host appears again',
    steps: [
      ...signedIn,
      push('main-mv', 'a&tabs=t1,t2'),
      'phones.a.select(1)',
      push('t2', 'b'),
      `events.push('—'); ${pop('b')}`,
    ],
    stack: ['main-mv', 'a'],
    events: [
      'login-mv appears',
      'login-mv disappears',
      'main-mv appears',
      'main-mv disappears',
      'a appears',
      't1 appears',
      't1 disappears',
      't2 appears',
      'a disappears',
      't2 disappears',
      'b appears',
      '—',
      'a appears',
      't2 appears',
    ],
  },
  {
    title: 'an embedded page closes its host',
    steps: [...signedIn, push('main-mv', 'a&tabs=t1,t2'), pop('t2')],
    stack: ['main-mv'],
  },
  {
    title:
      'a message reaches all listeners, also in the same page, but not the channel object that has sent it',
    steps: [
      ...signedIn,
      push('main-mv', 'a'),
      `events.length = 0
       const listen = (name, channel) => { channel.listen(({ data }) => events.push(name + ' ' + JSON.stringify(data))); return channel }
       const sender = listen('sender', phones.a.channel('x'))
       listen('same page', phones.a.channel('x'))
       listen('covered', phones['main-mv'].channel('x'))
       sender.post({ n: 1 })`,
      `phones.a.channel('x').post(''); ${pop('a')}`,
    ],
    stack: ['main-mv'],
    events: ['same page {"n":1}', 'covered {"n":1}', 'covered ""', 'main-mv appears'],
  },
  {
    title: '`perPage` keeps a value for each open page, not for all pages of one kind',
    steps: [
      ...signedIn,
      push('main-mv', 'a&1'),
      push('main-mv', 'a&2'),
      `const make = () => ({})
       const [one, two] = [phones['a&1'], phones['a&2']]
       events.splice(0, events.length, one.perPage(make) === one.perPage(make), one.perPage(make) === two.perPage(make))`,
    ],
    stack: ['main-mv', 'a&1', 'a&2'],
    events: [true, false],
  },
  {
    title: 'a closed page gets no events and its timers stop, but its storage operations complete',
    steps: [
      ...signedIn,
      push('main-mv', 'a'),
      `events.length = 0
       phones.a.after(20, () => events.push('timer'))
       phones.a.storage.write('k', '').then(() => phones.a.storage.read('k')).then((result) => events.push(JSON.stringify(result)))
       ${pop('a')}`,
      `phone.sim.raise('approval')`,
    ],
    stack: ['main-mv'],
    events: ['main-mv appears', '{"result":"success","data":""}', 'main-mv approval'].sort(),
  },
]

/**
 * A promise that resolves when all pages are rendered and no event has come for a while, however slow the machine is.
 */
const settled = `new Promise((resolve) => {
  let quietChecks = 0
  let count = -1
  const check = () => {
    const isQuiet = !document.querySelector('.page:not(:has(h1))') && events.length === count
    quietChecks = isQuiet ? quietChecks + 1 : 0
    count = events.length
    if (quietChecks < 5) setTimeout(check, 10)
    else resolve()
  }
  check()
})`

async function runSteps(page: Page, steps: string[]) {
  for (const step of steps) {
    await page.evaluate(`void (() => { ${step} })()`)
    await page.evaluate(settled)
  }
}

test.for(cases)('$title', async ({ steps, stack, events: expected }) => {
  const page = await browser.newPage(animatedPhone)
  await page.goto(fixtures.address)
  await page.waitForFunction(() => window.events?.length)
  await page.evaluate(settled)
  await runSteps(page, steps)
  // A page that closes is rendered until its animation ends.
  await expect.poll(() => page.locator('.sheet > .page > h1').allTextContents()).toEqual(stack)
  if (expected) {
    const events = await page.evaluate(() => window.events)
    // Results of the storage come before or after other events: the case with both is compared in sorted order.
    expect(expected.includes('main-mv approval') ? events.sort() : events).toEqual(expected)
  }
  await page.close()
})

const stackOf = (page: Page) => page.locator('.sheet:not(.leave) > .page > h1').allTextContents()

/** Opens the phone with home and page "a" above it. Uses an existing browser page if there is one. */
async function openA(options: BrowserContextOptions = phoneSize, existing?: Page): Promise<Page> {
  const page = existing ?? (await browser.newPage(options))
  await page.goto(fixtures.address)
  await page.waitForFunction(() => window.events?.length)
  await runSteps(page, [...signedIn, push('main-mv', 'a')])
  return page
}

test("going back while that is blocked uses up no entry of the browser's history", async () => {
  const page = await openA(animatedPhone)
  await page.waitForSelector('.enter', { state: 'detached' })
  // The browser counts one entry for each touch.
  await page.click('h1:text-is("a")')
  const blockers = {
    moving: [
      'performance.now = () => 0; phones.a.navigator.push({ address: "blank?b" })',
      'delete performance.now',
    ],
    busy: ['phones.b.native.progress.progress({ msg: "" })', 'phones.b.native.progress.dismiss()'],
    question: ['void phones.a.alert({ message: "", ok: "好的" })', `document.querySelector('.ok').click()`],
  }
  for (const [why, [begin, end]] of Object.entries(blockers)) {
    await page.evaluate(begin!)
    for (let step = 0; step < 2; step++) {
      await page.goBack()
      await expect.poll(() => page.evaluate('history.state'), { message: why }).toBe(1)
    }
    await expect.poll(() => stackOf(page), { message: why }).toEqual(['main-mv', 'a', 'b'])
    await page.evaluate(end!)
  }
  await page.goBack()
  await expect.poll(() => stackOf(page)).toEqual(['main-mv', 'a'])
  await page.close()
})

test('a page opens and closes above the previous one, and takes no taps meanwhile', async () => {
  const page = await openA(animatedPhone)
  await page.waitForSelector('.enter', { state: 'detached' })
  // The time stands still, so that the animation lasts until it has been checked.
  await page.addStyleTag({ content: '.sheet { animation-duration: 1000s !important }' })
  await page.evaluate(`
    const later = setTimeout
    setTimeout = (run, ms) => ms > 200 ? 0 : later(run, ms)
    performance.now = () => 0
    addEventListener('click', () => events.push('tap'))`)
  for (const [step, start] of [
    [push('a', 'b'), 'outside'],
    [pop('b'), 'inside'],
  ] as const) {
    await runSteps(page, [step])
    const moving = await page.evaluate(() =>
      document
        .querySelector('.sheet:is(.enter, .leave)')!
        .getAnimations()
        .map((animation) => {
          animation.currentTime = 1
          const { target } = animation.effect as KeyframeEffect
          const { x, width } = target!.getBoundingClientRect()
          target!.querySelector('h1')!.click()
          return [target!.textContent, x > width / 2 ? 'outside' : 'inside']
        }),
    )
    expect(moving, step).toEqual([['b', start]])
    expect(await page.isVisible('h1:text-is("a")'), step).toBe(true)
  }
  expect(await page.evaluate(() => window.events)).not.toContain('tap')
  await page.close()
})

test('the second half of a double tap does not reach the page that the first has opened', async () => {
  const page = await openA({ ...phoneSize, hasTouch: true })
  await page.evaluate(`
    events.length = 0
    addEventListener('click', ({ target }) => {
      events.push(target.innerText)
      phones[target.innerText].navigator.push({ address: 'blank?' + target.innerText + 'a' })
    })`)
  await page.dblclick('h1:text-is("a")')
  await page.waitForTimeout(350)
  const { x, y } = (await page.locator('h1:text-is("aa")').boundingBox())!
  const client = await page.context().newCDPSession(page)
  const finger = { touchStart: [{ x: x + 10, y: y + 10 }], touchEnd: [] }
  const start = Date.now() / 1000
  // With their own timestamps these are a double tap on a slow machine too.
  await Promise.all(
    (['touchStart', 'touchEnd', 'touchStart', 'touchEnd'] as const).map((type, index) =>
      client.send('Input.dispatchTouchEvent', {
        type,
        touchPoints: finger[type],
        timestamp: start + index * 0.05,
      }),
    ),
  )
  await page.evaluate(settled)
  // Two separate clicks are no double tap.
  await page.click('h1:text-is("aaa")')
  await page.click('h1:text-is("aaaa")')
  expect(await page.evaluate(() => window.events.filter((event) => !event.includes(' ')))).toEqual([
    'a',
    'aa',
    'aaa',
    'aaaa',
  ])
  await page.close()
})

/** Taps with a finger. Unlike Playwright's `tap`, it also works while the page is busy. */
const touch = (client: CDPSession, x: number, y: number) =>
  Promise.all([
    client.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: [{ x, y }] }),
    client.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] }),
  ])

test.for([
  { shown: 'a dialog', change: `void phones.a.confirm({ message: '' })`, element: '.ok', x: 262, y: 417 },
  { shown: 'a new page', change: push('a', 'b'), element: 'h1:text-is("b")', x: 30, y: 38 },
  {
    shown: 'the sign-in page',
    change: `phones.a.navigator.push({ address: 'login-mv' })`,
    element: 'h1:text-is("login-mv")',
    x: 30,
    y: 38,
  },
  { shown: 'the page below', change: pop('a'), element: 'h1:text-is("main-mv")', x: 30, y: 38 },
  {
    shown: 'that a dialog had closed',
    dialog: `void phones.a.confirm({ message: '' })`,
    change: `document.querySelector('.box button').click()`,
    element: '.stack:not([inert]) h1:text-is("a")',
    x: 30,
    y: 38,
  },
])('a tap from before the user saw $shown is ignored', async ({ dialog, change, element, x, y }) => {
  for (const changedBy of ['a response', 'an earlier tap']) {
    const page = await openA({ ...phoneSize, hasTouch: true })
    if (dialog) await runSteps(page, [dialog])
    await page.evaluate(
      `addEventListener('click', ({ target }) => target.matches('.ok, h1') && events.push('tap'))`,
    )
    const taps = () => page.evaluate(() => window.events.filter((event) => event === 'tap').length)
    const client = await page.context().newCDPSession(page)
    // The user taps where the element will appear, while the phone is busy: it waits for a response.
    await page.route('**/busy', async (route) => {
      if (changedBy === 'an earlier tap') void touch(client, 187, 700)
      void touch(client, x, y)
      await page.waitForTimeout(300)
      await route.fulfill()
    })
    await page.evaluate(`setTimeout(() => {
      const request = new XMLHttpRequest()
      request.open('GET', '/busy', false)
      request.send()
      const change = () => { ${change} }
      ${changedBy === 'a response' ? 'change()' : `addEventListener('click', change, { once: true })`}
    })`)
    await page.locator(element).waitFor()
    await page.evaluate(settled)
    expect(await taps(), changedBy).toBe(0)
    await page.locator(element).tap()
    expect(await taps(), changedBy).toBe(1)
    await page.close()
  }
})

test('a tap after the user saw a dialog reaches its button, even if the phone has been busy since then', async () => {
  const page = await openA({ ...phoneSize, hasTouch: true })
  const client = await page.context().newCDPSession(page)
  await page.route('**/busy', async (route) => {
    void touch(client, 262, 417)
    await page.waitForTimeout(300)
    await route.fulfill()
  })
  await page.evaluate(`
    void phones.a.confirm({ message: '' }).then((pressed) => events.push(pressed))
    requestAnimationFrame(() => setTimeout(() => {
      const request = new XMLHttpRequest()
      request.open('GET', '/busy', false)
      request.send()
    }))`)
  await expect.poll(() => page.evaluate(() => window.events.at(-1))).toBe('确定')
  await page.close()
})

test('Back leaves no page that the user sees only after pressing Back', async () => {
  const page = await openA(animatedPhone)
  const press = `dispatchEvent(new KeyboardEvent('keydown', { key: 'Escape' }))`
  await runSteps(page, [push('a', 'b'), `void phones.b.confirm({ message: '' })`])
  await page.waitForSelector('.enter', { state: 'detached' })
  // The phone was busy, so that both arrive at once: the first closes the dialog.
  await runSteps(page, [`${press}; ${press}`])
  await page.waitForSelector('.box', { state: 'detached' })
  expect(await stackOf(page)).toEqual(['main-mv', 'a', 'b'])

  await page.evaluate(`(async () => {
    ${press}
    while (!document.querySelector('.leave')) await new Promise(requestAnimationFrame)
    // The phone is so slow that this frame takes longer than the page's animation.
    for (const start = performance.now(); performance.now() < start + 400; );
    ${press}
  })()`)
  await page.waitForSelector('.leave', { state: 'detached' })
  expect(await stackOf(page)).toEqual(['main-mv', 'a'])
  await page.close()
})

test('a sign-out in one window applies to the others, and no page stays open for another user', async () => {
  const context = await browser.newContext(phoneSize)
  const [one, two] = [await context.newPage(), await context.newPage()]
  await openA(phoneSize, one)
  await openA(phoneSize, two)
  const signInAnotherUser = (token: string) => `keepOnly(['token']); storage.write('token', '${token}')`
  for (const [step, change, stack] of [
    ['the first sign-in', signInAnotherUser('T1'), ['main-mv', 'a']],
    ['the next session of the same user', `write('token', 'T2')`, ['main-mv', 'a']],
    ['a sign-out', 'keepOnly([])', ['elsewhere=out']],
    ['the same user signs in again', `write('token', 'T3')`, ['main-mv']],
    ['another user signs in', signInAnotherUser('T4'), ['elsewhere=in']],
    ['the session of the other user ends', `remove('token')`, ['elsewhere=in']],
    ['the other user signs in again', `write('token', 'T5')`, ['elsewhere=in']],
  ] as const) {
    await one.evaluate(`{ const { storage } = phones['main-mv']; storage.${change} }`)
    await one.waitForTimeout(100)
    await expect.poll(() => stackOf(two), { message: step }).toEqual(stack)
    expect(await stackOf(one), step).toEqual(['main-mv', 'a'])
  }
  await context.close()
})

test.each([
  ['forbidden', `Object.defineProperty(window, 'localStorage', { get() { throw new Error('denied') } })`],
  ['full', `localStorage['page.k'] = 'old'; Storage.prototype.setItem = () => { throw new Error('full') }`],
])("if the browser's storage is %s, the window keeps the data in memory", async (_, script) => {
  const context = await browser.newContext(phoneSize)
  await context.addInitScript(script)
  const page = await openA(phoneSize, await context.newPage())
  const results = await page.evaluate(`(async () => {
    const { storage } = phones.a
    phone.sim.set({ online: true })
    const written = await storage.write('k', 'new')
    const read = await phones['main-mv'].storage.read('k')
    await storage.remove('k')
    const removed = await storage.read('k')
    await storage.write('k', '')
    await storage.keepOnly([])
    return [written, read, removed, await storage.read('k')].map(({ result, data }) => data ?? result)
  })()`)
  expect(results).toEqual(['success', 'new', 'failed', 'failed'])
  await context.close()
})

test.each([
  ['blank?a', 'a'],
  ['blank%3Fa', 'a'],
  ['components%2Fmain%2Fmain-mv', 'main-mv'],
])('the phone starts at ?page=%s', async (address, name) => {
  const page = await browser.newPage(phoneSize)
  await page.goto(`${fixtures.address}?page=${address}`)
  await expect.poll(() => stackOf(page)).toEqual([name])
  await page.close()
})

test('after a sign-in at the address of the sign-in page, a reload opens home', async () => {
  const page = await browser.newPage(phoneSize)
  await page.goto(`${fixtures.address}?page=login-mv`)
  await expect.poll(() => stackOf(page)).toEqual(['login-mv'])
  await runSteps(page, [`phones['login-mv'].storage.write('token', 'T1')`, ...signedIn])
  await page.reload()
  await expect.poll(() => stackOf(page)).toEqual(['main-mv'])
  await page.close()
})

test('Escape goes back after a click beside the phone too, but in the search field there it only empties the field', async () => {
  const page = await openA({ ...phoneSize, viewport: { width: 1400, height: 900 } })
  await runSteps(page, [push('a', 'b')])
  await page.click('text=新消息')
  // Safari sends this event when Escape cancels the input of a Chinese word.
  await page.evaluate(() => dispatchEvent(new KeyboardEvent('keydown', { key: 'Escape', keyCode: 229 })))
  await page.keyboard.press('Escape')
  await expect.poll(() => stackOf(page)).toEqual(['main-mv', 'a'])
  await page.fill('input[type=search]', 'x')
  await page.keyboard.press('Escape')
  await expect.poll(() => page.inputValue('input[type=search]')).toBe('')
  expect(await stackOf(page)).toEqual(['main-mv', 'a'])
  await page.close()
})
