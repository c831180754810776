// Opens the fixture page that shows one widget, with functions to use the widget.
import type { Browser } from 'playwright-core'
import { phoneSize } from '../browser'

export async function openWidgetPage(browser: Browser, fixtures: { address: string }, platform = 'android') {
  const page = await browser.newPage(phoneSize)
  await page.addInitScript((chosen) => {
    localStorage.setItem('phone.simulated', JSON.stringify({ platform: chosen }))
  }, platform)
  await page.goto(`${fixtures.address}?page=widget`)
  await page.waitForFunction(() => 'mount' in window)
  const run = <T>(script: string) => page.evaluate<T>(script)
  const shownPage = page.locator('.page[data-page=widget]')
  // Storage operations complete in order. So when these have, the effects of earlier taps have reached the page.
  const settled = () => run(`phones.widget.storage.read('').then(() => phones.widget.storage.read(''))`)
  return {
    page,
    run,
    /** Shows the widget with this tag and these attributes. The same tag again changes the attributes of the widget. */
    mount: (tag: string, attributes: object = {}) => run(`mount('${tag}', ${JSON.stringify(attributes)})`),
    /** Sends the widget a message: calls the function that it exposes under this name. */
    send: (message: string, record: unknown = {}) => run(`widget().${message}(${JSON.stringify(record)})`),
    tap: (text: string) => page.getByText(text, { exact: true }).click(),
    tapPicture: (index: number) => shownPage.locator('img').nth(index).click(),
    /**
     * Returns the events since the last call, such as `onCancel {"index":2}`, and forgets them. Leaves out the events
     * "appears" and "disappears" of pages.
     */
    async takeEvents() {
      await settled()
      return run<string[]>(`events.splice(0).filter((event) => !/appears$/.test(event))`)
    },
    /** Returns the visible text of the widget, with single spaces. */
    async shownText() {
      await settled()
      return (await shownPage.innerText()).split(/\s+/).join(' ').trim()
    },
    countPictures: () => shownPage.locator('img').count(),
  }
}
