// Forms with outdated values: a date that has passed, or an option that the company has removed.
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { dayFromNow } from '#domain/dates'
import { useApp } from '../use-app'
import {
  changeInOtherWindow,
  chinaTime,
  pick,
  press,
  reply,
  stopClock,
  tap,
  toast,
  top,
  waitForIdle,
  waitForText,
  wakeAt,
} from '../user'

const app = useApp()

/** Replaces the names of a stored code table, so that codes are missing from it. */
const replaceNames = (page: Page, table: string, names: object) =>
  changeInOtherWindow(page, 'code', { [table]: names })

test('a resubmitted claim needs another nature if its own is gone, and is sent only with the amounts on the screen', async () => {
  const { claims, lines, staff } = app.server.world.tables
  const rejected = claims.find(({ reimNo }) => reimNo === 'R20240105')!
  Object.assign(rejected, { acntDeptId: 'd-closed', businessNature: 'n-dropped' })
  const page = await app.phone({
    user: '1001',
    page: `components/expense/expense-detail?no=${rejected.reimNo}`,
  })
  await tap(page, '重新填报')
  await waitForText(page, '报销申请')
  await waitForIdle(page)
  await tap(page, '提交')
  await toast(page, '请选择报销性质')
  await pick(page, '请选择报销性质')
  // The user has moved to another department.
  const me = staff.find(({ userId }) => userId === 'u-1001')!
  const { dept } = me
  me.dept = { deptId: 'd-31', deptName: '财务部' }
  // Some servers don't list the records of a rejected claim. One of these records has changed in another window.
  app.server.injectFault('consumeQueryByMonth', { body: '{"retCode":"200"}' })
  lines.find(({ lineId }) => lineId === rejected.reimLines[0]!.lineId)!.reimAmount = 1553
  app.server.injectFault('reimRefill', { status: 502, times: 2 })
  await tap(page, '提交')
  await reply(page, '未能获取最新消费记录（金额可能已变动），是否继续提交？', '取消')
  await tap(page, '提交')
  await toast(page, '消费记录已有变动，请核对后提交')
  await waitForText(page, '￥2866.00')
  await tap(page, '提交')
  await waitForText(page, '恭喜！提交成功')
  expect(claims.at(-1)).toMatchObject({
    lastApply: rejected.reimNo,
    acntDeptId: 'd-31',
    reimLines: { length: rejected.reimLines.length },
  })
  app.server.injectFault('consumeQueryByMonth', undefined)
  me.dept = dept
  await page.close()
})

test('a loan and a record need another kind if theirs no longer exists', async () => {
  const page = await app.phone({ user: '1001', page: 'components/main/loan-detail?no=L20240105' })
  await replaceNames(page, 'LOAN_USE', { '99': '其他借款' })
  await tap(page, '重新填报')
  await waitForText(page, '请选择借款类型')
  await waitForIdle(page)
  await tap(page, '提交')
  await toast(page, '请选择借款类型')

  await page.goto(`${app.server.address}/?page=components/consume/consume-list`)
  await replaceNames(page, 'REIM_ITEM', { '99': '其他' })
  app.server.injectFault('reimItem', { body: '{"retCode":"200","data":[]}' })
  await top(page).locator('article', { hasText: '快递费' }).first().click()
  await waitForText(page, '请选择消费类型')
  await tap(page, '保存')
  await toast(page, '请选择消费类型')
  await tap(page, '请选择消费类型')
  await toast(page, '暂无可选项')
  app.server.injectFault('reimItem', undefined)
  await page.close()
})

test('a flight change uses the user’s department if the order has none', async () => {
  const order = app.server.world.tables.flightOrders.find(({ orderNo }) => orderNo === 'F20241022')!
  const { acntDeptId } = order
  order.acntDeptId = ''
  const page = await app.phone({ user: '1001', page: 'components/main/unopen' })
  await page.evaluate(() => (localStorage['page.feepartInfo'] = '{"id":"d-31","name":"财务部"}'))
  await page.goto(`${app.server.address}/?page=components/order/fly-change?no=F20241022&type=2`)
  await waitForText(page, '产品部')
  order.acntDeptId = acntDeptId
  await page.close()
})

test('forms that are open at midnight move dates that the user hasn’t chosen to the new day', async () => {
  const page = await app.phone({ user: '1001', page: 'components/main/loan-apply' })
  const evening = chinaTime(`${dayFromNow(0)} 23:58`)
  const day = await stopClock(page, evening)
  const wake = (minutes: number) => wakeAt(page, evening.getTime() + minutes * 60_000)
  await tap(page, '请选择借款类型')
  await press(page, '确定')
  const days = () =>
    top(page)
      .locator('.row', { hasText: /程时间/ })
      .allInnerTexts()
  await expect.poll(days).toEqual([0, 0].map((count) => expect.stringContaining(day(count))))
  await tap(page, '返程时间')
  await press(page, '确定')
  await wake(5)
  await expect.poll(days).toEqual([1, 0].map((count) => expect.stringContaining(day(count))))

  await page.clock.setFixedTime(evening)
  await page.goto(`${app.server.address}/?page=components/hotel/hotel-index`)
  await top(page).getByText('今天').waitFor()
  const request = page.waitForRequest('**/domestic/search')
  await wake(5)
  await tap(page, '查找酒店')
  expect((await request).postDataJSON()).toMatchObject({ arrivalDate: day(1), departureDate: day(2) })
  await page.close()
})
