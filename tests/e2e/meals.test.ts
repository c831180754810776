// Finding a restaurant, and paying with its code: only once, even if the response is lost.
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { pageErrors } from '../browser'
import { delayResponse } from '../delay-response'
import { useApp } from '../use-app'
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

const app = useApp()

const amount = (page: Page) => top(page).getByPlaceholder('0.00')
const countPayments = () => app.server.world.tables.meals.length

/** Scans the code of the first restaurant, which has a discount of 15 %. */
async function scan(page: Page, discount = '8.5折优惠') {
  await waitForIdle(page)
  await top(page).getByLabel('扫码支付').click()
  await page.getByLabel('二维码内容').fill('PAY-M001')
  await press(page, '确定')
  await waitForPage(page, 'meal/pay')
  await waitForText(page, discount)
}
/** Sets the discount that the next scan finds. Later requests find the shop's own again. */
const simulateDiscount = (zwbmkPosDiscount: number) =>
  app.server.injectFault('payQrcodeQuery', {
    body: JSON.stringify({ retCode: '200', data: { shopName: '晨光中餐厅', zwbmkPosDiscount } }),
    times: 1,
  })
async function confirm(page: Page, password = '246810') {
  await tap(page, '确定支付')
  await page.getByLabel('支付密码', { exact: true }).pressSequentially(password)
}

/** Closes the alert that the outcome of a payment is unknown. It isn't shown again. */
async function confirmUnknownPayment(page: Page) {
  await page.getByText('支付结果未知，请在“我的订单”中查看').waitFor()
  await press(page, '确定')
  await expect.poll(() => page.evaluate(() => localStorage['page.sent-payment'] as unknown)).toBeUndefined()
}

test('restaurants without an ID are all listed, and a tap loads missing categories again', async () => {
  const page = await app.phone({ user: '1001', page: 'components/personal/edit' })
  await page.route('**/shop_manage/query', async (route) => {
    const response = await route.fetch()
    const body = await response.json()
    for (const shop of body.data.items) delete shop.shopId
    await route.fulfill({ response, json: body })
  })
  app.server.injectFault('codeQuery', { status: 503, times: 1 })
  const failure = page.waitForResponse((response) => response.status() === 503)
  await page.goto(`${app.server.address}/?page=components/meal/main`)
  await failure
  await top(page).locator('article').nth(9).waitFor()
  await top(page).getByLabel('商家名称或地址').fill('松间快餐')
  await page.keyboard.press('Enter')
  const names = top(page).locator('article .name')
  await expect.poll(() => names.allInnerTexts()).toEqual(['松间快餐店'])
  await tap(page, '全部分类')
  await choose(page, '日料')
  await page.close()
})

test.for(['android', 'iOS'] as const)(
  'a restaurant is found, paid, and shown among the orders, on %s',
  async (platform) => {
    const page = await app.phone({ user: '1001', page: 'components/main/business', platform })
    const errors = pageErrors(page)
    let lastQuery: object = {}
    page.on('request', (request) => {
      if (request.url().endsWith('shop_manage/query')) lastQuery = request.postDataJSON()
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
    expect(lastQuery).toMatchObject({ meter: 2000, orderBy: 3, latitude: 39.92 })
    await tap(page, '全部分类')
    await choose(page, '日料')
    await choose(page, '确认')
    await expect.poll(names).toEqual(['晨光日料店'])

    // Another city ends the search around the phone. The category stays.
    await waitForIdle(page)
    await top(page).getByLabel('选择城市').click()
    await tap(page, '上海')
    await expect.poll(names).toEqual(['南山日料店', '晨光日料店'])
    expect(lastQuery).toMatchObject({ areaCode: '310100', category: '03', orderBy: 3 })
    expect(lastQuery).not.toHaveProperty('meter')
    await expect.poll(() => top(page).locator('.distance').allInnerTexts()).toEqual(['', ''])
    await tap(page, '附近')
    const near = page.getByRole('dialog').locator('[aria-pressed]')
    await expect.poll(() => near.count()).toBe(4)
    expect(await near.and(page.locator('[aria-pressed=true]')).allInnerTexts()).toEqual([])
    await back(page)

    await scan(page)
    const before = countPayments()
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
    // The error for a wrong password doesn't wait until the shop has been reloaded.
    const release = await delayResponse(page, 'payQrcodeQuery')
    await confirm(page, '000000')
    await toast(page, '支付密码错误')
    await release()
    expect(countPayments()).toBe(before)
    await waitForIdle(page)
    // The focus returns to the button, but without a ring: the user hasn't reached it with Tab.
    const outline = (button: Element) => getComputedStyle(button).outlineStyle
    expect(await top(page).locator(':focus', { hasText: '确定支付' }).evaluate(outline)).toBe('none')
    // A double tap asks for the password once, and the field keeps the focus.
    const { x, y } = (await top(page).getByText('确定支付').boundingBox())!
    await page.mouse.click(x + 9, y + 9)
    await page.locator('[aria-label=支付密码]:focus').waitFor()
    await page.mouse.down({ clickCount: 2 })
    await page.mouse.up({ clickCount: 2 })
    await page.keyboard.type('246810')
    await waitForPage(page, 'meal/pay-done')
    await waitForText(page, '￥ 10.63')
    expect(countPayments()).toBe(before + 1)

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
    // Android has closed the page of the payment; iOS shows it again.
    await waitForPage(page, platform === 'iOS' ? 'meal/pay-done' : 'main/business')
    if (platform === 'iOS') {
      // The payment page below doesn't keep the amount: another tap would pay again.
      await back(page)
      await waitForPage(page, 'meal/pay')
      expect(await top(page).getByLabel('付款金额').inputValue()).toBe('')
    }
    await page.close()
    expect(errors.filter((error) => !error.includes('400'))).toEqual([])
  },
)

test('a payment whose response is lost is not repeated', async () => {
  const page = await app.phone({ user: '1001', page: 'components/meal/main' })
  // The Back button is blocked while the shop loads. Otherwise the payment page would open on top of another page.
  const deliver = await delayResponse(page, 'payQrcodeQuery')
  const requested = page.waitForRequest((request) => request.postData() === 'PAY-M001')
  const scanned = scan(page)
  await requested
  await page.keyboard.press('Escape')
  await deliver()
  await scanned
  expect(await page.locator('[data-page$="meal/main"]').count()).toBe(1)

  for (const [status, bill] of [
    [502, '10'],
    [500, '11'],
  ] as const) {
    const before = countPayments()
    await amount(page).fill(bill)
    app.server.injectFault('qrcodePay', { status, runFirst: true, times: 1 })
    await confirm(page)
    await confirmUnknownPayment(page)
    await tap(page, '确定支付')
    await toast(page, '请先输入金额')
    expect(countPayments()).toBe(before + 1)
  }

  // The page is closed while a payment is pending.
  const before = countPayments()
  await amount(page).fill('12')
  app.server.injectFault('qrcodePay', { noResponse: true, runFirst: true, times: 1 })
  await confirm(page)
  await expect.poll(countPayments).toBe(before + 1)
  await page.goto(app.server.address)
  await confirmUnknownPayment(page)
  await page.goto(`${app.server.address}/?page=components/meal/pay`)

  // The session ends before the response arrives: the message is shown after the next sign-in.
  await amount(page).fill('13')
  const deliverPayment = await delayResponse(page, 'qrcodePay')
  await confirm(page)
  await expect.poll(countPayments).toBe(before + 2)
  const token = await page.evaluate(() => {
    const before = localStorage['page.token']
    delete localStorage['page.token']
    dispatchEvent(new StorageEvent('storage'))
    return before
  })
  await waitForPage(page, 'login-mv')
  await deliverPayment()
  await page.evaluate((token) => (localStorage['page.token'] = token), token)
  await page.goto(app.server.address)
  await confirmUnknownPayment(page)
  await page.goto(`${app.server.address}/?page=components/meal/pay`)

  await amount(page).fill('20')
  await confirm(page)
  await waitForText(page, '￥ 17.00')
  await back(page)
  await waitForPage(page, 'main/main-mv')
  await page.close()
})

test('a payment that the server refuses because the session has ended is not pending', async () => {
  const page = await app.phone({ user: '1001', page: 'components/meal/main' })
  const before = countPayments()
  await scan(page)
  await amount(page).fill('10')
  await tap(page, '确定支付')
  const password = page.getByLabel('支付密码', { exact: true })
  await password.waitFor()
  app.server.world.sessions.closeAll('u-1001')
  await password.pressSequentially('246810')
  await waitForPage(page, 'login-mv')
  expect(countPayments()).toBe(before)
  expect(await page.evaluate(() => localStorage['page.sent-payment'] as unknown)).toBeUndefined()
  await page.close()
})

test('the payment is the typed amount at the current discount', async () => {
  const page = await app.phone({ user: '1001', page: 'components/meal/main' })
  simulateDiscount(0.4)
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
    ['12,5', '12.5'],
    ['1,234.50', '1234.50'],
  ] as const) {
    await amount(page).fill('')
    await amount(page).pressSequentially(keys)
    await page.keyboard.press('Tab')
    await expect.poll(() => amount(page).inputValue(), { message: keys }).toBe(text)
  }

  // The user replaces the first digit.
  for (const [text, pay] of [
    ['1,234', '￥1293.60'],
    ['10,500', '￥12200.00'],
    ['2.5', '￥1.40'],
  ] as const) {
    await amount(page).fill(text)
    for (const key of ['Home', 'Delete', '3']) await amount(page).press(key)
    await waitForText(page, pay)
  }
  await amount(page).fill(',234')
  await tap(page, '确定支付')
  await toast(page, '请输入正确的金额(保留小数点后两位)')
  expect(await password.count()).toBe(0)

  await amount(page).fill('10')
  await waitForText(page, '￥4.00')
  const before = countPayments()
  await confirm(page)
  await toast(page, '实付金额已变动，请核对后再支付')
  await waitForText(page, '￥8.50')
  expect(countPayments()).toBe(before)
  await confirm(page)
  await waitForText(page, '￥ 8.50')
  expect(countPayments()).toBe(before + 1)
  await page.close()
})
