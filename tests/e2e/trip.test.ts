// An employee applies for a trip; his approver sends it back, passes the next one; both see it everywhere.
import type { Page } from 'playwright-core'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { entered, startApp, type App } from '../app'
import { pageErrors } from '../browser'
import { delayResponse } from '../delay-response'
import {
  back,
  cards,
  decide,
  fill,
  pick,
  press,
  reply,
  tap,
  toast,
  top,
  valuesOf,
  waitForIdle,
  waitForPage,
  waitForRepayDate,
  waitForText,
} from '../user'

let app: App
beforeAll(async () => {
  app = await startApp()
})
afterAll(() => app?.close())

const home = 'components/main/main-mv'
const card = (page: Page, text: string) => cards(page, text).first()

/** Fills the last card of the trip editor: the wheels stand on today and on the plane. */
async function fillCard(page: Page, from: string, to: string) {
  for (const [prompt, city] of [
    ['出发地', from],
    ['目的地', to],
  ] as const) {
    await tap(page, prompt)
    await tap(page, city)
  }
  for (const prompt of ['出发日期', '出行方式']) {
    await tap(page, prompt)
    await press(page, '确定')
  }
}

/** The number on the approver's tile. */
async function pending(page: Page): Promise<number> {
  const tile = page.locator('[data-page$=manager] .entry', { hasText: '审批授权' })
  return Number((await tile.locator('.count').innerText()).trim())
}

/** The timeline of an application that was sent back has a step of the same name. */
const refill = async (page: Page) => {
  await waitForIdle(page)
  await top(page)
    .getByRole('button', { name: /^重新填报/ })
    .click()
  await waitForPage(page, 'travel/travel-apply')
}

test.for(['android', 'iOS'] as const)('from the application to the decision, on %s', async (platform) => {
  const [employee, approver] = await Promise.all([
    app.phone({ user: '1001', page: home, platform }),
    app.phone({ user: '1002', page: home, platform }),
  ])
  const faults = [pageErrors(employee), pageErrors(approver)]
  const purpose = `拜访客户 ${platform}`

  await tap(employee, '管理')
  app.server.behave('configQuery', { status: 502 })
  await tap(employee, '出差申请')
  await waitForText(employee, '产品部')
  const refused = async (words: string) => {
    await tap(employee, '提交')
    await toast(employee, words)
  }
  await refused('请输入申请事由')
  await employee.getByPlaceholder('请输入申请事由').fill(purpose)
  await refused('请先添加出差行程')

  await tap(employee, '请添加人员')
  await tap(employee, '孙八')
  await tap(employee, '完成')
  await tap(employee, '请添加出差行程')
  await fillCard(employee, '北京市', '上海市')
  await tap(employee, '保存')
  await toast(employee, '请先添加对应的返程信息')
  await tap(employee, '新增行程')
  await fillCard(employee, '上海市', '北京市')
  await pick(employee, '返程', '去程')
  await toast(employee, '已经添加了去程信息')
  // The first step back asks, the second one only takes the question away.
  await back(employee)
  await employee.getByText('是否要保存行程信息?').waitFor()
  await back(employee)
  // A server may keep the journeys without telling their numbers: the form saves them itself.
  app.server.behave('travelAddTrip', { runFirst: true, body: '{"retCode":"200","data":{}}', times: 2 })
  await tap(employee, '保存')
  // Whoever looks at the way back and saves it has both ways as before.
  await tap(employee, '上海市-北京市')
  await tap(employee, '保存')

  await waitForText(employee, '北京市-上海市')
  await waitForText(employee, '上海市-北京市')
  await refused('请选择核算信息')
  await tap(employee, '项目')
  await tap(employee, '项目二')
  await fill(employee, '请填写备注', '住公司公寓')
  // Who wants no loan after all, and then another one, begins anew.
  const loan = top(employee).getByRole('switch', { name: '是否借款' })
  await loan.click()
  await fill(employee, '请输入借款金额', '800')
  await loan.click()
  await loan.click()
  await refused('请输入借款金额')
  await fill(employee, '请输入借款金额', '1500')
  // Nobody borrows before he has seen by when he repays.
  await tap(employee, '提交')
  await reply(employee, '未能获取还款期限，是否继续提交？', '取消')
  app.server.behave('configQuery', undefined)
  await refused('表单内容已更新，请核对后提交')
  await waitForRepayDate(employee)
  const [due] = await valuesOf(employee, '到期还款日')()
  await tap(employee, '提交')
  await tap(employee, '我的申请')
  for (const text of ['审核中', purpose, '孙八', '上海市-北京市', '项目二']) await waitForText(employee, text)

  // The approver sends it back from its page, and his list and count know.
  await tap(approver, '管理')
  const before = await pending(approver)
  await tap(approver, '审批授权')
  await card(approver, '出差').click()
  await waitForText(approver, purpose)
  await expect
    .poll(valuesOf(approver, '申请人', '同行人员', '费用部门', '项目', '备注', '借款金额', '到期还款日'))
    .toEqual(['张三', '孙八', '产品部', '项目二', '住公司公寓', 1500, due])
  app.server.behave('workflowApproval', { body: '{"retCode":"500","retMsg":"请稍后再试"}', times: 1 })
  await decide(approver, '驳回', '请改期')
  await toast(approver, '请稍后再试')
  await tap(approver, '驳回')
  const opinion = approver.locator('.box textarea')
  await expect.poll(() => opinion.inputValue(), { message: 'typed only once' }).toBe('请改期')
  await press(approver, '确定')
  await toast(approver, '操作成功，审批已驳回')
  await back(approver)
  await expect.poll(() => pending(approver)).toBe(before - 1)

  // The applicant submits it anew, from what he wrote before. Another department pays than his own.
  const { matters } = app.server.world.tables
  const rejected = matters.at(-1)!
  rejected.acntDeptId = 'd-31'
  await employee.goto(`${app.server.address}/?page=components/travel/travel-main`)
  await tap(employee, '已驳回')
  await card(employee, purpose).getByText('重新填报').click()
  await waitForText(employee, '项目二')
  await expect.poll(() => employee.getByPlaceholder('请输入申请事由').inputValue()).toBe(purpose)
  await waitForRepayDate(employee)
  await tap(employee, '提交')
  await waitForText(employee, '恭喜！提交成功')
  const anew = matters.at(-1)!
  expect(anew.lastApply).toBe(rejected.matterNo)
  expect(entered(anew)).toEqual({ ...entered(rejected), planRepayDate: anew.planRepayDate })
  await back(employee)
  await expect.poll(() => card(employee, purpose).count(), { message: 'no longer rejected' }).toBe(0)

  // Now it passes, in the list itself.
  await tap(approver, '审批授权')
  const row = card(approver, '出差')
  await waitForIdle(approver)
  await row.getByText('同意').click()
  await approver.locator('.box textarea').fill('同意')
  await press(approver, '确定')
  await toast(approver, '审批成功')
  await tap(approver, '已审批')
  await expect.poll(() => card(approver, '出差').innerText()).toMatch(/张三[\s\S]*已通过/)

  await tap(employee, '已通过')
  await card(employee, purpose).getByText('查看详情').click()
  for (const text of ['已通过', '【部门经理审批】同意', '重新填报', '【部门经理审批】请改期'])
    await waitForText(employee, text)
  expect(faults.flat().filter((fault) => !fault.includes('502'))).toEqual([])
  await Promise.all([employee.close(), approver.close()])
})

/** The number on the tab of what is under way. */
const underWay = async (page: Page) =>
  Number((await top(page).locator('nav').getByText('处理中').first().innerText()).replace(/\D/g, ''))

test('a withdrawn application leaves the list, and the badge knows', async () => {
  const page = await app.phone({ user: '1001', page: 'components/travel/travel-main' })
  await waitForIdle(page)
  await top(page).locator('nav').getByText('处理中').click()
  await expect.poll(() => underWay(page)).toBeGreaterThan(1)
  const before = await underWay(page)

  await tap(page, '取消申请')
  await press(page, '取消')
  await tap(page, '取消申请')
  await press(page, '确定')
  await toast(page, '取消成功')
  await expect.poll(() => underWay(page), { message: 'from the list' }).toBe(before - 1)

  await card(page, '取消申请').getByText('查看详情').click()
  await waitForText(page, '出差详情')
  await tap(page, '取消申请')
  await press(page, '确定')
  await expect.poll(() => underWay(page), { message: 'from its page' }).toBe(before - 2)
  const rows = top(page).locator('.card').filter({ visible: true })
  await expect.poll(() => rows.count()).toBe(before - 2)

  // Nobody has decided on a void one either, but there is nothing left to take back.
  await tap(page, '全部')
  await card(page, '已作废').getByText('查看详情').click()
  await waitForText(page, '出差详情')
  await waitForText(page, '已作废')
  await expect.poll(() => top(page).getByRole('button', { name: '取消申请' }).count()).toBe(0)
  await page.close()
})

test.for([
  { name: 'rows that can not be had keep their values', rows: ['1'], broken: true, sent: ['PJ01'] },
  { name: 'rows that the company does not ask for are not sent', rows: [], broken: false, sent: [] },
])('$name', async ({ rows, broken, sent }) => {
  const page = await app.phone({ user: '1001', page: 'components/travel/travel-main' })
  const scenes = { ORG_ACCOUNTING_CONFIG: rows, ORG_COST_ATTRIBUTION_DEPARTMENT_CONFIG: ['1'] }
  app.server.behave('accountConfig', { body: JSON.stringify({ retCode: '200', data: scenes }) })
  app.server.behave('accountingCodeList', broken ? { status: 503 } : undefined)
  app.server.behave('travelAddBusiness', { body: '{"retCode":"400","retMsg":"请稍后再试"}', times: 1 })
  await tap(page, '已驳回')
  await refill(page)
  await waitForText(page, '产品部')
  await waitForRepayDate(page)
  const request = page.waitForRequest('**/business_trip/add')
  await tap(page, '提交')
  expect((await request).postDataJSON()).toMatchObject({ accountingCode: sent, loan: '3000.00' })
  await toast(page, '请稍后再试')
  await waitForText(page, '提交')
  app.server.behave('accountConfig', undefined)
  app.server.behave('accountingCodeList', undefined)
  await page.close()
})

/** Applications that submit another one anew, and that one, sent back once more. */
function sendBack(purpose: string) {
  const { matters } = app.server.world.tables
  const rejected = matters.find((matter) => matter.purpose === purpose)!
  rejected.matterStatus = '26'
  return () => matters.filter(({ lastApply }) => lastApply === rejected.matterNo)
}

test.for(['android', 'iOS'] as const)(
  'a submission whose answer is lost has arrived, on %s',
  async (platform) => {
    const anew = sendBack('华东客户巡访')
    const before = anew().length
    const page = await app.phone({ user: '1001', page: 'components/travel/travel-main', platform })
    await tap(page, '已驳回')
    // The tab that is just going may hold an application of the same purpose, which nobody can submit anew.
    await cards(page, '华东客户巡访').filter({ hasText: '重新填报' }).first().getByText('查看详情').click()
    // What the company wants to know comes after the tap: nobody sends it before he has seen it.
    const deliver = await delayResponse(page, 'accountConfig')
    app.server.behave('travelAddBusiness', { runFirst: true, status: 503, times: 1 })
    await refill(page)
    await tap(page, '提交')
    await deliver()
    await toast(page, '表单内容已更新，请核对后提交')
    await waitForRepayDate(page)
    const request = page.waitForRequest('**/business_trip/add')
    await tap(page, '提交')
    expect((await request).postDataJSON()).toMatchObject({ accountingCode: ['PJ01', ''] })
    await waitForText(page, '恭喜！提交成功')
    const [sent, ...others] = anew().slice(before)
    expect(others).toEqual([])

    // That one is sent back too. Whoever has submitted it anew finds neither the old pages nor their success.
    sent!.matterStatus = '26'
    await tap(page, '我的申请')
    await refill(page)
    await waitForText(page, '项目一')
    await waitForRepayDate(page)
    await tap(page, '提交')
    await waitForText(page, '恭喜！提交成功')
    await back(page)
    await waitForText(page, '已驳回')
    // Nobody has looked at that list, and its badge knows of them all the same.
    const { matters } = app.server.world.tables
    const running = matters.filter(
      ({ applyBy, matterStatus, temTravelTrip }) =>
        applyBy === 'u-1001' && matterStatus === '20' && temTravelTrip.length,
    )
    await expect.poll(() => underWay(page)).toBe(running.length)
    await page.close()
  },
)

test('a corrected application waits until nobody can hear of the first one any more', async () => {
  const anew = sendBack('华东客户巡访')
  const before = anew().length
  const page = await app.phone({ user: '1001', page: 'components/travel/travel-main' })
  const correct = (text: string) => page.getByPlaceholder('请填写备注').fill(text)
  const unknown = '结果未知，请在“我的申请”中查看'
  await page.clock.install()
  await tap(page, '已驳回')
  await card(page, '华东客户巡访').getByText('重新填报').click()
  await waitForText(page, '项目一')
  await waitForRepayDate(page)
  // It gets lost on its way, but for all that the phone knows it may still arrive.
  app.server.behave('travelAddBusiness', { status: 504, times: 1 })
  await tap(page, '提交')
  await toast(page, unknown)
  // The same again is answered, and the first one may arrive all the same.
  app.server.behave('travelAddBusiness', { status: 500, times: 1 })
  await Promise.all([page.waitForResponse('**/business_trip/add'), tap(page, '提交')])
  await waitForIdle(page)
  await correct('另附行程')
  const looked = page.waitForRequest('**/get_travel_list')
  await tap(page, '提交')
  await looked
  await waitForIdle(page)
  await page.clock.fastForward(60_000)
  // Now it goes out, arrives, and nobody hears of it.
  app.server.behave('travelAddBusiness', { runFirst: true, delay: 5000, status: 503, times: 1 })
  const sent = page.waitForRequest('**/business_trip/add')
  await tap(page, '提交')
  expect((await sent).postDataJSON()).toMatchObject({ applyDesc: '另附行程' })
  app.server.behave('travelList', { status: 503, times: 1 })
  await waitForIdle(page)
  await toast(page, unknown)
  await correct('行程已更正')
  await tap(page, '提交')
  await press(page, '确定')
  await waitForText(page, '出差详情')
  await waitForText(page, '另附行程')
  expect(anew()).toHaveLength(before + 1)
  await page.close()
})

test('what comes late, or gets lost, and is not shown stops nobody', async () => {
  const anew = sendBack('深圳供应商考察')
  const page = await app.phone({ user: '1001', page: 'components/travel/travel-main' })
  await tap(page, '已驳回')
  // Without a loan nobody sees the day on which it is repaid.
  app.server.behave('configQuery', { delay: 3000, times: 1 })
  app.server.behave('travelAddTrip', { runFirst: true, delay: 4000, status: 502, times: 1 })
  await card(page, '深圳供应商考察').getByText('重新填报').click()
  await waitForText(page, '项目')
  // The first of two journeys isn't made.
  await top(page).getByRole('button', { name: '删除' }).first().click()
  await press(page, '确定')
  await tap(page, '提交')
  await waitForText(page, '恭喜！提交成功')
  expect(anew().at(-1)).toMatchObject({ loanTotal: undefined, temTravelTrip: [{ startCityName: '深圳市' }] })
  await page.close()
})

test('what could not be loaded is not decided; known steps show without those before', async () => {
  const page = await app.phone({ user: '1002', page: 'components/approval/approval-main?selected=tab0' })
  app.server.behave('travelDetail', { status: 500, times: 1 })
  await card(page, '出差').click()
  await toast(page, '系统错误')
  await waitForIdle(page)
  expect(await top(page).getByText('同意').count()).toBe(0)
  await back(page)
  await card(page, '出差').click()
  await top(page).getByText('同意').waitFor()

  const { matterNo, lastApply } = app.server.world.tables.matters.find((matter) => matter.lastApply)!
  await page.route('**/process/history', (route) =>
    route.request().postData()?.includes(lastApply!) ? route.abort() : route.continue(),
  )
  await page.goto(`${app.server.address}/?page=components/travel/travel-detail?no=${matterNo}&role=1`)
  await waitForText(page, '【申请】')
  expect(await top(page).getByText('重新填报').count()).toBe(0)
  await page.close()
})
