// Booking hotel rooms, from the rate plan to the approver's decision.
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { operations } from '#domain/operations'
import { afterDueJobs, formatLikeOtherServers } from '../app'
import { pageErrors } from '../browser'
import { useApp } from '../use-app'
import {
  back,
  busyResponse,
  cards,
  changeInOtherWindow,
  chooseProject,
  chooseTravellers,
  fill,
  lowerNextPrices,
  press,
  reply,
  selectedNames,
  tap,
  toast,
  top,
  waitForIdle,
  waitForPage,
  waitForText,
} from '../user'

const app = useApp({ settings: { delay: 0 }, convertResponse: formatLikeOtherServers })

const platforms = ['android', 'iOS'] as const
const orders = () => app.server.world.tables.hotelOrders

/** Opens the booking form of a rate plan. The cheapest, plan 0, needs no guarantee; plan 1 always does. */
async function open(page: Page, plan: 0 | 1) {
  await tap(page, '查找酒店')
  await tap(page, '青禾酒店（中关村店）')
  await top(page).locator('.room').first().click()
  await waitForPage(page, 'hotel/room-hotel')
  await changeInOtherWindow(page, 'hotelList', { departureDate: '2099-12-31' })
  await top(page).locator('.offer').nth(plan).click()
  await waitForText(page, '预订酒店')
}
/** Chooses the arrival hour that is offered at any time of the day. */
async function chooseArrival(page: Page) {
  await tap(page, '最晚到店')
  await top(page).locator('.time', { hasText: '次日06:00' }).click()
}

test.for(platforms)('an order whose responses are lost is created once, on %s', async (platform) => {
  const page = await app.phone({ user: '1001', page: 'components/hotel/hotel-index', platform })
  const errors = pageErrors(page)
  const before = orders().length
  await lowerNextPrices(page, 'search_detail', 'totalRate')
  await open(page, 0)
  const submit = () => tap(page, '提交订单')
  /** Submits the form, waits for this validation error, and corrects the form. */
  const expectError = async (error: string, correct: (page: Page) => Promise<void>) => {
    await submit()
    await toast(page, error)
    await correct(page)
  }
  await expectError('请选择最晚到店时间', chooseArrival)
  await expectError('请至少添加1个入住人', () => chooseTravellers(page, '请添加入住人', '张三'))
  await expectError('请选择核算信息', chooseProject)
  const total = async () => Number((await top(page).locator('.total').innerText()).slice(1))
  const outdated = await total()
  await top(page).getByLabel('增加房间').click()
  await top(page).getByRole('status').getByText('2间').waitFor()
  await expectError('请至少添加2个入住人', () => top(page).getByLabel('减少房间').click())

  // The guest has a room in this hotel already, so the form asks first.
  await submit()
  await press(page, '取消下单')
  await submit()
  await press(page, '继续下单')
  await toast(page, '房价已变动，请重新查询')
  await expect.poll(total).toBe(outdated + 10)
  expect(orders().length).toBe(before)

  // The order is created, but its response is lost, and the list of orders can't be loaded.
  app.server.injectFault('hotelOrderCreate', { status: 502, runFirst: true, times: 1 })
  app.server.injectFault('hotelRecordMy', { status: 502, times: 1 })
  await top(page).getByText('提交订单').dblclick()
  await press(page, '继续下单')
  await toast(page, '结果未知，请在“我的订单”中查看')
  // The form must not ask about the order that the user has just sent.
  await submit()
  await waitForText(page, '酒店订单详情')
  expect(orders().length).toBe(before + 1)
  const order = orders().at(-1)!
  expect(order).toMatchObject({ rooms: 1, customers: [{ name: '张三' }], totalPrice: outdated + 10 })
  expect(order.contact.name).toBe('差旅服务台')

  for (const text of [order.elongOrderId, '共1晚', order.latestArrivalTime, '项目八'])
    await waitForText(page, text)
  await tap(page, '取消申请')
  await press(page, '确定')
  await toast(page, '取消成功')
  expect(order.status).toBe('8')
  expect(errors.filter((error) => !error.includes('502'))).toEqual([])
  await page.close()
})

test.for([
  ['the request is lost', false],
  // The server recognizes a retry by its content, and the client can't find out that the order exists.
  ['the response is lost', true],
] as const)(
  'an order is sent again as it was, though its contact loads in between: %s',
  async ([, isStored]) => {
    const page = await app.phone({ user: '1001', page: 'components/hotel/hotel-index' })
    app.server.injectFault('defaulContact', busyResponse)
    await open(page, 0)
    await chooseArrival(page)
    await tap(page, '请添加入住人')
    await top(page).getByText('护照').first().click()
    const chosen = ['陈十三', '陈十三 护照']
    await expect.poll(selectedNames(page)).toEqual(chosen)
    await tap(page, '完成')
    await chooseProject(page)
    // The guest's document is still selected when the picker is opened again.
    await top(page).locator('.row', { hasText: '入住人' }).click()
    await expect.poll(selectedNames(page)).toEqual(chosen)
    await tap(page, '完成')

    const before = orders().length
    app.server.injectFault('hotelOrderCreate', { status: 502, runFirst: isStored, times: 1 })
    app.server.injectFault('hotelRecordMy', isStored ? { status: 502 } : undefined)
    await tap(page, '提交订单')
    await reply(page, '未能获取联系人，是否继续提交？', '确定')
    await press(page, '继续下单')
    await toast(page, '结果未知，请在“我的订单”中查看')
    app.server.injectFault('defaulContact', undefined)
    await waitForIdle(page)
    await tap(page, '提交订单')
    await waitForText(page, '本次订单费用将由个人离店时至酒店前台支付')
    expect(orders().length).toBe(before + 1)
    app.server.injectFault('hotelRecordMy', undefined)
    await page.close()
  },
)

test('an order for the last room is sent again even if the room is sold out now', async () => {
  const page = await app.phone({ user: '1001', page: 'components/hotel/hotel-index' })
  await open(page, 0)
  await chooseArrival(page)
  await chooseTravellers(page, '请添加入住人', '张三')
  await chooseProject(page)
  const before = orders().length
  // The server has the order, but the client can't find out.
  app.server.injectFault('hotelOrderCreate', { status: 502, runFirst: true, times: 1 })
  app.server.injectFault('hotelRecordMy', { status: 502 })
  await tap(page, '提交订单')
  await press(page, '继续下单')
  await toast(page, '结果未知，请在“我的订单”中查看')
  app.server.injectFault('hotelDetail', { body: '{"retCode":"200","data":[]}' })
  await tap(page, '提交订单')
  await waitForText(page, '恭喜！提交成功')
  expect(orders().length).toBe(before + 1)
  for (const operation of ['hotelRecordMy', 'hotelDetail'] as const)
    app.server.injectFault(operation, undefined)
  await page.close()
})

test('the page stays blocked while the client looks for an order whose response was lost', async () => {
  const page = await app.phone({ user: '1002', page: 'components/hotel/hotel-index' })
  await open(page, 1)
  await chooseArrival(page)
  await chooseTravellers(page, '请添加入住人', '李四')
  await chooseProject(page)
  await tap(page, '下一步')
  await waitForText(page, '确认信息')
  const before = orders().length
  app.server.injectFault('hotelOrderCreate', { status: 502, runFirst: true, times: 1 })
  // The client loads this list twice: it looks for the order, and then for its state.
  app.server.injectFault('hotelRecordMy', { delay: 1000 })
  let lists = 0
  page.on('request', (request) => {
    if (request.url().endsWith(operations.hotelRecordMy.path)) lists++
  })
  await tap(page, '提交审批')
  await expect.poll(() => lists).toBe(2)
  await page.keyboard.press('Escape')
  await waitForText(page, '提交成功')
  expect(orders().length).toBe(before + 1)
  app.server.injectFault('hotelRecordMy', undefined)
  await page.close()
})

test('the form and the order have the tapped plan, even if a cheaper one has the same `ratePlanId`', async () => {
  const page = await app.phone({ user: '1001', page: 'components/hotel/hotel-index' })
  const cheapest = /"P0001"(.*?"roomTypeId":")/
  await page.route(`**${operations.hotelDetail.path}`, async (route) => {
    const response = await route.fetch()
    await route.fulfill({ response, body: (await response.text()).replace(cheapest, '"P0002"$1other-') })
  })
  await open(page, 1)
  await waitForText(page, '不可取消')
  await page.goto(`${app.server.address}/?page=components/hotel/hotel-confirm?planid=P0002&roomid=0001`)
  await chooseArrival(page)
  // 孙八 exceeds the travel standard on every day, others only when rooms are expensive.
  await chooseTravellers(page, '请添加入住人', '孙八')
  await chooseProject(page)
  await tap(page, '下一步')
  await fill(page, '超标原因', '会场就在酒店')
  for (const button of ['提交', '提交审批']) await tap(page, button)
  await press(page, '继续下单')
  await waitForText(page, '恭喜！提交成功')
  const { hotelRuleInfo, nightlyRates } = orders().at(-1)!
  expect(JSON.parse(hotelRuleInfo)).toMatchObject({
    dType: '到店付',
    dRule: '订单一经预订成功，不可变更/取消，如未入住将扣除第一晚房费作为违约金',
    dMoney: nightlyRates[0]!.member.toFixed(2),
  })
  await page.close()
})

/**
 * Adds a contact, and chooses it for the order. The panel beside the phone, which opens any page, needs a wide window.
 */
async function pickContact(page: Page, userId: string, name: string) {
  const contact = { contactName: name, contactMobile: '13900000000', firstLetter: 'H' }
  app.server.world.tables.contacts.push({ contactId: `hotel-${userId}`, userId, ...contact })
  const size = page.viewportSize()!
  await page.setViewportSize({ width: 1100, height: size.height })
  await page.getByLabel('搜索页面').fill('components/personal/contact?from=1')
  await page.keyboard.press('Enter')
  await tap(page, name)
  await page.setViewportSize(size)
}

test.for([
  { platform: 'iOS', decision: '驳回', status: '2' },
  { platform: 'android', decision: '同意', status: '5' },
] as const)(
  'an approver decides on a guaranteed order above the travel standard, on $platform: $decision',
  async ({ platform, decision, status }) => {
    const page = await app.phone({ user: '1006', page: 'components/hotel/hotel-index', platform })
    const errors = [pageErrors(page)]
    const before = orders().length
    await open(page, 1)
    await chooseArrival(page)
    await chooseTravellers(page, '请添加入住人', '孙八')
    await chooseProject(page)
    await pickContact(page, 'u-1006', '会务组')

    // The form can't be submitted without the reason.
    await tap(page, '下一步')
    await waitForText(page, '孙八超出了消费标准')
    await back(page)
    await tap(page, '下一步')
    await fill(page, '超标原因', '会场就在酒店')
    await tap(page, '提交')
    for (const text of ['确认信息', '有担保', '06:00', '孙八', '13900000000', '项目八'])
      await waitForText(page, text)
    await tap(page, '房间价格明细')
    await waitForText(page, '注:到店确认之后，担保金原路退还，若您未到店则担保金不予退还')
    expect(orders().length).toBe(before)
    const draft = await page.evaluate(() => localStorage['page.hotelConfirmInfo'] as string)

    // The order is created, but its response is lost, and the list can't be loaded. Neither this page nor the form
    // below it in the page stack may create a second order.
    app.server.injectFault('hotelOrderCreate', { status: 502, runFirst: true, times: 1 })
    app.server.injectFault('hotelRecordMy', { status: 502, times: 1 })
    await tap(page, '提交审批')
    await toast(page, '结果未知，请在“我的订单”中查看')
    if (platform === 'iOS') {
      await top(page).getByText('提交审批').dblclick()
      await waitForText(page, '提交成功')
    } else {
      await back(page)
      await tap(page, '下一步')
      await toast(page, '已提交成功')
      await waitForText(page, '酒店订单详情')
    }
    const order = orders().at(-1)!
    expect(draft).toContain(`"affiliateConfirmationId":"${order.no}"`)
    expect(order).toMatchObject({ status: '1', overProfDesc: '会场就在酒店', contact: { name: '会务组' } })
    if (platform === 'iOS') {
      // On iOS the confirmation page is still below the result page.
      await back(page)
      await tap(page, '提交审批')
      await waitForText(page, '提交成功')
    }
    expect(orders().length).toBe(before + 1)

    const pending = 'components/approval/approval-main?selected=tab0'
    const approver = await app.phone({ user: '1001', page: pending, platform })
    errors.push(pageErrors(approver))
    await cards(approver, '酒店消费').filter({ hasText: '孙八' }).click()
    const days = [order.arrivalDate, order.departureDate].map((date) => {
      const [, month, day] = date.split('-').map(Number)
      return `${month}月${day}日`
    })
    for (const text of ['审核支付', order.elongOrderId, ...days, '孙八超标原因为会场就在酒店'])
      await waitForText(approver, text)
    await approver.getByRole('timer').filter({ visible: true }).waitFor()
    await tap(approver, decision)
    await press(approver, '确定')
    await toast(approver, '操作成功')
    await expect.poll(() => cards(approver, '酒店消费').filter({ hasText: '孙八' }).count()).toBe(0)
    await expect.poll(afterDueJobs(app, () => order.status)).toBe(status)
    expect(errors.flat().filter((error) => !error.includes('502'))).toEqual([])
    await Promise.all([page.close(), approver.close()])
  },
)
