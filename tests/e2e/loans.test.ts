// An employee applies for a loan, an approver decides on it, and claims offset it until it is settled.
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { assign } from '#domain/assign'
import { SceneSetting } from '#domain/codes/accounting'
import { operations, type OperationName } from '#domain/operations'
import type { LoanRow } from '../../server/tables'
import { enteredFields } from '../app'
import { pageErrors } from '../browser'
import { useApp } from '../use-app'
import {
  back,
  busyResponse,
  cards,
  press,
  reply,
  tap,
  toast,
  top,
  valuesOf,
  waitForIdle,
  waitForRepayDate,
  waitForText,
} from '../user'

// Simulated external events, such as payments, happen at once.
const app = useApp({ settings: { delay: 0 } })

const detail = 'components/main/loan-detail'
const openAt = (page: Page, address: string) => page.goto(`${app.server.address}/?page=${address}`)
const card = (page: Page, text: string) => cards(page, text).first()

/** Sends a request as a signed-in user, and returns the response's data. */
async function sendRequest(userId: string, name: OperationName, body: object = {}) {
  const response = await fetch(app.server.address + operations[name].path, {
    method: 'POST',
    headers: { 'x-auth-token': app.server.world.sessions.open(userId) },
    body: JSON.stringify(body),
  })
  const { retCode, data } = (await response.json()) as { retCode: string; data: string }
  expect(String(retCode), name).toBe('200')
  return data
}

const daysOf = ({ goTime, returnTime }: LoanRow) => ({
  goTime: goTime.slice(0, 10),
  returnTime: returnTime.slice(0, 10),
})

/** Submits and approves a claim that offsets the loan. Returns the claim's number. */
async function claim(loanNo: string, reimAmount: number) {
  const record = { reimItem: '20', reimAmount, lineDate: '2024-05-18', retinues: [{ userId: 'u-1001' }] }
  const lineId = await sendRequest('u-1001', 'reimLineAdd', { ...record, accountingCode: ['PJ01', ''] })
  const reimNo = await sendRequest('u-1001', 'serialnoGet')
  await sendRequest('u-1001', 'reimAdd', {
    reimNo,
    reimType: '40',
    reimLines: [{ lineId }],
    loanNos: [loanNo],
  })
  await sendRequest('u-1002', 'workflowApproval', {
    applyNo: reimNo,
    taskId: '',
    attitude: 1,
    attitudeDesc: '',
  })
  return reimNo
}

test('a loan is applied for, approved, paid, offset and settled', async () => {
  const employee = await app.phone({ user: '1001', page: 'components/main/loan' })
  const errors = [pageErrors(employee)]
  // The total to be repaid, and the next two repayments.
  for (const text of ['5300.00', '800.00']) await waitForText(employee, text)
  await expect.poll(() => top(employee).locator('.amount').allInnerTexts()).toEqual(['800.00', '2000.00'])
  await tap(employee, '借款申请')
  await waitForText(employee, '产品部')
  await card(employee, 'L20240107').getByText('查看详情').click()
  await waitForText(employee, '借款详情')
  await waitForText(employee, 'L20240107')
  await back(employee)
  await tap(employee, '提交')
  await toast(employee, '请选择借款类型')
  await tap(employee, '请选择借款类型')
  await press(employee, '确定')
  await employee.getByPlaceholder('请输入申请事由').fill('华南巡展')
  await employee.getByPlaceholder('请输入借款金额').fill('1000.5')
  await employee.getByPlaceholder('请填写备注').fill('用于搭建展台')
  await employee.getByPlaceholder('请输入出发地').fill('北京')
  await tap(employee, '提交')
  await toast(employee, '请输入目的地')
  await waitForText(employee, '费用部门')
  await waitForRepayDate(employee)
  // Only travel loans have a journey, so none is sent with another kind.
  await tap(employee, '差旅借款')
  await employee.locator('.box').getByText('备用金', { exact: true }).click()
  await press(employee, '确定')
  const request = employee.waitForRequest('**/loan/add')
  await tap(employee, '提交')
  const sent = (await request).postDataJSON() as { loanNo: string; planRepayDate: string }
  expect(sent).toMatchObject({
    origApplyNo: '',
    loanType: '20',
    loanAmount: 1000.5,
    goTime: '',
    startCity: '',
    retinues: [],
  })
  await tap(employee, '我的申请')
  for (const text of ['审核中', '华南巡展', '1000.50', '备用金', '取消申请'])
    await waitForText(employee, text)

  const approver = await app.phone({ user: '1002', page: 'components/approval/approval-main?selected=tab0' })
  errors.push(pageErrors(approver))
  await card(approver, '1000.50').click()
  await waitForText(approver, '华南巡展')
  await expect
    .poll(valuesOf(approver, '申请人', '借款类型', '借款金额', '到期还款日', '费用部门', '备注'))
    .toEqual(['张三', '备用金', 1000.5, sent.planRepayDate, '产品部', '用于搭建展台'])
  await tap(approver, '同意')
  await press(approver, '确定')
  await toast(approver, '审批成功')
  await expect.poll(() => cards(approver, '1000.50').count()).toBe(0)

  const { loanNo } = sent
  const reload = () => openAt(employee, `${detail}?no=${loanNo}`)
  await reload()
  await waitForText(employee, '待还款')
  const claims = [await claim(loanNo, 300), await claim(loanNo, 100.2)]
  await reload()
  for (const text of ['报销冲抵:', '￥100.20', '￥600.30']) await waitForText(employee, text)
  // All pages show the same remaining amount.
  await openAt(employee, 'components/main/loan')
  await waitForText(employee, '5900.30')
  await tap(employee, '更多')
  await tap(employee, '600.30')
  await expect
    .poll(valuesOf(employee, '报销单号', '原借款金额', '报销冲抵', '待还款金额'))
    .toEqual([claims.join('、'), 1000.5, 400.2, 600.3])
  await openAt(employee, 'components/main/loan-apply')
  await cards(employee, loanNo).getByText('￥600.30').waitFor()
  await claim(loanNo, 700)
  // The lists on the page are loaded again after a lost response.
  for (const operation of ['repayQueryRepay', 'loanNotSettleQuery', 'relationReimQuery'] as const)
    app.server.injectFault(operation, { ...busyResponse, times: 1 })
  await reload()
  for (const text of ['已结清', '￥600.30', '￥0.00', '待还款借款单', '已关联报销单'])
    await waitForText(employee, text)
  await tap(employee, '下载借款单')
  const address = employee.getByLabel('接收邮箱地址')
  const email = await address.inputValue()
  // After a wrong address or a lost response, the user needn't type the address again.
  await address.fill(email.replace('@', ''))
  await press(employee, '提交')
  await toast(employee, '请输入正确的邮箱地址')
  await address.fill(`${email} `)
  app.server.injectFault('getLoanByApp', { ...busyResponse, times: 1 })
  await press(employee, '提交')
  await toast(employee, '系统繁忙，请稍后重试')
  await press(employee, '提交')
  await toast(employee, '已成功发送')
  const { org, outbox } = app.server.world
  expect(outbox.at(-1)).toMatchObject({ to: org.staff('u-1001')!.email, text: `借款单 ${loanNo}` })
  expect(errors).toEqual([[], []])
  await Promise.all([employee.close(), approver.close()])
})

test.for([
  { from: 'its page', platform: 'iOS', delay: 1500 },
  { from: 'the list', platform: 'android', delay: 0 },
] as const)('a rejected loan is resubmitted from $from', async ({ from, platform, delay }) => {
  const rejected = app.server.world.tables.loans.find(({ loanNo }) => loanNo === 'L20240104')!
  rejected.loanStatus = '26'
  // A server may send a time with each date, or no date if another client has stored none.
  const hasDays = from === 'its page'
  const days = hasDays ? daysOf(rejected) : { goTime: '', returnTime: '' }
  const times = { goTime: `${days.goTime} 08:30:00`, returnTime: `${days.returnTime} 17:00:00` }
  assign(rejected, hasDays ? times : days)
  // If the company doesn't require a department, the loan's own is sent, but not shown.
  const { org } = app.server.world
  const { scenes } = org.company(org.staff('u-1001')!.orgId)
  const departmentScenes = scenes[SceneSetting.department]
  const isDepartmentShown = from === 'its page'
  if (!isDepartmentShown) scenes[SceneSetting.department] = []
  const page = await app.phone({ user: '1001', page: 'components/main/search?selected=tab0', platform })
  // The department of the last form must not replace the loan's, whichever loads first.
  await page.evaluate(() => (localStorage['page.feepartInfo'] = '{"id":"d-31","name":"财务部"}'))
  app.server.injectFault('accountConfig', delay ? { delay } : undefined)
  // Without the company's repayment term the repayment date is unknown.
  app.server.injectFault('configQuery', { status: 502 })
  await tap(page, '已驳回')
  await waitForIdle(page)
  if (from === 'the list') await card(page, rejected.loanNo).getByText('重新填报').click()
  else {
    await card(page, rejected.loanNo).getByText('查看详情').click()
    await waitForText(page, '借款详情')
    await waitForIdle(page)
    await top(page).getByRole('button', { name: '重新填报', exact: true }).click()
  }
  for (const text of ['差旅借款', '孙八', ...(isDepartmentShown ? ['产品部'] : [])])
    await waitForText(page, text)
  await expect.poll(() => page.getByPlaceholder('请输入目的地').inputValue()).toBe('广州')
  await tap(page, '提交')
  await reply(page, '未能获取还款期限，是否继续提交？', '取消')
  app.server.injectFault('configQuery', undefined)
  // The tap has loaded the repayment date. The user has to check the form before it is sent.
  await tap(page, '提交')
  await toast(page, '表单内容已更新，请核对后提交')
  const request = page.waitForRequest(`**${operations.loanAdd.path}`)
  await tap(page, '提交')
  await waitForText(page, '恭喜！提交成功')
  const { acntDeptId } = rejected
  expect((await request).postDataJSON()).toMatchObject({ acntDeptId })
  const resubmitted = app.server.world.tables.loans.at(-1)!
  const { planRepayDate } = resubmitted
  expect(resubmitted.lastApply).toBe(rejected.loanNo)
  expect(enteredFields(resubmitted)).toEqual({
    ...enteredFields(rejected),
    ...days,
    planRepayDate,
    acntDeptId: isDepartmentShown ? acntDeptId : '',
  })
  // If the response is lost, the list is loaded again.
  if (from === 'the list') app.server.injectFault('loanQuery', { status: 502, times: 1 })
  await back(page)
  await waitForText(page, '我的申请')
  // The rejected application is void now.
  await card(page, rejected.loanNo).getByText('已作废').waitFor()
  await expect.poll(() => card(page, rejected.loanNo).getByText('重新填报').count()).toBe(0)
  app.server.injectFault('accountConfig', undefined)
  scenes[SceneSetting.department] = departmentScenes
  await page.close()
})

test('the page of a loan offers only the actions that the user may take', async () => {
  const [applicant, approver] = await Promise.all([
    app.phone({ user: '1001', page: 'components/main/loan' }),
    app.phone({ user: '1002', page: 'components/main/loan' }),
  ])
  const actions = ['取消申请', '重新填报', '驳回', '同意', '下载借款单']
  async function offered(page: Page) {
    const buttons = await top(page).getByRole('button').allInnerTexts()
    return actions.filter((action) => buttons.includes(action))
  }
  const views: [Page, query: string, offered: string[]][] = [
    [applicant, 'no=L20240101', ['取消申请']],
    [applicant, 'no=L20240101&from=msg', []],
    [applicant, 'no=L20240102', []],
    [applicant, 'no=L20240105', ['重新填报']],
    [applicant, 'no=L20240105&from=msg', []],
    [applicant, 'no=L20240113', []],
    [applicant, 'no=L20240107', ['下载借款单']],
    // The applicant has sent the address of the page to the approver.
    [approver, 'no=L20240101', []],
    [approver, 'no=L20240105', []],
    [approver, 'no=L20240101&role=0', ['驳回', '同意']],
    [approver, 'no=L20240101&role=0&from=msg', []],
    [approver, 'no=L20240101&role=1', []],
  ]
  for (const [page, query, expected] of views) {
    await openAt(page, `${detail}?${query}`)
    await waitForText(page, '基本信息')
    await waitForIdle(page)
    await expect.poll(() => offered(page), { message: query }).toEqual(expected)
  }
  await Promise.all([applicant.close(), approver.close()])
})
