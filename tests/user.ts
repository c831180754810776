// The actions of a user on a phone, and functions that wait for what the page shows. Texts must match exactly, unless a
// function says otherwise.
import type { Locator, Page } from 'playwright-core'
import { addDays, chinaNow, dayFromNow, dayText } from '#domain/dates'

/** Locates the top page: covered pages are inert. Matches nothing while a page opens or closes. */
export const top = (page: Page) => page.locator('.sheet:not([inert], .enter, :has(~ .leave))')

/** Taps a text on the top page, as soon as it is visible and the phone is no longer busy. */
export async function tap(page: Page, text: string): Promise<void> {
  await waitForIdle(page)
  await top(page).getByText(text, { exact: true }).filter({ visible: true }).first().click()
}

/** Taps two visible elements quickly, where they are now. The second tap doesn't wait if `second` moves meanwhile. */
export async function tapBoth(page: Page, first: Locator, second: Locator): Promise<void> {
  const { x, y, width, height } = (await second.boundingBox())!
  await first.click()
  await page.mouse.click(x + width / 2, y + height / 2)
}

/** Waits until the top page shows a text. */
export const waitForText = (page: Page, text: string) =>
  top(page).getByText(text, { exact: true }).first().waitFor()

/** Ticks the first record in a list whose row contains a text. */
export async function tick(page: Page, text: string): Promise<void> {
  await waitForIdle(page)
  await top(page).locator('article', { hasText: text }).first().locator('.check').click()
}

/** A PNG picture of one pixel, as base64. */
export const onePixelPicture =
  'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg=='

/** Waits until the page whose address ends like this is the top page, or the selected tab of the top page. */
export const waitForPage = (page: Page, address: string) =>
  top(page).locator(`[data-page$="${address}"]`).waitFor()

/**
 * Returns a function that reads the texts beside these labels on the top page, for `expect.poll`. An amount is returned
 * as a number, and a missing label as undefined.
 */
export const valuesOf =
  (page: Page, ...labels: string[]) =>
  async () => {
    const text = await top(page).innerText()
    return labels.map((label) => {
      const value = new RegExp(`^${label}[:：]?\\s+(.+)$`, 'm').exec(text)?.[1]?.trim()
      const [, amount] = /^￥?(\d+\.?\d*)$/.exec(value ?? '') ?? []
      return amount ? Number(amount) : value
    })
  }

/** Locates the visible cards of a list that contain a text. */
export const cards = (page: Page, text: string) =>
  top(page).locator('.card', { hasText: text }).filter({ visible: true })

/** Returns a function that reads the names of all selected elements, in an open sheet too, for `expect.poll`. */
export const selectedNames = (page: Page) => () =>
  page
    .locator(':is([aria-selected=true], [aria-pressed=true], [aria-checked=true]):not([inert] *)')
    .filter({ visible: true })
    .evaluateAll((all: HTMLElement[]) =>
      all.map((one) => one.ariaLabel ?? one.innerText.trim().split('\n')[0]!),
    )

/** Waits until a toast contains a text. */
export const toast = (page: Page, text: string) => page.locator('.toasts').getByText(text).first().waitFor()

/** Waits until the phone is no longer busy. */
export const waitForIdle = (page: Page) => page.locator('.busy').waitFor({ state: 'detached' })

/** Presses a button of the open box. Skips boxes that are closing. */
export const press = (page: Page, button: string) =>
  page
    .locator('.box:not(.box-leave-active, [inert])')
    .getByRole('button', { name: button, exact: true })
    .click()

/** The response of a server that is too busy. */
export const busyResponse = { body: '{"retCode":"500","retMsg":"系统繁忙，请稍后重试"}' }

/** Waits for a question of the phone and answers it. */
export async function reply(page: Page, question: string, button: '确定' | '取消'): Promise<void> {
  await page.getByText(question, { exact: true }).waitFor()
  await press(page, button)
}

/** Fills the field that has this label, or this text in its placeholder. Only one may match. */
export const fill = (page: Page, name: string, text: string) =>
  top(page).locator(`:is(input, textarea):is([aria-label="${name}"], [placeholder*="${name}"])`).fill(text)

/** Chooses an entry of the open sheet. */
export const choose = (page: Page, text: string) =>
  page.getByRole('dialog').getByText(text, { exact: true }).filter({ visible: true }).first().click()

/** Opens the wheels behind a row, and confirms the selected entry or another one. */
export async function pick(page: Page, prompt: string, entry?: string): Promise<void> {
  await tap(page, prompt)
  if (entry) await choose(page, entry)
  await press(page, '确定')
}

/** Chooses the passengers or guests of a booking. */
export async function chooseTravellers(
  page: Page,
  prompt: '请选择乘机人员' | '请添加入住人',
  ...people: string[]
) {
  await tap(page, prompt)
  for (const name of people) await tap(page, name)
  await tap(page, '完成')
}

/** Chooses a project for the costs of an order. */
export async function chooseProject(page: Page): Promise<void> {
  await tap(page, '项目')
  await tap(page, '项目八')
}

/** Waits until the loan form shows its repayment date. Submitted earlier, the form asks the user to check it again. */
export const waitForRepayDate = (page: Page) =>
  top(page)
    .locator('.row', { hasText: '到期还款日', hasNotText: dayFromNow(0) })
    .waitFor()

/** Presses a button of an approver, such as 同意, and confirms the decision with an opinion. */
export async function decide(page: Page, button: string, opinion: string): Promise<void> {
  await tap(page, button)
  await page.locator('.box textarea').fill(opinion)
  await press(page, '确定')
}

/** Waits until the page shows all that the phone has received so far. */
export const nextFrame = (page: Page) =>
  page.evaluate(() => new Promise<void>((seen) => requestAnimationFrame(() => setTimeout(seen))))

/** Presses the phone's Back button, as soon as the phone is no longer busy. */
export async function back(page: Page): Promise<void> {
  await waitForIdle(page)
  await top(page).waitFor()
  await page.keyboard.press('Escape')
  await nextFrame(page)
}

/** Returns the moment at which China's clock shows a time, such as "2026-03-10 09:30". */
export const chinaTime = (text: string) => new Date(`${text.replace(' ', 'T')}+08:00`)

/** Lets the phone sleep until a time. No timer runs meanwhile. */
export async function wakeAt(page: Page, until: Date | number): Promise<void> {
  await page.clock.setFixedTime(until)
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')))
}

/**
 * Stops the phone's clock, so that its day lasts as long as the test, and reloads the page. Returns a function that
 * returns the date a number of days later, such as "2026-03-10".
 */
export async function stopClock(page: Page, now = new Date()): Promise<(count: number) => string> {
  await page.clock.setFixedTime(now)
  // While the clock is being set, it shows 1970 for a moment. A page that opens then would keep that day.
  await page.reload()
  return (count) => dayText(addDays(chinaNow(now), count))
}

/**
 * Changes the text of the next response of an operation, as if the server's data had been different then. `operation` is
 * the end of its path.
 */
export const changeNextResponse = (page: Page, operation: string, change: (text: string) => string) =>
  page.route(
    `**/${operation}`,
    async (route) => {
      const response = await route.fetch()
      await route.fulfill({ response, body: change(await response.text()) })
    },
    { times: 1 },
  )

/** Lowers the prices in the next response by 10. `price` is the name of their field. See `changeNextResponse`. */
export function lowerNextPrices(page: Page, operation: string, price: string) {
  const prices = new RegExp(`(?<="${price}":"?)\\d+(,\\d{3})*`, 'g')
  const lower = (amount: string) => `${Number(amount.replaceAll(',', '')) - 10}`
  return changeNextResponse(page, operation, (text) => text.replace(prices, lower))
}

/** Changes fields of a stored record, as another window of the same browser would. */
export const changeInOtherWindow = (page: Page, key: string, part: object) =>
  page.evaluate(
    ([key, part]) => {
      const record = JSON.parse(localStorage[`page.${key}`]) as object
      localStorage[`page.${key}`] = JSON.stringify({ ...record, ...part })
    },
    [key, part] as const,
  )

/** Changes the state of the simulated phone, for example `{ online: false }`. */
export const simulate = (page: Page, state: object) =>
  page.evaluate(`phone.sim.set(${JSON.stringify(state)})`)
