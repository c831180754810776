// Starts the built client with a sample server of its own, and opens it on simulated phones.
import { fileURLToPath } from 'node:url'
import type { Browser, BrowserContext, Page } from 'playwright-core'
import { dayFromNow } from '#domain/dates'
import { listen, type Listening, type ListenOptions } from '../server/listen'
import { storageVersion } from '../src/between-pages'
import { animatedPhone, openBrowser, phoneSize } from './browser'
import { chinaTime } from './user'

/** The folder of the built client. `npm test` builds it first; set DIST to test another build. */
export const clientFolder = process.env.DIST || fileURLToPath(new URL('../dist', import.meta.url))

export interface App {
  browser: Browser
  /** the sample server. `server.world.tables` has its data, and `server.injectFault` makes an operation fail. */
  server: Listening
  /** Opens the client on a new phone. Without `user`, this phone has stored no data yet. */
  phone(options?: PhoneOptions): Promise<Page>
  close(): Promise<void>
}

interface PhoneOptions {
  /** the signed-in user: "1001" is the one with the phone number 13800001001. By default nobody is signed in */
  user?: string
  /** the address of the page to open. By default the home page, or the sign-in page if nobody is signed in */
  page?: string
  platform?: 'android' | 'iOS'
  /** shows the animations of pages, boxes and wheels, which are off by default */
  animated?: boolean
  /** the phone's time zone, such as "America/New_York", by default that of this machine */
  timezoneId?: string
}

/**
 * Rewrites a response in the formats that many companies' servers use: codes as numbers, amounts as "1,340.00",
 * booleans as "True". Some end-to-end tests start the server with it, as `convertResponse`.
 */
export const formatLikeOtherServers = (response: object): unknown =>
  JSON.parse(
    JSON.stringify(response, (name, value: unknown) => {
      // Pages take the number 0 for an allowance that isn't set, and the text "0" for one of nothing.
      if (name === 'realTravelAllewanAmount') return value
      if (typeof value === 'boolean') return value ? 'True' : 'False'
      if (typeof value === 'number')
        return Number.isInteger(value)
          ? value.toLocaleString('en-US', { minimumFractionDigits: 2 })
          : String(value)
      return typeof value === 'string' && String(Number.parseFloat(value)) === value ? Number(value) : value
    }),
  )

/** Returns a clock that stops just before midnight in China, so that dates stay valid in a test that runs longer. */
function clockOfToday(): () => Date {
  const end = chinaTime(`${dayFromNow(0)} 23:59:59`).getTime()
  return () => new Date(Math.min(Date.now(), end))
}

export async function startApp(options: ListenOptions = {}): Promise<App> {
  const [browser, server] = await Promise.all([
    openBrowser(),
    listen({ static: clientFolder, now: clockOfToday(), ...options }),
  ])
  return {
    browser,
    server,
    async phone({ user, page: address, animated, timezoneId, ...simulated }: PhoneOptions = {}) {
      const context = await browser.newContext({ ...(animated ? animatedPhone : phoneSize), timezoneId })
      context.setDefaultTimeout(20_000)
      const page = await context.newPage()
      await context.addInitScript(chooseWithinTaps)
      await prefillStorage(context, { 'phone.simulated': JSON.stringify(simulated) })
      if (user) {
        await prefillStorage(context, {
          'page.token': server.world.sessions.open(`u-${user}`),
          'phone.records': storageVersion.version,
        })
        // The home page loads and stores the code tables and the user's data, which all pages need.
        await page.goto(server.address)
        await page.waitForFunction(() => localStorage['page.code'] && localStorage['page.userID'])
      }
      await page.goto(address ? `${server.address}/?page=${address}` : server.address)
      return page
    },
    close: async () => void (await Promise.all([browser.close(), server.close()])),
  }
}

/**
 * Returns a function that runs the server's due jobs, such as payments, and then reads a value. By itself the server
 * runs them only at the next request.
 */
export function afterDueJobs<Value>({ server }: App, read: () => Value): () => Value {
  return () => {
    server.world.later.catchUp()
    return read()
  }
}

const generatedFields =
  /^((apply|check)\w+|(matter|loan|reim)(No|Status)|(trip|record)Id|relatedNo|lastApply)$/
/** Returns the fields of an application that its form has filled in: without numbers, states and decisions. */
export const enteredFields = (row: object) =>
  JSON.parse(
    JSON.stringify(row, (name, value: unknown) => (generatedFields.test(name) ? undefined : value)),
  ) as Record<string, unknown>

/** Opens file choosers as an iPhone does: only while the browser handles the tap, and no longer in a later turn. */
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

/** Stores these entries in the browser each time a page is loaded. Entries that exist already keep their values. */
const prefillStorage = (context: BrowserContext, entries: Record<string, string>) =>
  context.addInitScript((values) => {
    if (window !== window.top) return
    for (const [key, value] of Object.entries(values)) localStorage[key] ??= value
  }, entries)
