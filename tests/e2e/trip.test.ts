// An employee applies for a trip. The approver rejects it, and approves it after it was resubmitted.
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { enteredFields } from '../app'
import { pageErrors } from '../browser'
import { delayResponse } from '../delay-response'
import { useApp } from '../use-app'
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

const app = useApp()

const home = 'components/main/main-mv'
const card = (page: Page, text: string) => cards(page, text).first()

/** Fills in the last journey of the trip editor. The pickers start at today and at the plane. */
async function fillJourney(page: Page, from: string, to: string) {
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

/** Returns the number of tasks on the approver's tile. */
async function taskCount(page: Page): Promise<number> {
  const tile = page.locator('[data-page$=manager] .entry', { hasText: '审批授权' })
  return Number((await tile.locator('.count').innerText()).trim())
}

/**
 * Opens the form in which a rejected application is resubmitted. Its timeline has a step with the same text as the
 * button.
 */
const openResubmission = async (page: Page) => {
  await waitForIdle(page)
  await top(page)
    .getByRole('button', { name: /^重新填报/ })
    .click()
  await waitForPage(page, 'travel/travel-apply')
}

test.for(['android', 'iOS'] as const)(
  'a trip is submitted, rejected, resubmitted and approved, on %s',
  async (platform) => {
    const [employee, approver] = await Promise.all([
      app.phone({ user: '1001', page: home, platform }),
      app.phone({ user: '1002', page: home, platform }),
    ])
    const errors = [pageErrors(employee), pageErrors(approver)]
    const purpose = `拜访客户 ${platform}`

    await tap(employee, '管理')
    app.server.injectFault('configQuery', { status: 502 })
    await tap(employee, '出差申请')
    await waitForText(employee, '产品部')
    const expectError = async (message: string) => {
      await tap(employee, '提交')
      await toast(employee, message)
    }
    await expectError('请输入申请事由')
    await employee.getByPlaceholder('请输入申请事由').fill(purpose)
    await expectError('请先添加出差行程')

    await tap(employee, '请添加人员')
    await tap(employee, '孙八')
    await tap(employee, '完成')
    await tap(employee, '请添加出差行程')
    await fillJourney(employee, '北京市', '上海市')
    await tap(employee, '保存')
    await toast(employee, '请先添加对应的返程信息')
    await tap(employee, '新增行程')
    // `:focus` would match only in the active window, which the approver's may be.
    const focused = () => employee.evaluate(() => document.activeElement?.getAttribute('aria-label'))
    await expect.poll(focused).toBe('行程2')
    await fillJourney(employee, '上海市', '北京市')
    await pick(employee, '返程', '去程')
    await toast(employee, '已经添加了去程信息')
    // A journey that was added by mistake, and is still empty, isn't saved.
    await tap(employee, '新增行程')
    // The first Back opens a dialog, and the second one only closes it.
    await back(employee)
    await employee.getByText('是否要保存行程信息?').waitFor()
    await back(employee)
    // A server may store the journeys without returning their IDs. The form then saves them itself.
    app.server.injectFault('travelAddTrip', { runFirst: true, body: '{"retCode":"200","data":{}}', times: 2 })
    await tap(employee, '保存')
    // Opening the return journey and saving it keeps both journeys.
    await tap(employee, '上海市-北京市')
    await tap(employee, '保存')

    await waitForText(employee, '北京市-上海市')
    await waitForText(employee, '上海市-北京市')
    await expectError('请选择核算信息')
    await tap(employee, '项目')
    await tap(employee, '项目二')
    await fill(employee, '请填写备注', '住公司公寓')
    // Switching the loan off and on again clears its amount.
    const loan = top(employee).getByRole('switch', { name: '是否借款' })
    await loan.click()
    await fill(employee, '请输入借款金额', '800')
    await loan.click()
    await loan.click()
    await expectError('请输入借款金额')
    await fill(employee, '请输入借款金额', '1500')
    // The user has to see the repayment date before a loan is submitted.
    await tap(employee, '提交')
    await reply(employee, '未能获取还款期限，是否继续提交？', '取消')
    app.server.injectFault('configQuery', undefined)
    await expectError('表单内容已更新，请核对后提交')
    await waitForRepayDate(employee)
    const [due] = await valuesOf(employee, '到期还款日')()
    await tap(employee, '提交')
    await tap(employee, '我的申请')
    for (const text of ['审核中', purpose, '孙八', '上海市-北京市', '项目二'])
      await waitForText(employee, text)

    // The approver rejects the trip on its page, which updates the list and the count.
    await tap(approver, '管理')
    const before = await taskCount(approver)
    await tap(approver, '审批授权')
    await card(approver, '出差').click()
    await waitForText(approver, purpose)
    await expect
      .poll(valuesOf(approver, '申请人', '同行人员', '费用部门', '项目', '备注', '借款金额', '到期还款日'))
      .toEqual(['张三', '孙八', '产品部', '项目二', '住公司公寓', 1500, due])
    app.server.injectFault('workflowApproval', { body: '{"retCode":"500","retMsg":"请稍后再试"}', times: 1 })
    await decide(approver, '驳回', '请改期')
    await toast(approver, '请稍后再试')
    await tap(approver, '驳回')
    const opinion = approver.locator('.box textarea')
    await expect.poll(() => opinion.inputValue(), { message: 'the opinion is kept' }).toBe('请改期')
    await press(approver, '确定')
    await toast(approver, '操作成功，审批已驳回')
    await back(approver)
    await expect.poll(() => taskCount(approver)).toBe(before - 1)

    // The applicant resubmits it from the earlier data. Another department than the applicant's own bears the cost.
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
    const resubmitted = matters.at(-1)!
    expect(resubmitted.lastApply).toBe(rejected.matterNo)
    expect(enteredFields(resubmitted)).toEqual({
      ...enteredFields(rejected),
      planRepayDate: resubmitted.planRepayDate,
    })
    await back(employee)
    await expect.poll(() => card(employee, purpose).count(), { message: 'no longer rejected' }).toBe(0)

    // This time it is approved, in the list itself.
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
    expect(errors.flat().filter((error) => !error.includes('502'))).toEqual([])
    await Promise.all([employee.close(), approver.close()])
  },
)

/** Returns the number on the tab for applications in progress. */
const countInProgress = async (page: Page) =>
  Number((await top(page).locator('nav').getByText('处理中').first().innerText()).replace(/\D/g, ''))

test('withdrawing an application removes it from the list, and updates the badge', async () => {
  const page = await app.phone({ user: '1001', page: 'components/travel/travel-main' })
  await waitForIdle(page)
  await top(page).locator('nav').getByText('处理中').click()
  await expect.poll(() => countInProgress(page)).toBeGreaterThan(1)
  const before = await countInProgress(page)

  await tap(page, '取消申请')
  await press(page, '取消')
  await tap(page, '取消申请')
  await press(page, '确定')
  await toast(page, '取消成功')
  await expect.poll(() => countInProgress(page), { message: 'from the list' }).toBe(before - 1)

  await card(page, '取消申请').getByText('查看详情').click()
  await waitForText(page, '出差详情')
  await tap(page, '取消申请')
  await press(page, '确定')
  await expect.poll(() => countInProgress(page), { message: 'from its page' }).toBe(before - 2)
  const rows = top(page).locator('.card').filter({ visible: true })
  await expect.poll(() => rows.count()).toBe(before - 2)

  // Nobody has decided on a void application either, but it can't be withdrawn any more.
  await tap(page, '全部')
  await card(page, '已作废').getByText('查看详情').click()
  await waitForText(page, '出差详情')
  await waitForText(page, '已作废')
  await expect.poll(() => top(page).getByRole('button', { name: '取消申请' }).count()).toBe(0)
  await page.close()
})

test.for([
  {
    name: 'accounting rows that can’t be loaded keep their values',
    rows: ['1'],
    fails: true,
    sent: ['PJ01'],
  },
  { name: 'accounting rows that the company doesn’t require aren’t sent', rows: [], fails: false, sent: [] },
])('$name', async ({ rows, fails, sent }) => {
  const page = await app.phone({ user: '1001', page: 'components/travel/travel-main' })
  const scenes = { ORG_ACCOUNTING_CONFIG: rows, ORG_COST_ATTRIBUTION_DEPARTMENT_CONFIG: ['1'] }
  app.server.injectFault('accountConfig', { body: JSON.stringify({ retCode: '200', data: scenes }) })
  app.server.injectFault('accountingCodeList', fails ? { status: 503 } : undefined)
  app.server.injectFault('travelAddBusiness', { body: '{"retCode":"400","retMsg":"请稍后再试"}', times: 1 })
  await tap(page, '已驳回')
  await openResubmission(page)
  await waitForText(page, '产品部')
  await waitForRepayDate(page)
  const request = page.waitForRequest('**/business_trip/add')
  await tap(page, '提交')
  expect((await request).postDataJSON()).toMatchObject({ accountingCode: sent, loan: '3000.00' })
  await toast(page, '请稍后再试')
  await waitForText(page, '提交')
  app.server.injectFault('accountConfig', undefined)
  app.server.injectFault('accountingCodeList', undefined)
  await page.close()
})

/** Makes an application rejected, so that it can be resubmitted. Returns a function that returns its resubmissions. */
function reject(purpose: string) {
  const { matters } = app.server.world.tables
  const rejected = matters.find((matter) => matter.purpose === purpose)!
  rejected.matterStatus = '26'
  return () => matters.filter(({ lastApply }) => lastApply === rejected.matterNo)
}

test.for(['android', 'iOS'] as const)(
  'a resubmission whose response is lost is submitted once, on %s',
  async (platform) => {
    const resubmissions = reject('华东客户巡访')
    const before = resubmissions().length
    const page = await app.phone({ user: '1001', page: 'components/travel/travel-main', platform })
    await tap(page, '已驳回')
    // The tab that is just disappearing may contain an application with the same purpose that can't be resubmitted.
    await cards(page, '华东客户巡访').filter({ hasText: '重新填报' }).first().getByText('查看详情').click()
    // The accounting rows load after the tap. The user has to see them before the form is sent.
    const deliver = await delayResponse(page, 'accountConfig')
    app.server.injectFault('travelAddBusiness', { runFirst: true, status: 503, times: 1 })
    await openResubmission(page)
    await tap(page, '提交')
    await deliver()
    await toast(page, '表单内容已更新，请核对后提交')
    await waitForRepayDate(page)
    const request = page.waitForRequest('**/business_trip/add')
    await tap(page, '提交')
    expect((await request).postDataJSON()).toMatchObject({ accountingCode: ['PJ01', ''] })
    await waitForText(page, '恭喜！提交成功')
    const [sent, ...others] = resubmissions().slice(before)
    expect(others).toEqual([])

    // That one is rejected and resubmitted too. Back then leads neither to the old pages nor to their results.
    sent!.matterStatus = '26'
    await tap(page, '我的申请')
    await openResubmission(page)
    await waitForText(page, '项目一')
    await waitForRepayDate(page)
    await tap(page, '提交')
    await waitForText(page, '恭喜！提交成功')
    await back(page)
    await waitForText(page, '已驳回')
    // The badge is up to date, although that list hasn't been opened.
    const { matters } = app.server.world.tables
    const running = matters.filter(
      ({ applyBy, matterStatus, temTravelTrip }) =>
        applyBy === 'u-1001' && matterStatus === '20' && temTravelTrip.length,
    )
    await expect.poll(() => countInProgress(page)).toBe(running.length)
    await page.close()
  },
)

test('a corrected application isn’t sent while the first one may still arrive', async () => {
  const resubmissions = reject('华东客户巡访')
  const before = resubmissions().length
  const page = await app.phone({ user: '1001', page: 'components/travel/travel-main' })
  const correct = (text: string) => page.getByPlaceholder('请填写备注').fill(text)
  const unknown = '结果未知，请在“我的申请”中查看'
  await page.clock.install()
  await tap(page, '已驳回')
  await card(page, '华东客户巡访').getByText('重新填报').click()
  await waitForText(page, '项目一')
  await waitForRepayDate(page)
  // The request is lost. As far as the phone knows, it may still arrive.
  app.server.injectFault('travelAddBusiness', { status: 504, times: 1 })
  await tap(page, '提交')
  await toast(page, unknown)
  // The retry gets a response, but the first request may still arrive.
  app.server.injectFault('travelAddBusiness', { status: 500, times: 1 })
  await Promise.all([page.waitForResponse('**/business_trip/add'), tap(page, '提交')])
  await waitForIdle(page)
  await correct('另附行程')
  const listRequested = page.waitForRequest('**/get_travel_list')
  await tap(page, '提交')
  await listRequested
  await waitForIdle(page)
  await page.clock.fastForward(60_000)
  // Now the correction is sent and arrives, but the response is lost.
  app.server.injectFault('travelAddBusiness', { runFirst: true, delay: 5000, status: 503, times: 1 })
  const sent = page.waitForRequest('**/business_trip/add')
  await tap(page, '提交')
  expect((await sent).postDataJSON()).toMatchObject({ applyDesc: '另附行程' })
  app.server.injectFault('travelList', { status: 503, times: 1 })
  await waitForIdle(page)
  await toast(page, unknown)
  await correct('行程已更正')
  await tap(page, '提交')
  await press(page, '确定')
  await waitForText(page, '出差详情')
  await waitForText(page, '另附行程')
  expect(resubmissions()).toHaveLength(before + 1)
  await page.close()
})

test('a trip is sent again with the journeys that the form shows, not with an edit that seemed to fail', async () => {
  const page = await app.phone({ user: '1001', page: 'components/travel/travel-apply' })
  await fill(page, '请输入申请事由', '行程核对')
  await tap(page, '请添加出差行程')
  await fillJourney(page, '北京市', '上海市')
  await tap(page, '新增行程')
  await fillJourney(page, '上海市', '北京市')
  await tap(page, '保存')
  await tap(page, '项目')
  await tap(page, '项目二')
  app.server.injectFault('travelAddBusiness', { status: 504, times: 1 })
  app.server.injectFault('travelList', { status: 502 })
  await tap(page, '提交')
  await toast(page, '结果未知，请在“我的申请”中查看')

  await tap(page, '北京市-上海市')
  await tap(page, '上海市')
  await tap(page, '广州市')
  app.server.injectFault('travelTripUpdate', { status: 502, runFirst: true, times: 2 })
  await tap(page, '保存')
  await toast(page, '结果未知，请重新保存行程')
  await back(page)
  await reply(page, '是否要保存行程信息?', '取消')
  await waitForText(page, '北京市-上海市')
  await tap(page, '提交')
  await waitForText(page, '恭喜！提交成功')
  const [first] = app.server.world.tables.matters.at(-1)!.temTravelTrip!
  expect(first!.destCityName).toBe('上海市')
  app.server.injectFault('travelList', undefined)
  await page.close()
})

test('a journey whose destination has changed doesn’t keep the city of its hotel', async () => {
  const resubmissions = reject('华东客户巡访')
  const page = await app.phone({ user: '1001', page: 'components/travel/travel-main' })
  await tap(page, '已驳回')
  await card(page, '华东客户巡访').getByText('重新填报').click()
  await tap(page, '北京市-上海市')
  await tap(page, '上海市')
  await tap(page, '广州市')
  await tap(page, '保存')
  await waitForText(page, '北京市-广州市')
  await waitForRepayDate(page)
  await tap(page, '提交')
  await waitForText(page, '恭喜！提交成功')
  const [first, second] = resubmissions().at(-1)!.temTravelTrip
  expect([first, second]).toMatchObject([{ hotelCityName: '' }, { hotelCityName: '杭州市' }])
  await page.close()
})

test('data that the form doesn’t show never prevents a submission, even if it is late or lost', async () => {
  const resubmissions = reject('深圳供应商考察')
  const page = await app.phone({ user: '1001', page: 'components/travel/travel-main' })
  await tap(page, '已驳回')
  // Without a loan the form shows no repayment date.
  app.server.injectFault('configQuery', { delay: 3000, times: 1 })
  app.server.injectFault('travelAddTrip', { runFirst: true, delay: 4000, status: 502, times: 1 })
  await card(page, '深圳供应商考察').getByText('重新填报').click()
  await waitForText(page, '项目')
  // The user removes the first of two journeys.
  await top(page).getByRole('button', { name: '删除' }).first().click()
  await press(page, '确定')
  await tap(page, '提交')
  await waitForText(page, '恭喜！提交成功')
  expect(resubmissions().at(-1)).toMatchObject({
    loanTotal: undefined,
    temTravelTrip: [{ startCityName: '深圳市' }],
  })
  await page.close()
})

test('an application can’t be decided until it has loaded, and shows its steps without those of the rejected one', async () => {
  const page = await app.phone({ user: '1002', page: 'components/approval/approval-main?selected=tab0' })
  app.server.injectFault('travelDetail', { status: 500, times: 1 })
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
