// Hotel booking forms whose hour of arrival, price or rooms have changed while they were open.
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { chinaNow } from '#domain/dates'
import { operations } from '#domain/operations'
import { pageErrors } from '../browser'
import { useApp } from '../use-app'
import {
  back,
  busyResponse,
  chinaTime,
  choose,
  chooseProject,
  chooseTravellers,
  fill,
  press,
  reply,
  simulate,
  tap,
  toast,
  top,
  waitForIdle,
  waitForPage,
  waitForText,
  wakeAt,
} from '../user'

/** A Monday, so that no night has a weekend price. */
let now = chinaTime('2024-05-20 10:50')
const app = useApp({ settings: { delay: 0 }, now: () => now })

/** Opens the booking form of a rate plan, by its index. `onList` runs before the hotel is opened. */
async function openForm(
  room: string,
  plan: number,
  onList?: (page: Page) => Promise<unknown>,
): Promise<Page> {
  const page = await app.phone({ user: '1001', page: 'components/hotel/hotel-index' })
  await page.clock.setFixedTime(now)
  await page.reload()
  await waitForText(page, `${chinaNow(now).getUTCDate()}日`)
  await tap(page, '查找酒店')
  await onList?.(page)
  await tap(page, '青禾酒店（中关村店）')
  await top(page).locator('.room', { hasText: room }).click()
  await waitForPage(page, 'hotel/room-hotel')
  await top(page).locator('.offer').nth(plan).click()
  await waitForText(page, '预订酒店')
  return page
}
/** Changes the hotel's next response, as if the server had changed its price or terms since. */
const showEarlier = (current: RegExp, earlier: string) => (page: Page) =>
  page.route(
    `**${operations.hotelDetail.path}`,
    async (route) => {
      const response = await route.fetch()
      await route.fulfill({ response, body: (await response.text()).replace(current, earlier) })
    },
    { times: 1 },
  )

const arrive = (page: Page, hour: string) => top(page).locator('.time', { hasText: hour }).click()
async function fillIn(page: Page, guest = '张三') {
  await chooseTravellers(page, '请添加入住人', guest)
  await chooseProject(page)
}
const order = () => app.server.world.tables.hotelOrders.at(-1)!

test('the form asks again when the hour of arrival has passed or the price has risen', async () => {
  const page = await openForm('行政套房', 0, showEarlier(/(?<=:"?)620/g, '480'))
  const errors = pageErrors(page)
  await tap(page, '最晚到店')
  await arrive(page, '14:00')
  await fillIn(page)
  // The current terms and price can't be loaded at first: the form stays open until they can.
  app.server.injectFault('hotelDetail', { ...busyResponse, times: 3 })
  await tap(page, '提交订单')
  await press(page, '继续下单')
  await reply(page, '未能获取最新预订条件（可能已变动），是否继续提交？', '确定')
  await toast(page, '系统繁忙，请稍后重试')
  await tap(page, '提交订单')
  // The check of the new price against the travel standard fails, and is repeated when the order is sent again.
  app.server.injectFault('queryAllByApp', { status: 502, times: 1 })
  await press(page, '继续下单')
  await toast(page, '房价已变动，请重新查询')
  await waitForText(page, '￥620.00')

  now = chinaTime('2024-05-20 14:10')
  await page.clock.setFixedTime(now)
  await waitForText(page, '请选择最晚到店时间')
  await expect.poll(() => top(page).locator('.time').first().innerText()).toBe('18:00')
  await arrive(page, '18:00')
  await expect.poll(() => top(page).locator('[aria-pressed=true]').allInnerTexts()).toEqual(['18:00'])
  await tap(page, '提交订单')
  await waitForText(page, '张三超出了消费标准')
  await fill(page, '超标原因', '会场就在酒店')
  await tap(page, '提交')
  app.server.injectFault('hotelOrderCreate', { status: 502, times: 1 })
  await press(page, '继续下单')
  await toast(page, '结果未知，请在“我的订单”中查看')
  // The retry is sent at once: the user has already answered the questions.
  await tap(page, '提交订单')
  await waitForText(page, '您的酒店订单已经提交，系统正在处理')
  expect(order()).toMatchObject({
    totalPrice: 620,
    latestArrivalTime: '2024-05-20 18:00',
    overProfDesc: '会场就在酒店',
  })
  expect(errors.filter((error) => !error.includes('502'))).toEqual([])
  await page.close()
})

test('an order shows the same guarantee and cancellation rule as its form', async () => {
  now = chinaTime('2024-05-21 10:50')
  const page = await openForm('豪华双床房', 0)
  const summary = () => top(page).locator('.stay').first().innerText()
  await tap(page, '最晚到店')
  await arrive(page, '19:00')
  await waitForText(page, '下一步')
  await expect.poll(summary).toMatch(/不可取消\s+有担保[^]+免费变更\/取消,需在2024-05-20 17:59之前通知/)
  await arrive(page, '15:00')
  await expect.poll(summary).toMatch(/免费取消[^]+订单提交后可随时免费取消/)
  await fillIn(page)
  await tap(page, '提交订单')
  await press(page, '继续下单')
  await tap(page, '我的订单')
  await tap(page, '查看详情')
  await waitForText(page, order().elongOrderId)
  expect(await summary()).toContain('订单提交后可随时免费取消/变更。')
  expect(await top(page).getByText('有担保').count()).toBe(0)
  await page.close()
})

test('the list, the form and the order say 免费取消 only until the deadline', async () => {
  now = chinaTime('2024-05-21 17:50')
  const ordered = await openForm('高级大床房', 5)
  await tap(ordered, '最晚到店')
  await arrive(ordered, '次日06:00')
  await fillIn(ordered)
  for (const button of ['下一步', '提交审批']) await tap(ordered, button)
  await press(ordered, '继续下单')
  await tap(ordered, '我的订单')
  for (const [time, text] of [
    ['17:50', '免费取消'],
    ['18:00', '不可取消'],
  ] as const) {
    now = chinaTime(`2024-05-21 ${time}`)
    await ordered.clock.setFixedTime(now)
    await tap(ordered, '查看详情')
    await waitForText(ordered, text)
    await back(ordered)
    const page = await openForm('高级大床房', 5)
    await waitForText(page, text)
    await back(page)
    await waitForPage(page, 'hotel/room-hotel')
    expect(await top(page).locator('.plan').last().innerText()).toContain(text)
    await page.close()
  }
  await ordered.close()
})

const guaranteed = ['下一步', '提交审批']
const free = ['提交订单']
test.for([
  ['高级大床房', 1, /(?<="guaranteeRuleIds":")G1/g, '', '免费取消', free, '不可取消', guaranteed],
  ['高级大床房', 2, /FullNightCost/g, 'FirstNightCost', '第一晚房费', guaranteed, '全额房费', guaranteed],
  ['行政套房', 0, /(?<="paymentType":")Prepay/g, 'SelfPay', '到店付', free, '预付', free],
  ['行政套房', 1, /(?<="prepayRuleIds":")Y1/g, '', '免费取消', free, '不可取消', free],
] as const)(
  'a room isn’t booked if its terms have changed: %s, plan %i',
  async ([room, plan, current, earlier, seen, buttons, changed, newButtons]) => {
    now = chinaTime('2024-05-23 10:50')
    const page = await openForm(room, plan, showEarlier(current, earlier))
    const before = app.server.world.tables.hotelOrders.length
    await tap(page, '最晚到店')
    await arrive(page, '18:00')
    await fillIn(page, '李四')
    const terms = () => top(page).innerText()
    expect(await terms()).toContain(seen)
    for (const button of buttons) await tap(page, button)
    await press(page, '继续下单')
    await toast(page, '预订条件已变动，请核对后提交')
    await waitForText(page, '预订酒店')
    await expect.poll(terms).toContain(changed)
    expect(app.server.world.tables.hotelOrders.length).toBe(before)
    for (const button of newButtons) await tap(page, button)
    await press(page, '继续下单')
    await waitForText(page, '恭喜！提交成功')
    await page.close()
  },
)

test('a price that has changed at midnight, behind the box for the reason, isn’t sent', async () => {
  now = chinaTime('2024-05-20 23:58')
  const page = await openForm('行政套房', 0, showEarlier(/(?<=:"?)620/g, '600'))
  const before = app.server.world.tables.hotelOrders.length
  await tap(page, '最晚到店')
  await arrive(page, '次日06:00')
  await fillIn(page)
  await tap(page, '提交订单')
  await fill(page, '超标原因', '会场就在酒店')
  // The server's day ends a little later.
  await wakeAt(page, now.getTime() + 3 * 60_000)
  await waitForText(page, '￥620.00')
  await tap(page, '提交')
  await toast(page, '表单内容已更新，请核对后提交')
  expect(app.server.world.tables.hotelOrders.length).toBe(before)
  // The hours are still those of the booked night, and the chosen one is among them.
  const hours = top(page).locator('.time')
  expect(await hours.allInnerTexts()).toEqual(['次日04:00', '次日05:00', '次日06:00'])
  expect(await hours.and(page.locator('[aria-pressed=true]')).allInnerTexts()).toEqual(['次日06:00'])
  await wakeAt(page, chinaTime('2024-05-21 06:01'))
  await waitForText(page, '请选择最晚到店时间')
  await tap(page, '提交订单')
  await toast(page, '入住日期已过，请重新选择')
  await page.close()
})

test('a room for a past night can’t be booked if the reload at midnight has failed', async () => {
  now = chinaTime('2024-05-20 23:58')
  const page = await openForm('豪华双床房', 0)
  await back(page)
  await waitForPage(page, 'hotel/room-hotel')
  app.server.injectFault('hotelDetail', { status: 502, times: 1 })
  const reloaded = page.waitForResponse(`**${operations.hotelDetail.path}`)
  now = chinaTime('2024-05-21 00:03')
  await wakeAt(page, now)
  await reloaded
  await waitForIdle(page)
  await top(page).locator('.offer').first().click()
  await toast(page, '入住日期已过，请重新选择')
  await waitForPage(page, 'hotel/hotel-detail')
  await waitForText(page, '5月21日 周二')
  await page.close()
})

test('the form closes when the hotel has no rooms left', async () => {
  const page = await openForm('豪华双床房', 0)
  app.server.injectFault('hotelDetail', { body: JSON.stringify({ retCode: '200', data: [] }), times: 3 })
  now = chinaTime('2024-05-22 10:50')
  await page.clock.setFixedTime(now)
  await toast(page, '该房型已售完，请重新选择')
  await waitForPage(page, 'hotel/hotel-detail')
  await waitForText(page, '暂无房间信息')
  await page.close()
})

test('districts that failed to load can be loaded again, and Tab doesn’t leave their sheet', async () => {
  const page = await app.phone({ user: '1001', page: 'components/hotel/hotel-index' })
  await simulate(page, { location: { city: '北京市', lat: 39.92, lon: 116.46 } })
  await tap(page, '查找酒店')
  app.server.injectFault('hotelDistrict', { status: 502, times: 2 })
  await tap(page, '酒店位置')
  // Both kinds are requested at once. Wait until both have failed before loading one again.
  for (const kind of ['行政区', '商圈']) {
    await choose(page, kind)
    await page.getByRole('dialog').getByText('加载失败，点击重试').waitFor()
  }
  await choose(page, '加载失败，点击重试')
  await choose(page, '中关村')
  await back(page)
  await tap(page, '酒店位置')
  await waitForText(page, '1KM')
  await choose(page, '行政区')
  await choose(page, '海淀区')

  const isInSheet = () => page.evaluate(() => !!document.activeElement?.closest('[role=dialog]'))
  for (let step = 0; step < 30; step++) {
    await page.keyboard.press('Tab')
    expect((await isInSheet()) || (await page.evaluate(() => document.activeElement === document.body))).toBe(
      true,
    )
  }
  await choose(page, '确认')
  await tap(page, '青禾酒店（中关村店）')
  await waitForPage(page, 'hotel/hotel-detail')
  await page.close()
})

test('a city chosen on one tab of the home page is shown on the other, too', async () => {
  const page = await app.phone({ user: '1001' })
  const city = () => top(page).getByLabel('选择城市').filter({ visible: true }).innerText()
  await expect.poll(city).toBe('北京')
  await top(page).getByLabel('选择城市').filter({ visible: true }).click()
  await tap(page, '上海')
  await tap(page, '管理')
  await expect.poll(city).toBe('上海')
  await page.close()
})
