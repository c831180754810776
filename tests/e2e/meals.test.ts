// A restaurant is found, and paid by its code: once, whatever becomes of the answer.
import type { Page } from 'playwright-core'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { startApp, type App } from '../app'
import { pageErrors } from '../browser'
import { delayResponse } from '../delay-response'
import {
  back,
  choose,
  press,
  simulate,
  tap,
  toast,
  top,
  waitForIdle,
  waitForPage,
  waitForText,
} from '../user'

let app: App
beforeAll(async () => {
  app = await startApp()
})
afterAll(() => app?.close())

const amount = (page: Page) => top(page).getByPlaceholder('0.00')
const paid = () => app.server.world.tables.meals.length

/** Scans what stands at the cash desk of the first restaurant: 15 % off. */
async function scan(page: Page, discount = '8.5折优惠') {
  await waitForIdle(page)
  await top(page).getByLabel('扫码支付').click()
  await page.getByLabel('二维码内容').fill('PAY-M001')
  await press(page, '确定')
  await waitForPage(page, 'meal/pay')
  await waitForText(page, discount)
}
/** What the next scan finds; afterwards the shop has its own discount again. */
const offer = (zwbmkPosDiscount: number) =>
  app.server.behave('payQrcodeQuery', {
    body: JSON.stringify({ retCode: '200', data: { shopName: '晨光中餐厅', zwbmkPosDiscount } }),
    times: 1,
  })
async function confirm(page: Page, password = '246810') {
  await tap(page, '确定支付')
  await page.getByLabel('支付密码', { exact: true }).pressSequentially(password)
}

/** Hears at home that nobody knows what became of a payment: once he has read it, it isn't told again. */
async function hears(page: Page) {
  await page.getByText('支付结果未知，请在“我的订单”中查看').waitFor()
  await press(page, '确定')
  await expect.poll(() => page.evaluate(() => localStorage['page.sent-payment'] as unknown)).toBeUndefined()
}

test('restaurants without a number are all listed, and what they cook is asked for again at the tap', async () => {
  const page = await app.phone({ user: '1001', page: 'components/personal/edit' })
  await page.route('**/shop_manage/query', async (route) => {
    const response = await route.fetch()
    const answer = await response.json()
    for (const shop of answer.data.items) delete shop.shopId
    await route.fulfill({ response, json: answer })
  })
  app.server.behave('codeQuery', { status: 503, times: 1 })
  await page.goto(`${app.server.address}/?page=components/meal/main`)
  await top(page).locator('article').nth(9).waitFor()
  await top(page).getByLabel('商家名称或地址').fill('松间快餐')
  await page.keyboard.press('Enter')
  const names = top(page).locator('article .name')
  await expect.poll(() => names.allInnerTexts()).toEqual(['松间快餐店'])
  await tap(page, '全部分类')
  await choose(page, '日料')
  await page.close()
})

test.for(['android', 'iOS'] as const)('from the workbench to my order, on %s', async (platform) => {
  const page = await app.phone({ user: '1001', page: 'components/main/business', platform })
  const faults = pageErrors(page)
  let asked: object = {}
  page.on('request', (request) => {
    if (request.url().endsWith('shop_manage/query')) asked = request.postDataJSON()
  })
  const names = () => top(page).locator('article .name').allInnerTexts()
  await simulate(page, { location: { city: '北京市', lat: 39.92, lon: 116.46 } })
  await tap(page, '餐 饮')
  await waitForText(page, '244m')

  await tap(page, '附近')
  await choose(page, '2000米')
  await choose(page, '确认')
  await expect.poll(names).toHaveLength(4)
  await tap(page, '排序')
  await choose(page, '人均从高到低')
  await choose(page, '确认')
  await expect.poll(async () => (await names())[0]).toBe('晨光快餐店')
  expect(asked).toMatchObject({ meter: 2000, orderBy: 3, latitude: 39.92 })
  await tap(page, '全部分类')
  await choose(page, '日料')
  await choose(page, '确认')
  await expect.poll(names).toEqual(['晨光日料店'])

  // Another city has no radius around the phone; what is cooked there stays.
  await waitForIdle(page)
  await top(page).getByLabel('选择城市').click()
  await tap(page, '上海')
  await expect.poll(names).toEqual(['南山日料店', '晨光日料店'])
  expect(asked).toMatchObject({ areaCode: '310100', category: '03', orderBy: 3 })
  expect(asked).not.toHaveProperty('meter')
  await expect.poll(() => top(page).locator('.distance').allInnerTexts()).toEqual(['', ''])
  await tap(page, '附近')
  const near = page.getByRole('dialog').locator('[aria-pressed]')
  await expect.poll(() => near.count()).toBe(4)
  expect(await near.and(page.locator('[aria-pressed=true]')).allInnerTexts()).toEqual([])
  await back(page)

  await scan(page)
  const before = paid()
  for (const [typed, message] of [
    ['1.2.3', '请输入正确的金额'],
    ['0.00', '请先输入金额'],
  ]) {
    await amount(page).fill(typed!)
    await tap(page, '确定支付')
    await toast(page, message!)
  }
  await amount(page).fill('12.5')
  await waitForText(page, '-￥1.88')
  // Nobody waits for the shop to hear that he has mistyped.
  const release = await delayResponse(page, 'payQrcodeQuery')
  await confirm(page, '000000')
  await toast(page, '支付密码错误')
  await release()
  expect(paid()).toBe(before)
  await waitForIdle(page)
  // The button has the focus again, but no ring: nobody has come to it with Tab.
  const outline = (button: Element) => getComputedStyle(button).outlineStyle
  expect(await top(page).locator(':focus', { hasText: '确定支付' }).evaluate(outline)).toBe('none')
  // However quickly somebody taps, he is asked once.
  await top(page).getByText('确定支付').dblclick()
  await page.getByLabel('支付密码', { exact: true }).fill('246810')
  await waitForPage(page, 'meal/pay-done')
  await waitForText(page, '￥ 10.63')
  expect(paid()).toBe(before + 1)

  await tap(page, '我的订单')
  await tap(page, '查看详情')
  await waitForPage(page, 'meal/order-detail')
  for (const text of ['￥12.5', '￥10.63', app.server.world.tables.meals.at(-1)!.orderNo])
    await waitForText(page, text)
  await tap(page, '联系商家')
  await page.getByRole('dialog').getByText('010-00005001').waitFor()
  await back(page)
  await back(page)
  await waitForPage(page, 'order-main')
  await back(page)
  // One of the platforms is done with the payment; the other goes back through it.
  await waitForPage(page, platform === 'iOS' ? 'meal/pay-done' : 'main/business')
  await page.close()
  expect(faults.filter((fault) => !fault.includes('400'))).toEqual([])
})

test('a payment whose answer is lost is not made again', async () => {
  const page = await app.phone({ user: '1001', page: 'components/meal/main' })
  // Whoever could leave while the shop is looked up would find the payment over another page.
  const deliver = await delayResponse(page, 'payQrcodeQuery')
  const asked = page.waitForRequest((request) => request.postData() === 'PAY-M001')
  const scanned = scan(page)
  await asked
  await page.keyboard.press('Escape')
  await deliver()
  await scanned
  expect(await page.locator('[data-page$="meal/main"]').count()).toBe(1)

  for (const [status, bill] of [
    [502, '10'],
    [500, '11'],
  ] as const) {
    const before = paid()
    await amount(page).fill(bill)
    app.server.behave('qrcodePay', { status, runFirst: true, times: 1 })
    await confirm(page)
    await toast(page, '支付结果未知，请在“我的订单”中查看')
    await tap(page, '确定支付')
    await toast(page, '请先输入金额')
    expect(paid()).toBe(before + 1)
    await page.locator('.toasts > *').first().waitFor({ state: 'detached' })
  }

  // The phone throws the page away while a payment is on its way.
  const before = paid()
  await amount(page).fill('12')
  app.server.behave('qrcodePay', { noResponse: true, runFirst: true, times: 1 })
  await confirm(page)
  await expect.poll(paid).toBe(before + 1)
  await page.goto(app.server.address)
  await hears(page)
  await page.goto(`${app.server.address}/?page=components/meal/pay`)

  // So it is when his session ends before the answer comes: he hears of it once he is back.
  await amount(page).fill('13')
  const answer = await delayResponse(page, 'qrcodePay')
  await confirm(page)
  await expect.poll(paid).toBe(before + 2)
  const token = await page.evaluate(() => {
    const before = localStorage['page.token']
    delete localStorage['page.token']
    dispatchEvent(new StorageEvent('storage'))
    return before
  })
  await waitForPage(page, 'login-mv')
  await answer()
  await page.evaluate((token) => (localStorage['page.token'] = token), token)
  await page.goto(app.server.address)
  await hears(page)
  await page.goto(`${app.server.address}/?page=components/meal/pay`)

  await amount(page).fill('20')
  await confirm(page)
  await waitForText(page, '￥ 17.00')
  await back(page)
  await waitForPage(page, 'main/main-mv')
  await page.close()
})

test('what is paid is what was typed, at the discount that holds now', async () => {
  const page = await app.phone({ user: '1001', page: 'components/meal/main' })
  offer(0.4)
  await scan(page, '4折优惠')
  const password = page.getByLabel('支付密码', { exact: true })
  await amount(page).fill('0.01')
  await tap(page, '确定支付')
  await toast(page, '实付金额不能为0')
  expect(await password.count()).toBe(0)

  for (const [keys, text] of [
    ['.5', '0.5'],
    ['12.345', '12.34'],
    ['1..5', '1.5'],
  ] as const) {
    await amount(page).fill('')
    await amount(page).pressSequentially(keys)
    await expect.poll(() => amount(page).inputValue(), { message: keys }).toBe(text)
  }

  await amount(page).fill('10')
  await waitForText(page, '￥4.00')
  const before = paid()
  await confirm(page)
  await toast(page, '实付金额已变动，请核对后再支付')
  await waitForText(page, '￥8.50')
  expect(paid()).toBe(before)
  await confirm(page)
  await waitForText(page, '￥ 8.50')
  expect(paid()).toBe(before + 1)
  await page.close()
})
