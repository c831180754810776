// Forms that time or the company has overtaken: what they were filled in with is over, or isn't offered any more.
import type { Page } from 'playwright-core'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { startApp, type App } from '../app'
import {
  keepDay,
  pick,
  press,
  sleep,
  storeElsewhere,
  tap,
  toast,
  top,
  waitForIdle,
  waitForText,
} from '../user'

let app: App
beforeAll(async () => {
  app = await startApp()
})
afterAll(() => app?.close())

/** The company takes a code from one of its tables. */
const drop = (page: Page, table: string, names: object) => storeElsewhere(page, 'code', { [table]: names })

test('a claim is filled in anew though its department and its nature are gone', async () => {
  const { claims, staff } = app.server.world.tables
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
  // Meanwhile he has moved to another department. A server may list free records only, without those of this claim.
  const me = staff.find(({ userId }) => userId === 'u-1001')!
  const { dept } = me
  me.dept = { deptId: 'd-31', deptName: '财务部' }
  app.server.behave('consumeQueryByMonth', { body: '{"retCode":"200","data":{"totalCount":0,"items":[]}}' })
  await tap(page, '提交')
  await waitForText(page, '恭喜！提交成功')
  expect(claims.at(-1)).toMatchObject({
    lastApply: rejected.reimNo,
    acntDeptId: 'd-31',
    reimLines: { length: rejected.reimLines.length },
  })
  app.server.behave('consumeQueryByMonth', undefined)
  me.dept = dept
  await page.close()
})

test('a loan and a record need another kind where theirs is gone', async () => {
  const page = await app.phone({ user: '1001', page: 'components/main/loan-detail?no=L20240105' })
  await drop(page, 'LOAN_USE', { '99': '其他借款' })
  await tap(page, '重新填报')
  await waitForText(page, '请选择借款类型')
  await waitForIdle(page)
  await tap(page, '提交')
  await toast(page, '请选择借款类型')

  await page.goto(`${app.server.address}/?page=components/consume/consume-list`)
  await drop(page, 'REIM_ITEM', { '99': '其他' })
  app.server.behave('reimItem', { body: '{"retCode":"200","data":[]}' })
  await top(page).locator('article', { hasText: '快递费' }).first().click()
  await waitForText(page, '请选择消费类型')
  await tap(page, '保存')
  await toast(page, '请选择消费类型')
  await tap(page, '请选择消费类型')
  await toast(page, '暂无可选项')
  app.server.behave('reimItem', undefined)
  await page.close()
})

test('the change of a flight without a department is borne by the own one', async () => {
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

test('forms that are open past midnight go on with the new day, without days that nobody has chosen', async () => {
  const page = await app.phone({ user: '1001', page: 'components/main/loan-apply' })
  const evening = new Date(new Date().setHours(23, 58, 0, 0))
  const day = await keepDay(page, evening)
  const wake = (minutes: number) => sleep(page, evening.getTime() + minutes * 60_000)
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
  const asked = page.waitForRequest('**/domestic/search')
  await wake(5)
  await tap(page, '查找酒店')
  expect((await asked).postDataJSON()).toMatchObject({ arrivalDate: day(1), departureDate: day(2) })
  await page.close()
})
