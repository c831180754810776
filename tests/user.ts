// What a user does with the page in front of him, and what he is told.
import type { Page } from 'playwright-core'
import { addDays, dayText } from '../src/shared/utils/dates'

/** The page on top, once nothing moves any more; what lies beneath takes no taps. */
export const top = (page: Page) => page.locator('.sheet:not([inert], .enter, :has(~ .leave))')

/** Taps a text, once it is there and nothing keeps the phone busy. */
export async function tap(page: Page, text: string): Promise<void> {
  await waitForIdle(page)
  await top(page).getByText(text, { exact: true }).filter({ visible: true }).first().click()
}

export const waitForText = (page: Page, text: string) =>
  top(page).getByText(text, { exact: true }).first().waitFor()

/** Ticks a record in a list, known by a text of its row. */
export async function tick(page: Page, text: string): Promise<void> {
  await waitForIdle(page)
  await top(page).locator('article', { hasText: text }).first().locator('.check').click()
}

/** A picture of a single point, as base64. */
export const point =
  'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg=='

/** Waits until a page, known by the end of its address, is seen. */
export const waitForPage = (page: Page, address: string) =>
  top(page).locator(`[data-page$="${address}"]`).waitFor()

/** What the page tells beside these labels. An amount is told by its value, however it is written. */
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

/** The cards of a list that tell this. */
export const cards = (page: Page, text: string) =>
  top(page).locator('.card', { hasText: text }).filter({ visible: true })

/** What is marked as chosen on the page, or on the sheet that lies over it. */
export const marked = (page: Page) => () =>
  page
    .locator(':is([aria-selected=true], [aria-pressed=true], [aria-checked=true]):not([inert] *)')
    .filter({ visible: true })
    .evaluateAll((all: HTMLElement[]) =>
      all.map((one) => one.ariaLabel ?? one.innerText.trim().split('\n')[0]!),
    )

export const toast = (page: Page, text: string) => page.locator('.toasts').getByText(text).first().waitFor()

export const waitForIdle = (page: Page) => page.locator('.busy').waitFor({ state: 'detached' })

/** Presses a button of the box that lies over the page, and not of one that is just going. */
export const press = (page: Page, button: string) =>
  page
    .locator('.box:not(.box-leave-active, [inert])')
    .getByRole('button', { name: button, exact: true })
    .click()

/** How a company's server answers on a bad afternoon. */
export const busy = { body: '{"retCode":"500","retMsg":"系统繁忙，请稍后重试"}' }

/** Answers a question that the phone asks. */
export async function reply(page: Page, question: string, button: '确定' | '取消'): Promise<void> {
  await page.getByText(question, { exact: true }).waitFor()
  await press(page, button)
}

/** Fills a field, known by its label, or by its prompt where no other has that. */
export const fill = (page: Page, name: string, text: string) =>
  top(page).locator(`:is(input, textarea):is([aria-label="${name}"], [placeholder*="${name}"])`).fill(text)

/** Chooses what the open sheet offers. */
export const choose = (page: Page, text: string) =>
  page.getByRole('dialog').getByText(text, { exact: true }).filter({ visible: true }).first().click()

/** Takes what the wheels behind a row stand on, or another entry. */
export async function pick(page: Page, prompt: string, entry?: string): Promise<void> {
  await tap(page, prompt)
  if (entry) await choose(page, entry)
  await press(page, '确定')
}

/** Chooses who flies or stays, behind the row that asks for them. */
export async function bookFor(page: Page, prompt: '请选择乘机人员' | '请添加入住人', ...people: string[]) {
  await tap(page, prompt)
  for (const name of people) await tap(page, name)
  await tap(page, '完成')
}

/** Books an order on a project. */
export async function chooseProject(page: Page): Promise<void> {
  await tap(page, '项目')
  await tap(page, '项目八')
}

/** Waits until the form of a loan tells by when it is due: what goes out before that comes back. */
export const waitForRepayDate = (page: Page) =>
  top(page)
    .locator('.row', { hasText: '到期还款日', hasNotText: dayText(new Date()) })
    .waitFor()

/** Decides as an approver does: by his button, with his opinion. */
export async function decide(page: Page, button: string, opinion: string): Promise<void> {
  await tap(page, button)
  await page.locator('.box textarea').fill(opinion)
  await press(page, '确定')
}

/** Waits until what the phone has heard so far can be seen. */
export const nextFrame = (page: Page) =>
  page.evaluate(() => new Promise<void>((seen) => requestAnimationFrame(() => setTimeout(seen))))

/** The phone's own way back. */
export async function back(page: Page): Promise<void> {
  await waitForIdle(page)
  await top(page).waitFor()
  await page.keyboard.press('Escape')
  await nextFrame(page)
}

/** The phone sleeps until then: no timer runs meanwhile. */
export async function sleep(page: Page, until: Date | number): Promise<void> {
  await page.clock.setFixedTime(until)
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')))
}

/** Opens the page anew on a phone whose day lasts as long as the test, and counts days from it. */
export async function keepDay(page: Page, now = new Date()): Promise<(count: number) => string> {
  await page.clock.setFixedTime(now)
  // While a clock is set it stands at its very beginning for a moment, and a page that opens then keeps that day.
  await page.reload()
  return (count) => dayText(addDays(now, count))
}

/** What is asked for next costs 10 less than the server really wants: its price has changed since. */
export const outdate = (page: Page, operation: string, price: string) =>
  page.route(
    `**/${operation}`,
    async (route) => {
      const response = await route.fetch()
      const prices = new RegExp(`(?<="${price}":"?)\\d+(,\\d{3})*`, 'g')
      await route.fulfill({
        response,
        body: (await response.text()).replace(
          prices,
          (amount) => `${Number(amount.replaceAll(',', '')) - 10}`,
        ),
      })
    },
    { times: 1 },
  )

/** Another window of the same browser has changed a stored record. */
export const storeElsewhere = (page: Page, key: string, part: object) =>
  page.evaluate(
    ([key, part]) => {
      const record = JSON.parse(localStorage[`page.${key}`]) as object
      localStorage[`page.${key}`] = JSON.stringify({ ...record, ...part })
    },
    [key, part] as const,
  )

export const simulate = (page: Page, state: object) =>
  page.evaluate(`phone.sim.set(${JSON.stringify(state)})`)
