// Flight and hotel orders: decisions, cancellations, and the counts on the tabs.
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { PolicyState } from '#domain/codes/insurance'
import { ticketsPrice } from '../../server/flights/orders'
import { policiesPrice } from '../../server/insurance/policies'
import { pageErrors } from '../browser'
import { useApp } from '../use-app'
import {
  back,
  cards,
  chinaTime,
  decide,
  press,
  tap,
  toast,
  top,
  valuesOf,
  waitForIdle,
  waitForText,
  wakeAt,
} from '../user'

const app = useApp()

test('an approver rejects a flight, and the traveller can read the reason', async () => {
  const [approver, traveller] = await Promise.all([
    app.phone({ user: '1001', page: 'components/approval/approval-main?selected=tab0' }),
    app.phone({ user: '1008', page: 'components/personal/order/order-main?selected=tab0' }),
  ])
  const errors = [pageErrors(approver), pageErrors(traveller)]
  const order = app.server.world.tables.flightOrders.find(({ orderNo }) => orderNo === 'F20240201')!
  const opinion = '同一天上午有价格更低的直飞航班，请改订后重新提交'

  await waitForIdle(approver)
  const card = cards(approver, '飞机消费').filter({ hasText: '吴十' }).first()
  const timer = approver.getByRole('timer').filter({ visible: true })
  /** Lets the phone sleep until the order has only these seconds left. */
  const sleepUntil = (seconds: number) =>
    wakeAt(approver, chinaTime(order.createAt).getTime() + 15 * 60_000 - seconds * 1000)
  await sleepUntil(65)
  await expect.poll(() => card.getByRole('timer').getAttribute('aria-label')).toBe('剩余01分05秒')
  await card.click()
  for (const text of ['审核支付', order.liantuoOrderNo, '【申请】']) await waitForText(approver, text)
  await sleepUntil(9)
  await expect.poll(() => timer.getAttribute('aria-label')).toBe('剩余00分09秒')
  await sleepUntil(0)
  await timer.waitFor({ state: 'detached' })
  await decide(approver, '驳回', opinion)
  await expect.poll(() => order).toMatchObject({ status: '26', checkDesc: opinion })
  await expect.poll(() => cards(approver, '飞机消费').filter({ hasText: '吴十' }).count()).toBe(0)

  await waitForIdle(traveller)
  await traveller.reload()
  await waitForIdle(traveller)
  await cards(traveller, order.liantuoOrderNo).getByText('查看详情').click()
  await tap(traveller, opinion.slice(0, 20))
  await waitForText(traveller, opinion)
  expect(errors).toEqual([[], []])
  await Promise.all([approver.close(), traveller.close()])
})

/** Returns the number on a tab of the hotel orders. */
const badge = async (page: Page, tab: string) =>
  Number((await top(page).locator('nav').getByText(tab).first().innerText()).replace(/\D/g, ''))
const pendingCount = (page: Page) => badge(page, '待处理')

test('the count of pending hotel orders follows cancellations: on the order’s page, in the list, and after a lost response', async () => {
  const page = await app.phone({ user: '1001', page: 'components/personal/order/hotel-main-order' })
  const errors = pageErrors(page)
  // The text of the tab may already include its number.
  await top(page).locator('nav').getByText('待处理').first().click()
  await expect.poll(() => pendingCount(page)).toBeGreaterThan(1)
  await expect.poll(() => badge(page, '已确认')).toBeGreaterThan(0)
  const before = await pendingCount(page)
  const rows = cards(page, '取消预订')

  await waitForIdle(page)
  await rows.first().getByText('查看详情').click()
  await tap(page, '取消申请')
  await press(page, '取消')
  await tap(page, '取消申请')
  await press(page, '确定')
  await toast(page, '取消成功')
  await expect.poll(() => pendingCount(page), { message: 'from its page' }).toBe(before - 1)
  await expect.poll(() => rows.count()).toBe(before - 1)

  await page.route('**/cancel_order', async (route) => {
    await route.fetch()
    await route.abort()
  })
  await tap(page, '取消预订')
  await press(page, '确定')
  await expect.poll(() => pendingCount(page), { message: 'from the list' }).toBe(before - 2)
  await expect.poll(() => rows.count()).toBe(before - 2)
  await back(page)
  expect(errors.filter((error) => !error.includes('ERR_FAILED'))).toEqual([])
  await page.close()
})

test('a page offers only the actions that are still possible', async () => {
  const page = await app.phone({ user: '1001', page: 'components/main/main-mv' })
  const approver = await app.phone({ user: '1002', page: 'components/main/main-mv' })
  const views: [address: string, offered: string[], reader?: Page][] = [
    ['order/order-detail?no=F20241020', ['取消申请']],
    ['order/order-detail?no=F20241020&from=msg', []],
    // The first approver has already decided.
    ['order/order-detail?no=F20241107', []],
    ['order/order-detail?no=F20241022', ['申请改签', '申请退款']],
    // All of its tickets have been changed.
    ['order/order-detail?no=F20241103', ['申请退款']],
    ['order/change-approval?no=C20240201', ['驳回', '同意']],
    ['order/change-approval?no=C20240201&from=msg', []],
    ['hotel/order-approval?no=H20240201&from=1', ['驳回', '同意']],
    ['hotel/order-approval?no=H20240201&from=msg', []],
    ['hotel/order-detail?no=H20241005', ['取消申请']],
    ['hotel/order-detail?no=H20241005&from=msg', []],
    ['travel/travel-detail?no=T20240101', ['取消申请']],
    ['travel/travel-detail?no=T20240102', []],
    ['matter/matter-detail?no=S20240101', ['取消申请']],
    // The applicant has sent the address of the page to the approver.
    ['matter/matter-detail?no=S20240101', [], approver],
    ['travel/travel-detail?no=T20240101', [], approver],
    ['order/order-detail?no=F20241020', [], approver],
    ['insurance/ins-detail?no=B20241022-1', ['退款']],
    ['insurance/ins-detail?no=B20241025-1', []],
  ]
  for (const [address, offered, reader = page] of views) {
    await reader.goto(`${app.server.address}/?page=components/${address}`)
    await top(reader)
      .getByText(/(订单|申请单|保单)号|改签事由/)
      .first()
      .waitFor()
    await waitForIdle(reader)
    const buttons = top(reader).getByRole('button', { name: /^(取消申请|申请改签|申请退款|退款|驳回|同意)$/ })
    await expect.poll(() => buttons.allInnerTexts(), { message: address }).toEqual(offered)
  }
  await approver.close()
  expect(await valuesOf(page, '险种名称', '保费', '航班号', '航程')()).toEqual([
    '航空意外险',
    30,
    'XA1303',
    '北京-上海',
  ])

  // A policy can be refunded in the list, too.
  const policy = app.server.world.tables.policies.find(({ detailId }) => detailId === 'B20241022-1')!
  await page.goto(`${app.server.address}/?page=components/personal/order/ins-main-order`)
  const offer = cards(page, policy.detailId).getByText('申请退款')
  await offer.click()
  await press(page, '确定')
  await expect.poll(() => policy.insState).toBe(PolicyState.refunding)
  await expect.poll(() => offer.count()).toBe(0)
  await page.close()
})

test('a list keeps its loaded pages when the user returns, and drops orders that were handled elsewhere', async () => {
  const [owner, approver] = await Promise.all([
    app.phone({ user: '1001', page: 'components/personal/order/fly-main-order' }),
    app.phone({ user: '1002', page: 'components/approval/approval-main?selected=tab0' }),
  ])
  const rows = cards(owner, '查看详情')
  await rows.first().waitFor()
  await expect.poll(() => rows.count()).toBe(10)
  await rows.last().hover()
  await owner.mouse.wheel(0, 5000)
  await expect.poll(() => rows.count()).toBeGreaterThan(10)
  const [count, number] = [await rows.count(), await rows.last().getByText(/^LT/).innerText()]
  await rows.last().getByText('查看详情').click()
  await waitForText(owner, number)
  await back(owner)
  await waitForIdle(owner)
  await expect.poll(() => rows.count()).toBe(count)

  const { tables } = app.server.world
  const order = tables.flightOrders.find(({ orderNo }) => orderNo === 'F20241020')!
  const price = ticketsPrice(order) + policiesPrice(tables, order.orderNo)
  const waiting = cards(approver, '飞机消费').filter({ hasText: `￥${price}` })
  await waiting.click()
  await waitForText(approver, '同意')
  const card = rows.filter({ hasText: order.liantuoOrderNo }).filter({ hasText: `￥${price}` })
  await card.getByText('取消预订').click()
  await press(owner, '确定')
  await toast(owner, '取消成功')
  await decide(approver, '同意', '')
  await toast(approver, '该审批任务不存在或已处理')
  await back(approver)
  await expect.poll(() => waiting.count()).toBe(0)
  await Promise.all([owner.close(), approver.close()])
})
