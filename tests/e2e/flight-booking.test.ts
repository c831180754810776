// From the booking form to the ticket, its change and its refund.
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { addDays } from '../../server/clock'
import { afterDueJobs, formatLikeOtherServers } from '../app'
import { pageErrors } from '../browser'
import { useApp } from '../use-app'
import {
  back,
  busyResponse,
  changeInOtherWindow,
  changeNextResponse,
  chinaTime,
  chooseProject,
  chooseTravellers,
  lowerNextPrices,
  press,
  simulate,
  tap,
  toast,
  top,
  waitForIdle,
  waitForPage,
  waitForText,
} from '../user'

const app = useApp({ settings: { delay: 0 }, convertResponse: formatLikeOtherServers })

const orders = () => app.server.world.tables.flightOrders
const flights = (page: Page) => top(page).locator('.flight')
const total = (page: Page) => top(page).locator('.total').innerText()

/** Searches for a flight, and fills in its booking form. */
async function fillBooking(page: Page, people: string[], flight = 2) {
  await tap(page, '搜索')
  await waitForIdle(page)
  await flights(page).nth(flight).click()
  await tap(page, '预订')
  await chooseTravellers(page, '请选择乘机人员', ...people)
  await chooseProject(page)
}

/** Decides on the newest flight order or ticket change, which is the first in the approver's list. */
async function decide(approver: Page, decision: '同意' | '驳回') {
  await approver.goto(`${app.server.address}/?page=components/approval/approval-main`)
  const flightTasks = top(approver).getByText('飞机消费')
  await flightTasks.first().click()
  await tap(approver, decision)
  await approver.locator('.box textarea').fill('已核对')
  await press(approver, '确定')
  await waitForText(approver, '我的审批')
}

test('a booking whose response is lost becomes one order, and a ticket after its approval', async () => {
  const [booker, approver] = await Promise.all([
    app.phone({ user: '1001', page: 'components/order/fly-order' }),
    app.phone({ user: '1002' }),
  ])
  const errors = pageErrors(booker)
  const before = orders().length
  await fillBooking(booker, ['张三', '李四'])
  const withInsurance = await total(booker)
  await top(booker).locator('.check').click()
  await expect.poll(() => total(booker)).toBe(`￥ ${Number(withInsurance.slice(2)) - 60}`)
  await tap(booker, '下一步')
  await waitForText(booker, '确认信息')

  // After an update of the client, the page opens by its address.
  await booker.goto(`${app.server.address}/?page=components/order/order-confirm`)
  app.server.injectFault('flyOrderCreate', { status: 502, runFirst: true, times: 1 })
  await waitForText(booker, '提交审批')
  await waitForIdle(booker)
  await top(booker).getByText('提交审批').dblclick()
  await waitForText(booker, '申请提交中')
  expect(orders().length).toBe(before + 1)
  const order = orders().at(-1)!
  expect(order.passengers.map(({ name }) => name).sort()).toEqual(['张三', '李四'])
  // A reload doesn't open the submitted booking again, which would show an error.
  await booker.reload()
  await waitForPage(booker, 'main-mv')
  expect(await booker.locator('.toasts').innerText()).toBe('')

  await decide(approver, '同意')
  await booker.goto(`${app.server.address}/?page=components/order/order-detail?no=${order.orderNo}`)
  await waitForText(booker, '申请改签')
  expect(order.status).toBe('22')
  expect(errors.filter((error) => !error.includes('502'))).toEqual([])
  await Promise.all([booker.close(), approver.close()])
})

test('the chosen flight is booked at its current price', async () => {
  const page = await app.phone({ user: '1001', page: 'components/order/fly-order' })
  const refusal = { retCode: '400', retMsg: '航班已售完，请重新查询' }
  app.server.injectFault('flightCabinSearch', { body: JSON.stringify(refusal), times: 1 })
  await tap(page, '搜索')
  await waitForIdle(page)
  await flights(page).nth(5).click()
  await waitForText(page, refusal.retMsg)
  await back(page)
  await back(page)

  await lowerNextPrices(page, 'flightCabinSearch', 'parPrice')
  await fillBooking(page, ['陈十三'], 5)
  const old = await total(page)
  await changeInOtherWindow(page, 'flightseats', { dptTime: '00:01' })
  await tap(page, '下一步')
  await waitForText(page, '确认信息')
  expect(await top(page).innerText()).not.toContain('00:01')
  // The current price can't be loaded at first: the form stays open until it can.
  app.server.injectFault('flightCabinSearch', { ...busyResponse, times: 1 })
  await tap(page, '提交审批')
  await toast(page, '票价已变动，请重新查询')
  await toast(page, '系统繁忙，请稍后重试')
  await tap(page, '下一步')
  await tap(page, '提交审批')
  await expect.poll(() => total(page)).toBe(`￥ ${Number(old.slice(2)) + 10}`)
  await tap(page, '下一步')
  const sent = page.waitForRequest('**/order/createOrder')
  await tap(page, '提交审批')
  await waitForText(page, '申请提交中')
  // The insurance is valid from the departure to the arrival.
  const { depDate, depTime, arrDate, arrTime } = orders().at(-1)!.segment!
  const moment = (date: string, time: string) => `${date} ${time.slice(0, 2)}:${time.slice(2)}:00`
  const { linkPhone, pnrInfo } = (await sent).postDataJSON()
  expect(linkPhone).toBe('13800001001')
  expect(pnrInfo.insurances).toMatchObject([
    { name: '陈十三', beginDate: moment(depDate, depTime), endDate: moment(arrDate, arrTime) },
  ])
  await page.close()
})

test('a flight whose departure has moved is booked only after the user has seen the new time', async () => {
  const page = await app.phone({ user: '1001', page: 'components/order/fly-order' })
  const before = orders().length
  const departure = async () => /\d\d:\d\d/.exec(await top(page).innerText())![0]
  await changeNextResponse(page, 'flightCabinSearch', (text) =>
    text.replace(/(?<="dptTime":")\d\d:\d\d/, '23:58'),
  )
  await fillBooking(page, ['陈十三'], 6)
  expect(await departure()).toBe('23:58')
  await tap(page, '下一步')
  await tap(page, '提交审批')
  await toast(page, '航班时刻已变动，请重新查询')
  await toast(page, '航班信息已变动，请核对')
  await expect.poll(departure).not.toBe('23:58')
  const current = await departure()
  expect(orders().length).toBe(before)
  await tap(page, '下一步')
  await tap(page, '提交审批')
  await waitForText(page, '申请提交中')
  expect(orders().at(-1)!.segment!.depTime).toBe(current.replace(':', ''))
  await page.close()
})

test('a flight isn’t booked if the premium of its insurance has changed, or if it isn’t sold any more', async () => {
  const page = await app.phone({ user: '1001', page: 'components/order/fly-order' })
  const before = orders().length
  await lowerNextPrices(page, 'insurance/type/list', 'amount')
  await fillBooking(page, ['陈十三'], 4)
  const old = Number((await total(page)).slice(2))
  const expectChange = async (price: number) => {
    await tap(page, '下一步')
    await tap(page, '提交审批')
    await toast(page, '保险价格已变动，请核对后提交')
    await expect.poll(() => total(page)).toBe(`￥ ${price}`)
    expect(orders().length).toBe(before)
  }
  await expectChange(old + 10)
  await page.locator('.toasts p').first().waitFor({ state: 'detached' })
  app.server.injectFault('insuranceTypeList', { body: '{"retCode":"200","data":[]}' })
  await expectChange(old - 20)
  await tap(page, '下一步')
  await tap(page, '提交审批')
  await waitForText(page, '申请提交中')
  app.server.injectFault('insuranceTypeList', undefined)
  await page.close()
})

test('an order with insurance stays open while the phone is offline, and is then sent again', async () => {
  const page = await app.phone({ user: '1001', page: 'components/order/fly-order' })
  const before = orders().length
  await fillBooking(page, ['陈十三'], 3)
  await tap(page, '下一步')
  await waitForText(page, '确认信息')
  app.server.injectFault('flyOrderCreate', { status: 502, runFirst: true, times: 1 })
  app.server.injectFault('flyOrderQuery', { status: 502 })
  await tap(page, '提交审批')
  await toast(page, '结果未知，请在“我的订单”中查看')
  await simulate(page, { online: false })
  await tap(page, '提交审批')
  await toast(page, '无法连接服务器，请稍后重试')
  await simulate(page, { online: true })
  await tap(page, '提交审批')
  await waitForText(page, '申请提交中')
  expect(orders().length).toBe(before + 1)
  app.server.injectFault('flyOrderQuery', undefined)
  await page.close()
})

test('a booking above the travel standard needs a reason, and the approver may still reject it', async () => {
  const [booker, approver] = await Promise.all([
    app.phone({ user: '1001', page: 'components/order/fly-order' }),
    app.phone({ user: '1002' }),
  ])
  // 孙八 is within the standard when they are picked, and exceeds it when the order is sent.
  await changeNextResponse(booker, 'queryFrequentContacts', (text) =>
    text.replace(/(?<="overProf":"?)1/g, '0'),
  )
  await fillBooking(booker, ['孙八'])
  await tap(booker, '下一步')
  await tap(booker, '提交审批')
  await toast(booker, '请填写超标原因')
  await tap(booker, '下一步')
  await waitForText(booker, '孙八超出了消费标准')
  await top(booker).locator('textarea').fill(' ')
  await tap(booker, '提交')
  await toast(booker, '请输入超标原因')
  await top(booker).locator('textarea').fill('客户临时改期')
  await tap(booker, '提交')
  await tap(booker, '提交审批')
  await waitForText(booker, '申请提交中')
  const order = orders().at(-1)!
  expect(order.overProfDesc).toBe('客户临时改期')
  await decide(approver, '驳回')
  await booker.goto(`${app.server.address}/?page=components/order/order-detail?no=${order.orderNo}`)
  await waitForText(booker, '已驳回')
  await waitForText(booker, '已核对')
  await waitForText(booker, '孙八超标原因为客户临时改期')
  expect(await top(booker).getByText('申请改签').count()).toBe(0)
  await Promise.all([booker.close(), approver.close()])
})

test('one ticket of an order is changed and another refunded, each with its own fee', async () => {
  const page = await app.phone({ user: '1001', page: 'components/order/order-detail?no=F20241022' })
  const rechs = () => app.server.world.tables.rechs.filter(({ orderNo }) => orderNo === 'F20241022')
  // The fare depends on the day of the flight. Changing or refunding a reduced ticket costs a tenth of it.
  const fare = orders().find(({ orderNo }) => orderNo === 'F20241022')!.passengers[0]!.parPrice
  const fee = fare / 10
  await tap(page, '申请改签')
  await waitForText(page, '选择改签乘客')
  await tap(page, '申请改签')
  await toast(page, '请先选择改签乘客')
  await tap(page, '张三')
  await tap(page, '选择目标航班')
  await waitForIdle(page)
  // A double tap must open only one page of cabins: a second one would cover the form afterwards.
  await flights(page).nth(3).dblclick()
  await waitForIdle(page)
  await top(page).getByText('预订', { exact: true }).nth(1).click()
  await top(page).locator('textarea').fill('会议改期')
  await waitForText(page, '项目')
  await tap(page, '申请改签')
  await tap(page, '提交')
  await waitForText(page, '改签申请，系统正在处理')
  expect(rechs()).toMatchObject([{ kind: 'change', rechDesc: '会议改期', tickets: [{ oldFare: fare }] }])

  const order = 'components/order/order-detail?no=F20241022'
  const other = await app.phone({ user: '1001', page: order })
  await page.goto(`${app.server.address}/?page=${order}`)
  for (const window of [page, other]) {
    await tap(window, '申请退款')
    await waitForText(window, '选择退票乘客')
    await tap(window, '张三')
    await toast(window, '改签受理中，不能退款')
    await tap(window, '陈十三')
    await waitForText(window, `若现在退票，退票费预计需要：¥${fee}`)
  }
  await top(page).getByText('申请退票').dblclick()
  await waitForText(page, '退票申请，系统正在处理')
  const [taxes, insurance] = [70, 30]
  expect(rechs().slice(1)).toMatchObject([
    { kind: 'refund', tickets: [{ fee, amount: fare + taxes + insurance - fee }] },
  ])

  // The other window shows that this ticket has been refunded already.
  await tap(other, '申请退票')
  await toast(other, '陈十三的机票不能退票')
  await tap(other, '申请退票')
  await toast(other, '请先选择退款的乘客')
  await Promise.all([page.close(), other.close()])
})

test('a flight can’t be booked in the last hour, and the form asks before a late or a second booking', async () => {
  const page = await app.phone({ user: '1001', page: 'components/order/fly-order', platform: 'iOS' })
  const before = orders().length
  await fillBooking(page, ['陈十三'])
  await tap(page, '下一步')
  await waitForText(page, '确认信息')
  const departure = await page.evaluate(() => {
    const { deptDate, dptTime } = JSON.parse(localStorage['page.flightseats'])
    return `${deptDate} ${dptTime}`
  })
  const submit = () => tap(page, '提交审批')
  const submitBefore = async (minutes: number) => {
    await page.clock.setFixedTime(chinaTime(departure).getTime() - minutes * 60_000)
    await submit()
  }

  await submitBefore(60)
  await toast(page, '距离起飞时间不足一小时，不允许下单')
  await submitBefore(61)
  await page.getByText('距起飞时间仅有1小时1分钟，有误机风险，是否继续预订该航班?').waitFor()
  await press(page, '放弃预订')
  expect(orders().length).toBe(before)
  // The order may have arrived, so the last hour doesn't prevent a retry.
  app.server.injectFault('flyOrderCreate', { status: 502, runFirst: true, times: 1 })
  app.server.injectFault('flyOrderQuery', { status: 502, times: 2 })
  await submitBefore(61)
  await press(page, '继续预订')
  await toast(page, '结果未知，请在“我的订单”中查看')
  await submitBefore(59)
  await waitForText(page, '申请提交中')

  await back(page)
  await submitBefore(150)
  await page.getByText('陈十三已预订该航班，是否继续下单？').waitFor()
  await press(page, '取消下单')
  expect(orders().length).toBe(before + 1)
  await submit()
  await press(page, '继续下单')
  await waitForText(page, '申请提交中')
  expect(orders().length).toBe(before + 2)
  await page.close()
})

test('a flight is booked from the workbench, changed, and then refunded', async () => {
  const [booker, approver] = await Promise.all([
    app.phone({ user: '1001', page: 'components/main/main-mv', platform: 'iOS' }),
    app.phone({ user: '1002', platform: 'iOS' }),
  ])
  const errors = [pageErrors(booker), pageErrors(approver)]
  await tap(booker, '机 票')
  await fillBooking(booker, ['李四'], 4)
  await tap(booker, '下一步')
  await tap(booker, '提交审批')
  await waitForText(booker, '申请提交中')
  await decide(approver, '同意')
  await tap(booker, '我的订单')
  await tap(booker, '查看详情')
  await tap(booker, '退改签规则')
  await expect
    .poll(() => top(booker).innerText())
    .toMatch(/改签规则\s+起飞前每次收取票面价10%的改签费。\s+退票规则\s+起飞前每次收取票面价10%的退票费。/)
  await back(booker)

  await tap(booker, '申请改签')
  await waitForText(booker, '选择改签乘客')
  await tap(booker, '李四')
  await tap(booker, '选择目标航班')
  // The new flight is a day later, lands after midnight, and costs the full fare.
  await flights(booker).first().waitFor()
  await tap(booker, '后一天')
  await flights(booker).filter({ hasText: '23:10' }).click()
  await waitForIdle(booker)
  await top(booker).getByText('预订', { exact: true }).nth(1).click()
  await top(booker).locator('textarea').fill('会议改期')
  await waitForText(booker, '项目')
  await tap(booker, '申请改签')
  const sent = booker.waitForRequest('**/rech/change')
  await tap(booker, '提交')
  await waitForText(booker, '改签申请，系统正在处理')
  const { orderNo, segment } = orders().at(-1)!
  const { target } = app.server.world.tables.rechs.at(-1)!
  expect(target).toMatchObject({ depDate: addDays(segment!.depDate, 1), depTime: '2310', seatClass: 'Y' })
  expect(target).toMatchObject((await sent).postDataJSON().flights[0])
  await decide(approver, '同意')

  await booker.goto(`${app.server.address}/?page=components/order/order-detail?no=${orderNo}`)
  await waitForText(booker, '改签成功')
  await tap(booker, '申请退款')
  await waitForText(booker, '选择退票乘客')
  await tap(booker, '李四')
  await waitForText(booker, '改签后的机票价格(含机建+燃油)')
  await tap(booker, '申请退票')
  await waitForText(booker, '退票申请，系统正在处理')
  await expect.poll(afterDueJobs(app, () => app.server.world.tables.rechs.at(-1)!.state)).toBe('22')
  // The order's page is below in the page stack. It shows the refund that was submitted on top of it.
  await back(booker)
  await waitForText(booker, '选择退票乘客')
  await back(booker)
  await waitForText(booker, '退款成功')
  expect(errors).toEqual([[], []])
  await Promise.all([booker.close(), approver.close()])
})
