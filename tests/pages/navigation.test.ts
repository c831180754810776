// How pages open, close and hear each other. Each step of a case is one turn of the phone.
import type { Browser, BrowserContextOptions, Page } from 'playwright-core'
import { afterAll, beforeAll, expect, inject, test } from 'vitest'
import { inMotion, openBrowser, phoneSize, serveTrial } from '../browser'

let browser: Browser
let trial: Awaited<ReturnType<typeof serveTrial>>
beforeAll(async () => {
  ;[browser, trial] = await Promise.all([openBrowser(), serveTrial(inject('trial'))])
})
afterAll(() => Promise.all([browser?.close(), trial?.close()]))

interface Case {
  what: string
  /** scripts over `phones`, the phone of each page by name */
  steps: string[]
  stack: string[]
  heard?: unknown[]
}

const push = (from: string, to: string) => `phones['${from}'].navigator.push({ address: 'puppet?${to}' })`
const pop = (name: string) => `phones['${name}'].navigator.pop()`
const home = `phones['login-mv'].navigator.push({ address: 'components/main/main-mv' })`
const signedIn = [home, pop('login-mv')]
const openABC = [push('main-mv', 'a'), push('a', 'b'), push('b', 'c')]

const cases: Case[] = [
  {
    what: 'a pop closes the page that calls, wherever it lies, and once',
    steps: [home, `${pop('login-mv')}; ${pop('login-mv')}`],
    stack: ['main-mv'],
  },
  {
    what: 'a page that its closing uncovers appears; one between two that close together does not',
    steps: [...signedIn, ...openABC, 'heard.length = 0', `${pop('c')}; ${pop('b')}`],
    stack: ['main-mv', 'a'],
    heard: ['a appears'],
  },
  {
    what: 'pages that close each other by message are not shown in between',
    steps: [
      ...signedIn,
      ...openABC,
      `for (const [name, next] of [['b', 'a'], ['a', 'main-mv']]) {
         const channel = phones[name].channel('chain:' + name)
         channel.listen(() => { phones[name].navigator.pop(); phones[name].channel('chain:' + next).post('') })
       }
       heard.length = 0`,
      `${pop('c')}; phones.c.channel('chain:b').post('')`,
    ],
    stack: ['main-mv'],
    heard: ['main-mv appears'],
  },
  {
    what: 'a closed page may still open another in the same turn, but not later',
    steps: [...signedIn, push('main-mv', 'a'), `${pop('a')}; ${push('a', 'b')}`, push('a', 'c')],
    stack: ['main-mv', 'b'],
  },
  {
    what: 'closing all keeps home and what was pushed in the same turn',
    steps: [...signedIn, ...openABC, `${push('c', 'd')}; phones.c.navigator.finishAll()`],
    stack: ['main-mv', 'd'],
  },
  {
    what: 'going back to a view closes one page more than it says, but never home',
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
    what: 'the sign-in page leaves nobody beneath it',
    steps: [...signedIn, ...openABC, `phones.b.navigator.push({ address: 'login-mv' })`],
    stack: ['login-mv'],
  },
  {
    what: 'a page that closes the last one leads to sign-in',
    steps: [pop('login-mv')],
    stack: ['login-mv'],
  },
  {
    what: 'a tab appears when it is selected, not before, and when its host is seen again',
    steps: [
      ...signedIn,
      push('main-mv', 'a&tabs=t1,t2'),
      'phones.a.select(1)',
      push('t2', 'b'),
      `heard.push('—'); ${pop('b')}`,
    ],
    stack: ['main-mv', 'a'],
    heard: [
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
    what: 'an embedded page closes the page that holds it',
    steps: [...signedIn, push('main-mv', 'a&tabs=t1,t2'), pop('t2')],
    stack: ['main-mv'],
  },
  {
    what: 'a post reaches all others, in the same page too, but not the object that posted',
    steps: [
      ...signedIn,
      push('main-mv', 'a'),
      `heard.length = 0
       const hear = (who, channel) => { channel.listen(({ data }) => heard.push(who + ' ' + JSON.stringify(data))); return channel }
       const own = hear('own', phones.a.channel('x'))
       hear('same page', phones.a.channel('x'))
       hear('covered', phones['main-mv'].channel('x'))
       own.post({ n: 1 })`,
      `phones.a.channel('x').post(''); ${pop('a')}`,
    ],
    stack: ['main-mv'],
    heard: ['same page {"n":1}', 'covered {"n":1}', 'covered ""', 'main-mv appears'],
  },
  {
    what: 'what a page keeps is its own, however many there are of it',
    steps: [
      ...signedIn,
      push('main-mv', 'a&1'),
      push('main-mv', 'a&2'),
      `const make = () => ({})
       const [one, two] = [phones['a&1'], phones['a&2']]
       heard.splice(0, heard.length, one.perPage(make) === one.perPage(make), one.perPage(make) === two.perPage(make))`,
    ],
    stack: ['main-mv', 'a&1', 'a&2'],
    heard: [true, false],
  },
  {
    what: 'a closed page hears no event, its timers have stopped, its answers still arrive',
    steps: [
      ...signedIn,
      push('main-mv', 'a'),
      `heard.length = 0
       phones.a.after(20, () => heard.push('timer'))
       phones.a.storage.write('k', '').then(() => phones.a.storage.read('k')).then((answer) => heard.push(JSON.stringify(answer)))
       ${pop('a')}`,
      `phone.sim.raise('approval')`,
    ],
    stack: ['main-mv'],
    heard: ['main-mv appears', '{"result":"success","data":""}', 'main-mv approval'].sort(),
  },
]

/** Lasts until every page is drawn and nobody has heard anything for a while, however slow the machine is. */
const settled = `new Promise((resolve) => {
  let calm = 0
  let known = -1
  const look = () => {
    const still = !document.querySelector('.page:not(:has(h1))') && heard.length === known
    calm = still ? calm + 1 : 0
    known = heard.length
    if (calm < 5) setTimeout(look, 10)
    else resolve()
  }
  look()
})`

async function walk(page: Page, steps: string[]) {
  for (const step of steps) {
    await page.evaluate(`void (() => { ${step} })()`)
    await page.evaluate(settled)
  }
}

test.for(cases)('$what', async ({ steps, stack, heard }) => {
  const page = await browser.newPage(inMotion)
  await page.goto(trial.address)
  await page.waitForFunction(() => window.heard?.length)
  await page.evaluate(settled)
  await walk(page, steps)
  // What moves out is still drawn for a moment.
  await expect.poll(() => page.locator('.sheet > .page > h1').allTextContents()).toEqual(stack)
  if (heard) {
    const told = await page.evaluate(() => window.heard)
    // Answers and events meet in any order; where the order matters the case tells it.
    expect(heard.includes('main-mv approval') ? told.sort() : told).toEqual(heard)
  }
  await page.close()
})

const stackOf = (page: Page) => page.locator('.sheet:not(.leave) > .page > h1').allTextContents()

/** A page on home, with one more above it. */
async function openA(options: BrowserContextOptions = phoneSize, given?: Page): Promise<Page> {
  const page = given ?? (await browser.newPage(options))
  await page.goto(trial.address)
  await page.waitForFunction(() => window.heard?.length)
  await walk(page, [...signedIn, push('main-mv', 'a')])
  return page
}

test('a step back that is refused uses up none of the browser', async () => {
  const page = await openA(inMotion)
  await page.waitForSelector('.enter', { state: 'detached' })
  // One touch, good for one step.
  await page.click('h1:text-is("a")')
  const refusals = {
    moving: [
      'performance.now = () => 0; phones.a.navigator.push({ address: "puppet?b" })',
      'delete performance.now',
    ],
    busy: ['phones.b.native.progress.progress({ msg: "" })', 'phones.b.native.progress.dismiss()'],
    asked: ['void phones.a.alert({ message: "", ok: "好的" })', `document.querySelector('.ok').click()`],
  }
  for (const [why, [begin, end]] of Object.entries(refusals)) {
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

test('a page moves in and out over the one beneath, and takes no tap meanwhile', async () => {
  const page = await openA(inMotion)
  await page.waitForSelector('.enter', { state: 'detached' })
  // Time stands still: the movement lasts until it has been seen.
  await page.addStyleTag({ content: '.sheet { animation-duration: 1000s !important }' })
  await page.evaluate(`
    const later = setTimeout
    setTimeout = (run, ms) => ms > 200 ? 0 : later(run, ms)
    performance.now = () => 0
    addEventListener('click', () => heard.push('tap'))`)
  for (const [step, start] of [
    [push('a', 'b'), 'outside'],
    [pop('b'), 'inside'],
  ] as const) {
    await walk(page, [step])
    const moving = await page.evaluate(() =>
      document.getAnimations().map((animation) => {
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
  expect(await page.evaluate(() => window.heard)).not.toContain('tap')
  await page.close()
})

test('the second half of a double tap does not reach the page that the first has opened', async () => {
  const page = await openA({ ...phoneSize, hasTouch: true })
  await page.evaluate(`
    heard.length = 0
    addEventListener('click', ({ target }) => {
      heard.push(target.innerText)
      phones[target.innerText].navigator.push({ address: 'puppet?' + target.innerText + 'a' })
    })`)
  await page.dblclick('h1:text-is("a")')
  await page.waitForTimeout(350)
  const { x, y } = (await page.locator('h1:text-is("aa")').boundingBox())!
  const client = await page.context().newCDPSession(page)
  const finger = { touchStart: [{ x: x + 10, y: y + 10 }], touchEnd: [] }
  const start = Date.now() / 1000
  // The time is told with each: a slow machine makes no double tap of them.
  await Promise.all(
    (['touchStart', 'touchEnd', 'touchStart', 'touchEnd'] as const).map((type, at) =>
      client.send('Input.dispatchTouchEvent', {
        type,
        touchPoints: finger[type],
        timestamp: start + at * 0.05,
      }),
    ),
  )
  await page.evaluate(settled)
  // Two clicks meant as such are none.
  await page.click('h1:text-is("aaa")')
  await page.click('h1:text-is("aaaa")')
  expect(await page.evaluate(() => window.heard.filter((what) => !what.includes(' ')))).toEqual([
    'a',
    'aa',
    'aaa',
    'aaaa',
  ])
  await page.close()
})

test('what another window does with the session holds here too, and nobody goes on as somebody else', async () => {
  const context = await browser.newContext(phoneSize)
  const [one, two] = [await context.newPage(), await context.newPage()]
  await openA(phoneSize, one)
  await openA(phoneSize, two)
  const somebodyElse = (token: string) => `keepOnly(['token']); storage.write('token', '${token}')`
  for (const [what, change, stack] of [
    ['nobody was signed in', somebodyElse('T1'), ['main-mv', 'a']],
    ['the next session of the same person', `write('token', 'T2')`, ['main-mv', 'a']],
    ['a sign-out', 'keepOnly([])', ['elsewhere=out']],
    ['the same person comes back', `write('token', 'T3')`, ['main-mv']],
    ['somebody else', somebodyElse('T4'), ['elsewhere=in']],
    ['his session ends', `remove('token')`, ['elsewhere=in']],
    ['he comes back', `write('token', 'T5')`, ['elsewhere=in']],
  ] as const) {
    await one.evaluate(`{ const { storage } = phones['main-mv']; storage.${change} }`)
    await one.waitForTimeout(100)
    await expect.poll(() => stackOf(two), { message: what }).toEqual(stack)
    expect(await stackOf(one), what).toEqual(['main-mv', 'a'])
  }
  await context.close()
})

test.each([
  ['forbidden', `Object.defineProperty(window, 'localStorage', { get() { throw new Error('denied') } })`],
  ['full', `localStorage['page.k'] = 'old'; Storage.prototype.setItem = () => { throw new Error('full') }`],
])('where the browser’s storage is %s, the window remembers by itself', async (_, script) => {
  const context = await browser.newContext(phoneSize)
  await context.addInitScript(script)
  const page = await openA(phoneSize, await context.newPage())
  const answers = await page.evaluate(`(async () => {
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
  expect(answers).toEqual(['success', 'new', 'failed', 'failed'])
  await context.close()
})

test.each([
  ['puppet?a', 'a'],
  ['puppet%3Fa', 'a'],
  ['components%2Fmain%2Fmain-mv', 'main-mv'],
])('the phone starts at ?page=%s', async (address, name) => {
  const page = await browser.newPage(phoneSize)
  await page.goto(`${trial.address}?page=${address}`)
  await expect.poll(() => stackOf(page)).toEqual([name])
  await page.close()
})

test('Escape goes back after a click beside the phone too, but first empties the search there', async () => {
  const page = await openA({ ...phoneSize, viewport: { width: 1400, height: 900 } })
  await walk(page, [push('a', 'b')])
  await page.click('text=新消息')
  await page.keyboard.press('Escape')
  await expect.poll(() => stackOf(page)).toEqual(['main-mv', 'a'])
  await page.fill('input[type=search]', 'x')
  await page.keyboard.press('Escape')
  await expect.poll(() => page.inputValue('input[type=search]')).toBe('')
  expect(await stackOf(page)).toEqual(['main-mv', 'a'])
  await page.close()
})
