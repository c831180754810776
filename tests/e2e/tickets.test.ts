// Flights on a bad connection, or handled in another window at the same time: what the user has seen is what is booked,
// and missing data loads later.
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { operations } from '#domain/operations'
import { delayResponse } from '../delay-response'
import { useApp } from '../use-app'
import {
  back,
  chooseProject,
  chooseTravellers,
  lowerNextPrices,
  reply,
  tap,
  toast,
  top,
  valuesOf,
  waitForIdle,
  waitForText,
} from '../user'

const app = useApp({ settings: { delay: 0 } })

const text = (page: Page) => () => top(page).innerText()
const flights = (page: Page) => top(page).locator('.flight')
const lost = { status: 502 }

test('a refund at an outdated amount is refused, and can be submitted once the new one is shown', async () => {
  const page = await app.phone({
    user: '1001',
    page: 'components/order/fly-change?no=F20241022&type=3',
    platform: 'iOS',
  })
  const amount = async () => Number(/预计可退款金额：￥(\d+)/.exec(await text(page)())?.[1])
  // A second tap deselects a passenger, who then keeps the ticket.
  for (const name of ['张三', '陈十三']) await tap(page, name)
  await expect.poll(amount).toBeGreaterThan(0)
  const both = await amount()
  await lowerNextPrices(page, 'rech/count', 'returnAmount')
  await tap(page, '陈十三')
  await expect.poll(amount).toBeLessThan(both)
  const old = await amount()
  await tap(page, '申请退票')
  await toast(page, '退款金额已变动，请核对后提交')
  await expect.poll(amount).toBe(old + 10)
  const feeRequests: string[] = []
  page.on('request', (request) => {
    if (request.url().endsWith(operations.flyRechCount.path)) feeRequests.push(request.postData() ?? '')
  })
  await tap(page, '申请退票')
  await waitForText(page, '退票申请，系统正在处理')
  expect(app.server.world.tables.rechs.at(-1)!.tickets).toMatchObject([{ amount: old + 10 }])
  // On an iPhone the Back button leads to the form, where the ticket can't be refunded a second time.
  await back(page)
  await tap(page, '申请退票')
  await toast(page, '请先选择退款的乘客')
  // Without a passenger the form requests no fee: a server may refuse that, and its message would cover the result.
  expect(feeRequests).toEqual([])
  await tap(page, '张三')
  await toast(page, '退款受理中')
  // The refund is the price of the ticket and of three insurance policies, minus the fee.
  await page.goto(`${app.server.address}/?page=components/order/order-detail?no=F20241022`)
  await tap(page, '张三')
  await tap(page, '本次应退款：')
  const rows = /原机票价格.*\s+￥(\d+)\s+原保险单价格\s+￥(\d+)\s+退票费\s+￥(\d+)\s+预计可退款金额\s+￥(\d+)/
  await expect.poll(text(page)).toMatch(rows)
  const [ticket = 0, premium = 0, fee = 0, total] = rows
    .exec(await text(page)())!
    .slice(1)
    .map(Number)
  expect([premium, ticket + premium - fee]).toEqual([90, total])
  await page.close()
})

test('declined insurance stays declined when the cabins are reloaded', async () => {
  const page = await app.phone({ user: '1001', page: 'components/order/fly-order' })
  await tap(page, '搜索')
  await waitForIdle(page)
  await flights(page).nth(2).click()
  const cabin = top(page).locator('.cabin').first()
  await cabin.locator('.summary').click()
  await cabin.getByText('航空意外险', { exact: true }).click()
  await expect.poll(() => cabin.innerText()).not.toContain('￥30 +')
  await tap(page, '预订')
  await chooseTravellers(page, '请选择乘机人员', '陈十三')
  await chooseProject(page)
  await tap(page, '下一步')
  const refusal = { retCode: '400', retMsg: '票价已变动，请重新查询' }
  app.server.injectFault('flyOrderCreate', { body: JSON.stringify(refusal), times: 1 })
  // The form reloads the price, and so does the page of cabins when it appears.
  const reloaded = () => page.waitForResponse('**/flightCabinSearch')
  await Promise.all([reloaded(), tap(page, '提交审批')])
  await waitForText(page, '下一步')
  await Promise.all([reloaded(), back(page)])
  await waitForIdle(page)
  await expect.poll(() => cabin.innerText()).toMatch(/含：机票$/m)
  await page.close()
})

test.for([
  { booking: 'an unchanged', guest: '陈十三' },
  { booking: 'a changed', guest: '李四', message: '之前的机票订单已提交成功，本次内容尚未提交' },
])('after a lost response, $booking booking creates no second order', async ({ guest, message }) => {
  const { flightOrders } = app.server.world.tables
  const before = flightOrders.length
  const page = await app.phone({ user: '1001', page: 'components/order/fly-order' })
  await tap(page, '搜索')
  await waitForIdle(page)
  await flights(page).nth(3).click()
  await tap(page, '预订')
  await chooseTravellers(page, '请选择乘机人员', guest)
  await chooseProject(page)
  await tap(page, '下一步')
  app.server.injectFault('flyOrderCreate', { ...lost, runFirst: true, times: 1 })
  app.server.injectFault('flyOrderQuery', { ...lost, times: 1 })
  await tap(page, '提交审批')
  await toast(page, '结果未知，请在“我的订单”中查看')
  await back(page)
  if (message) await top(page).locator('.check').click()
  await tap(page, '下一步')
  await tap(page, '提交审批')
  if (message) await reply(page, message, '确定')
  await waitForText(page, message ? '机票订单详情' : '提交成功')
  expect(flightOrders.length).toBe(before + 1)
  await page.close()
})

test('departure and arrival each have an airport, whose chosen name is shown if it can’t be loaded', async () => {
  const page = await app.phone({ user: '1001', page: 'components/order/fly-order' })
  const choose = async (side: string, search: string, airport: string) => {
    await tap(page, side)
    await top(page).locator('input').fill(search)
    await top(page).getByText(airport).last().click()
  }
  await choose('上海', '浦东', '浦东机场')
  await choose('广州', '大兴', '大兴机场')
  await waitForText(page, '大兴机场')
  app.server.injectFault('flyAirPortGet', lost)
  await tap(page, '搜索')
  await waitForIdle(page)
  // One flight of the day departs from 浦东机场, and another one lands at 大兴机场, but none does both.
  await waitForText(page, '没有查询条件的航班')
  await waitForText(page, '浦东机场')
  // The name of the city is requested again.
  app.server.injectFault('flyAirPortGet', undefined)
  await expect.poll(text(page)).toContain('上海')
  await back(page)
  await choose('大兴机场', '北京', '所有机场')
  await tap(page, '搜索')
  await expect.poll(() => flights(page).count()).toBe(1)
  await page.close()
})

test('a ticket can be changed even if its airports can’t be loaded, and the flights can be filtered by class', async () => {
  app.server.injectFault('flyCodeGet', lost)
  const page = await app.phone({ user: '1001', page: 'components/order/fly-change?no=F20241022&type=2' })
  await tap(page, '选择目标航班')
  await expect.poll(() => flights(page).count()).toBe(10)
  await expect.poll(() => top(page).locator('.strip').innerText()).toMatch(/￥\d+/)
  await tap(page, '筛选')
  await tap(page, '舱位')
  await tap(page, '头等舱')
  await tap(page, '确认')
  // The first and the last flight of the day have only economy class.
  await expect.poll(() => flights(page).count()).toBe(8)
  app.server.injectFault('flyCodeGet', {})
  await page.close()
})

test('a ticket change is complete even if its insurance and its airports fail to load at first', async () => {
  app.server.injectFault('flyCodeGet', { ...lost, times: 1 })
  app.server.injectFault('flyInsDetail', { ...lost, times: 1 })
  const page = await app.phone({
    user: '1001',
    page: 'components/order/change-approval?no=C20240201&from=msg',
  })
  await waitForText(page, '会议改到下午')
  await top(page).locator('.amount').first().click()
  await waitForText(page, '￥750')
  await waitForText(page, '￥990')
  await expect.poll(text(page)).toMatch(/首都机场T2\s+虹桥机场T1/)
  // The traveller sees the same amount.
  await page.goto(
    `${app.server.address}/?page=components/order/fly-change-detail?no=C20240201&from=msg&type=1`,
  )
  await expect.poll(valuesOf(page, '本次应付金额')).toEqual([450])
  await page.close()
})

test('the approver sees the cost of a change even if the server has no insurance for one of the tickets', async () => {
  // Set the fault only after the previous test's page has closed: that page requests insurance too.
  const page = await app.phone({ user: '1001', page: 'components/main/unopen' })
  app.server.injectFault('flyInsDetail', { body: '{"retCode":"400","retMsg":"没有保单"}', times: 1 })
  await page.goto(`${app.server.address}/?page=components/order/change-approval?no=C20240201&from=msg`)
  await waitForText(page, '会议改到下午')
  await top(page).locator('.amount').first().click()
  await waitForText(page, '￥960')
  await page.close()
})

test.for([
  ['a lost response', 502, 'has no applications', '{"retCode":"200","data":{"orderRechs":null}}'],
  ['a server error', 500, "can't be loaded", '{"retCode":"400","retMsg":"没有权限"}'],
] as const)(
  'after %s (%i) the outcome of a refund is unknown if the order %s',
  async ([, status, , body]) => {
    const page = await app.phone({ user: '1001', page: 'components/order/fly-change?no=F20241022&type=3' })
    await tap(page, '陈十三')
    await expect.poll(text(page)).toMatch(/预计可退款金额：￥\d/)
    app.server.injectFault('flyOrderRefund', { status, times: 1 })
    app.server.injectFault('flyOrderGet', { body, times: 1 })
    await tap(page, '申请退票')
    await toast(page, '结果未知，请在“我的订单”中查看')
    await page.close()
  },
)

/** Fills in the form for the change of a ticket. `cabin` is the index of the new flight's cabin. */
async function fillInChange(page: Page, cabin: number) {
  await waitForText(page, '选择改签乘客')
  await tap(page, '陈十三')
  await tap(page, '选择目标航班')
  await waitForIdle(page)
  await flights(page).nth(3).click()
  await waitForIdle(page)
  await top(page).getByText('预订', { exact: true }).nth(cabin).click()
  await top(page).locator('textarea').fill('会议改期')
}

/** Raises an amount in all fees that load from now on. */
const raiseFees = (page: Page, amount: string) =>
  page.route(`**${operations.flyRechCount.path}`, async (route) => {
    const response = await route.fetch()
    const raised = (await response.text()).replace(new RegExp(`(?<="${amount}":"?)(?=\\d)`, 'g'), '1')
    await route.fulfill({ response, body: raised })
  })

test('a change is sent again from a reopened form with its reason, but not at another cost', async () => {
  const page = await app.phone({ user: '1001', page: 'components/order/order-detail?no=F20241022' })
  app.server.injectFault('flyOrderChange', { status: 504, times: 2 })
  await tap(page, '申请改签')
  await fillInChange(page, 1)
  await waitForText(page, '项目')
  await tap(page, '申请改签')
  await tap(page, '提交')
  await toast(page, '结果未知，请在“我的订单”中查看')
  await back(page)

  await tap(page, '申请改签')
  await fillInChange(page, 1)
  await waitForText(page, '项目')
  // The form can't check whether the first request has arrived. The user confirms the costs, and the change is sent
  // again.
  app.server.injectFault('flyOrderGet', lost)
  const sent = page.waitForRequest(`**${operations.flyOrderChange.path}`)
  await tap(page, '申请改签')
  await tap(page, '提交')
  expect((await sent).postDataJSON()).toMatchObject({ changeReason: '会议改期' })
  await toast(page, '结果未知，请在“我的订单”中查看')
  await back(page)

  // Once the cost has changed, it isn't the same application any more.
  await raiseFees(page, 'payAmount')
  app.server.injectFault('flyOrderGet', undefined)
  await tap(page, '申请改签')
  await fillInChange(page, 1)
  await waitForText(page, '项目')
  app.server.injectFault('flyOrderGet', lost)
  let requests = 0
  page.on(
    'request',
    (request) => (requests += Number(request.url().endsWith(operations.flyOrderChange.path))),
  )
  await page.locator('.toasts p').first().waitFor({ state: 'detached' })
  await tap(page, '申请改签')
  await toast(page, '结果未知，请在“我的订单”中查看')
  expect(requests).toBe(0)
  app.server.injectFault('flyOrderGet', undefined)
  await page.close()
})

test('a refund is sent again only if its amount was on the screen at the tap', async () => {
  const { rechs } = app.server.world.tables
  const before = rechs.length
  const page = await app.phone({ user: '1001', page: 'components/order/fly-change?no=F20241022&type=3' })
  const refundable = /预计可退款金额：￥\d/
  await tap(page, '陈十三')
  await expect.poll(text(page)).toMatch(refundable)
  app.server.injectFault('flyOrderRefund', { status: 504, times: 1 })
  await tap(page, '申请退票')
  await toast(page, '结果未知，请在“我的订单”中查看')

  await page.reload()
  await waitForText(page, '陈十三')
  const releaseFees = await delayResponse(page, 'flyRechCount')
  await tap(page, '陈十三')
  // The amount loads while the form checks whether the first request has arrived.
  app.server.injectFault('flyOrderGet', { delay: 2000, times: 1 })
  await tap(page, '申请退票')
  await releaseFees()
  await expect.poll(text(page)).toMatch(refundable)
  await toast(page, '结果未知，请在“我的订单”中查看')
  expect(rechs.length).toBe(before)
  await page.close()
})

test('a ticket change is sent as the user has seen it, asks for its reason once, and is shown when it has arrived', async () => {
  const { rechs } = app.server.world.tables
  const before = rechs.length
  const page = await app.phone({ user: '1001', page: 'components/main/unopen' })
  const release = await delayResponse(page, 'accountConfig')
  await page.goto(`${app.server.address}/?page=components/order/fly-change?no=F20241022&type=2`)
  await fillInChange(page, 2)
  // The accounting rows load after the tap.
  await tap(page, '申请改签')
  await release()
  await toast(page, '表单内容已更新，请核对后提交')
  // The Back button closes the dialog with the costs, which opens again at the next tap.
  await tap(page, '申请改签')
  await waitForText(page, '本次应付金额')
  await back(page)
  await tap(page, '申请改签')
  await tap(page, '提交')
  await page.getByPlaceholder('请输入', { exact: true }).fill('没有其他舱位')
  app.server.injectFault('flyOrderChange', { status: 504, times: 1 })
  await tap(page, '提交')
  await toast(page, '结果未知，请在“我的订单”中查看')

  // Now it arrives, but the response is lost, and the order can't be loaded.
  app.server.injectFault('flyOrderChange', { ...lost, runFirst: true, times: 1 })
  app.server.injectFault('flyOrderGet', { ...lost, times: 3 })
  await tap(page, '申请改签')
  await expect.poll(() => rechs.length).toBe(before + 1)
  await tap(page, '申请改签')
  await waitForText(page, '机票订单详情')
  await page.close()
})
