// A phone in New York, where it is still the evening of the old year. Its dates and times are China's nevertheless, like
// those of the server.
import type { Page } from 'playwright-core'
import { beforeAll, expect, test } from 'vitest'
import { useApp } from '../use-app'
import {
  cards,
  chinaTime,
  choose,
  chooseProject,
  chooseTravellers,
  stopClock,
  tap,
  toast,
  top,
  waitForPage,
  waitForText,
} from '../user'

const now = chinaTime('2027-01-01 09:45')
const app = useApp({ now: () => now })
let page: Page
beforeAll(async () => {
  page = await app.phone({ user: '1002', page: 'components/main/unopen', timezoneId: 'America/New_York' })
  await stopClock(page, now)
})

const open = (address: string) => page.goto(`${app.server.address}/?page=components/${address}`)

test('a flight that leaves in half an hour can’t be booked', async () => {
  await open('order/fly-order')
  await tap(page, '2027-01-02')
  await choose(page, '今天')
  await tap(page, '搜索')
  await top(page).locator('.flight', { hasText: '10:15' }).click()
  await tap(page, '预订')
  await chooseTravellers(page, '请选择乘机人员', '李四')
  await chooseProject(page)
  await tap(page, '下一步')
  await tap(page, '提交审批')
  await toast(page, '距离起飞时间不足一小时，不允许下单')
})

test('a room can be booked for today', async () => {
  await open('hotel/hotel-index')
  await tap(page, '查找酒店')
  await tap(page, '青禾酒店（中关村店）')
  await top(page).locator('.room').first().click()
  // The previous page has elements with the class `offer` too.
  await waitForPage(page, 'hotel/room-hotel')
  await top(page).locator('.offer').first().click()
  await tap(page, '最晚到店')
  await tap(page, '14:00')
  await chooseTravellers(page, '请添加入住人', '李四')
  await chooseProject(page)
  await tap(page, '提交订单')
  await waitForText(page, '恭喜！提交成功')
  expect(app.server.world.tables.hotelOrders.at(-1)).toMatchObject({
    arrivalDate: '2027-01-01',
    latestArrivalTime: '2027-01-01 14:00',
  })
})

test('a loan has to be repaid 30 days after today', async () => {
  await open('main/loan-apply')
  await waitForText(page, '2027-01-31')
})

test('我的审批 shows how long a flight can still be approved', async () => {
  await open('approval/approval-list')
  await expect
    .poll(() => cards(page, '飞机消费').first().getByRole('timer').getAttribute('aria-label'))
    .toBe('剩余14分00秒')
})
