// The built client with a sample server of its own, as a newcomer has it, and a person who uses it.
import { fileURLToPath } from 'node:url'
import type { Browser, BrowserContext, Page } from 'playwright-core'
import { listen, type Listening, type ListenOptions } from '../server/listen'
import { storageVersion } from '../src/shared/tables'
import { inMotion, openBrowser, phoneSize } from './browser'

/** `npm test` builds the client first; DIST names another build, as while one works on a test. */
export const built = process.env.DIST || fileURLToPath(new URL('../dist', import.meta.url))

export interface App {
  browser: Browser
  server: Listening
  /** A phone of its own: signed in as somebody, or fresh from the box. */
  phone(options?: PhoneOptions): Promise<Page>
  close(): Promise<void>
}

interface PhoneOptions {
  /** who is signed in, by the last digits of his number: "1001" is 13800001001; nobody without it */
  user?: string
  /** the page that is opened by its address; home or the sign-in page without it */
  page?: string
  platform?: 'android' | 'iOS'
  appName?: string
  /** pages, boxes and wheels are seen moving */
  moves?: boolean
}

/**
 * Answers as many a company's own server writes them: codes as numbers, amounts as "1,340.00", answers as "True". Some
 * roads always have such a server, and with OTHER_SERVER=1 all have.
 */
export const asOthersWrite = (answer: object): unknown =>
  JSON.parse(
    JSON.stringify(answer, (name, value: unknown) => {
      // What was granted says something else as a number than as a text.
      if (name === 'realTravelAllewanAmount') return value
      if (typeof value === 'boolean') return value ? 'True' : 'False'
      if (typeof value === 'number')
        return Number.isInteger(value)
          ? value.toLocaleString('en-US', { minimumFractionDigits: 2 })
          : String(value)
      return typeof value === 'string' && String(Number.parseFloat(value)) === value ? Number(value) : value
    }),
  )

/** A run may go on past midnight. The server's day waits for it: what a page was opened for can still be had. */
function oneDay(): () => Date {
  const end = new Date().setHours(23, 59, 59, 0)
  return () => new Date(Math.min(Date.now(), end))
}

export async function startApp(options: ListenOptions = {}): Promise<App> {
  const write = process.env.OTHER_SERVER ? asOthersWrite : undefined
  const [browser, server] = await Promise.all([
    openBrowser(),
    listen({ static: built, now: oneDay(), write, ...options }),
  ])
  return {
    browser,
    server,
    async phone({ user, page: address, moves, ...simulated }: PhoneOptions = {}) {
      const context = await browser.newContext(moves ? inMotion : phoneSize)
      context.setDefaultTimeout(20_000)
      const page = await context.newPage()
      await context.addInitScript(chooseWithinTaps)
      await remember(context, { 'phone.simulated': JSON.stringify(simulated) })
      if (user) {
        await remember(context, {
          'page.token': server.world.sessions.open(`u-${user}`),
          'phone.records': storageVersion.version,
        })
        // The workbench loads what every page wants to know of its user.
        await page.goto(`${server.address}/?page=components/main/business`)
        await page.waitForFunction(() => localStorage['page.code'] && localStorage['page.userID'])
      }
      await page.goto(address ? `${server.address}/?page=${address}` : server.address)
      return page
    },
    close: async () => void (await Promise.all([browser.close(), server.close()])),
  }
}

/** Reads the world once what was due has happened in it: the server looks at its clock at requests alone. */
export function inTime<Value>({ server }: App, read: () => Value): () => Value {
  return () => {
    server.world.later.catchUp()
    return read()
  }
}

const ofEachApplication =
  /^((apply|check)\w+|(matter|loan|reim)(No|Status)|(trip|record)Id|relatedNo|lastApply)$/
/** What a form has entered, as the server holds it: without what every application gets anew. */
export const entered = (row: object) =>
  JSON.parse(
    JSON.stringify(row, (name, value: unknown) => (ofEachApplication.test(name) ? undefined : value)),
  ) as Record<string, unknown>

/** As on an iPhone: a chooser opens only while the browser still handles the tap, before any message has come. */
function chooseWithinTaps(): void {
  let isTapped = false
  const { port1, port2 } = new MessageChannel()
  port1.addEventListener('message', () => (isTapped = false))
  port1.start()
  const begin = () => {
    isTapped = true
    port2.postMessage(0)
  }
  addEventListener('click', begin, true)
  const { click } = HTMLInputElement.prototype
  HTMLInputElement.prototype.click = function () {
    if (isTapped || this.type !== 'file') click.call(this)
  }
}

/** Writes into the browser's storage before the first page runs; what a page writes later stays. */
const remember = (context: BrowserContext, entries: Record<string, string>) =>
  context.addInitScript((given) => {
    if (window !== window.top) return
    for (const [key, value] of Object.entries(given)) localStorage[key] ??= value
  }, entries)
