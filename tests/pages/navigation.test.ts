// How pages open, close and hear each other. Each step of a case is one turn of the phone.
import { afterAll, beforeAll, expect, test } from 'vitest'
import type { Browser, Page } from 'playwright-core'
import { openBrowser, phoneSize, serveTrial } from '../browser'

let browser: Browser
let trial: Awaited<ReturnType<typeof serveTrial>>
beforeAll(async () => {
  ;[browser, trial] = await Promise.all([openBrowser(), serveTrial()])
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
       heard.splice(0, heard.length, one.own(make) === one.own(make), one.own(make) === two.own(make))`,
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
  const page = await browser.newPage(phoneSize)
  await page.goto(trial.address)
  await page.waitForFunction(() => window.heard.length)
  await page.evaluate(settled)
  await walk(page, steps)
  expect(await page.locator('.sheet > .page > h1').allTextContents()).toEqual(stack)
  if (heard) {
    const told = await page.evaluate(() => window.heard)
    // Answers and events meet in any order; where the order matters the case tells it.
    expect(heard.includes('main-mv approval') ? told.sort() : told).toEqual(heard)
  }
  await page.close()
})
