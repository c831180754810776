// A page that holds one widget, and what a test needs to handle it.
import type { Browser } from 'playwright-core'
import { phoneSize } from '../browser'

export async function openBench(browser: Browser, trial: { address: string }, platform = 'android') {
  const page = await browser.newPage(phoneSize)
  await page.addInitScript((chosen) => {
    localStorage.setItem('phone.simulated', JSON.stringify({ platform: chosen }))
  }, platform)
  await page.goto(`${trial.address}?page=bench`)
  await page.waitForFunction(() => 'place' in window)
  const run = <T>(script: string) => page.evaluate<T>(script)
  const shownPage = page.locator('.page[data-page=bench]')
  // The phone answers in the order that it was asked in: what a tap has set going has then reached the page.
  const settled = () => run(`phones.bench.storage.read('').then(() => phones.bench.storage.read(''))`)
  return {
    page,
    run,
    /** Gives the widget these attributes; another tag makes it anew. */
    place: (tag: string, attributes: object = {}) => run(`place('${tag}', ${JSON.stringify(attributes)})`),
    send: (message: string, record: unknown = {}) => run(`widget().${message}(${JSON.stringify(record)})`),
    tap: (text: string) => page.getByText(text, { exact: true }).click(),
    tapPicture: (at: number) => shownPage.locator('img').nth(at).click(),
    /** what the widget has reported since the last question */
    async heard() {
      await settled()
      return run<string[]>(`heard.splice(0).filter((what) => !/appears$/.test(what))`)
    },
    async shown() {
      await settled()
      return (await shownPage.innerText()).split(/\s+/).join(' ').trim()
    },
    pictures: () => shownPage.locator('img').count(),
  }
}
