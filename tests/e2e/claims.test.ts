// An employee claims expenses. The approver reduces the allowance, or rejects the claim, which is then resubmitted.
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { ClaimType } from '#domain/codes/claims'
import { shareOut } from '../../server/claims/sums'
import { byDate } from '../../src/widgets/claims/line-texts'
import { enteredFields, formatLikeOtherServers } from '../app'
import { pageErrors } from '../browser'
import { delayResponse } from '../delay-response'
import { useApp } from '../use-app'
import {
  back,
  cards,
  decide,
  pick,
  press,
  reply,
  tap,
  tick,
  toast,
  top,
  valuesOf,
  waitForIdle,
  waitForText,
} from '../user'

const app = useApp({ convertResponse: formatLikeOtherServers })

const form = 'components/expense/normal'
const rows = (page: Page) => top(page).locator('article')
const allowance = (page: Page, name: string) => top(page).locator('.allowance', { hasText: name })

/** Ticks or unticks records in the list, found by their amounts, and returns to the form. */
async function toggleRecords(page: Page, ...amounts: string[]) {
  await tap(page, '请添加消费记录')
  for (const amount of amounts) await tick(page, amount)
  await tap(page, '确定')
}

/**
 * Adds receipts to the claim itself: twice the same uploaded one, which is added once, and a new photograph. Then
 * removes the uploaded one.
 */
async function addReceipts(page: Page, failingUpload: 'fileUpload' | 'reimUpload') {
  const add = () => top(page).getByRole('button', { name: '添加图片' }).click()
  for (const message of ['添加成功', '发票已添加']) {
    await add()
    await tap(page, '关联发票')
    await tap(page, '上传')
    await toast(page, '请选择要上传的发票')
    await top(page).getByRole('button', { name: '选择 第1张' }).click()
    await tap(page, '上传')
    await toast(page, message)
  }
  // If the connection fails, the user can upload the same photograph again.
  app.server.injectFault(failingUpload, { status: 502, runFirst: true, times: 1 })
  await add()
  const chooser = page.waitForEvent('filechooser')
  await tap(page, '拍照')
  const buffer = Buffer.from('iVBORw0KGgo=', 'base64')
  await (await chooser).setFiles({ name: 'a.png', mimeType: 'image/png', buffer })
  await press(page, '重试')
  const pictures = top(page).getByRole('button', { name: '查看大图' })
  await expect.poll(() => pictures.count()).toBe(2)
  await top(page).getByRole('button', { name: '删除 第1张' }).click()
  await expect.poll(() => pictures.count()).toBe(1)
}

const openAsApprover = (no: string) =>
  app.phone({ user: '1002', page: `components/expense/expense-detail?no=${no}&role=0` })

test('saving an allowance waits for the amount for its new travel times', async () => {
  const page = await app.phone({ user: '1001', page: form })
  await pick(page, '请选择报销类型')
  await toggleRecords(page, '1090.00', '553.50')
  await allowance(page, '张三').click()
  const data = { allowanceAmount: 765, travelAllewanDays: 9, travelStandard: 85 }
  app.server.injectFault('allowance_amount', { delay: 1500, body: JSON.stringify({ retCode: '200', data }) })
  await tap(page, '返程时间')
  await press(page, '确定')
  // The time has its own picker, which opens after the one for the day. Closing it keeps the old time.
  await page.locator('.box').getByText('时', { exact: false }).first().waitFor()
  await back(page)
  await tap(page, '保存')
  await waitForText(page, '￥765.00')
  await waitForText(page, '共9天')
  app.server.injectFault('allowance_amount', undefined)
  await page.close()
})

test('an employee submits a claim, and the approver reduces its allowance and approves it', async () => {
  const employee = await app.phone({ user: '1001', page: form })
  const errors = pageErrors(employee)
  await tap(employee, '提交')
  await toast(employee, '请添加消费明细')
  await tap(employee, '请添加消费记录')
  await toast(employee, '请先选择报销类型')
  await pick(employee, '请选择报销类型')
  await toggleRecords(employee, '1090.00', '553.50')
  await waitForText(employee, '孙八')

  // Opening the pickers for the type and the companions without a change keeps the claim's records.
  await tap(employee, '差旅报销')
  await press(employee, '取消')
  await pick(employee, '差旅报销')
  await tap(employee, '同行人员')
  await back(employee)
  // On a busy phone the Back button may be handled before the tapped page has opened. The form must stay open.
  await top(employee)
    .getByText('同行人员', { exact: true })
    .evaluate((row: HTMLElement) => {
      row.click()
      dispatchEvent(new KeyboardEvent('keydown', { key: 'Escape' }))
    })
  await expect.poll(() => rows(employee).count()).toBe(2)

  // The claim's records are ticked in the list. Ticking adds a record to the claim, and unticking removes it.
  await toggleRecords(employee, '315.80', '￥100.00', '￥200.00')
  await waitForText(employee, '￥2259.30')
  // A record that is deleted on its own page, or in the list, is removed from the claim too.
  await rows(employee).filter({ hasText: '100.00' }).click()
  await tap(employee, '删除')
  await press(employee, '确定')
  await waitForText(employee, '￥2159.30')
  await tap(employee, '请添加消费记录')
  await waitForIdle(employee)
  await top(employee).getByLabel('删除', { exact: true }).click()
  const unwanted = rows(employee).filter({ hasText: '￥200.00' })
  await unwanted.locator('.delete').click()
  await top(employee).getByText('删除', { exact: true }).click()
  await press(employee, '确定')
  await unwanted.waitFor({ state: 'detached' })
  await back(employee)
  await waitForText(employee, '确定')
  await back(employee)
  await waitForText(employee, '￥1959.30')
  await tap(employee, '提交')
  await toast(employee, '请选择报销性质')
  await pick(employee, '请选择报销性质')
  const deliver = await delayResponse(employee, 'reimGetCount')
  await toggleRecords(employee, '315.80')
  await waitForText(employee, '￥1643.50')

  // A server may send one record per page, whatever `limit` says. The claim's records must still be found.
  await employee.route('**/query_month', (route) =>
    route.continue({ postData: JSON.stringify({ ...route.request().postDataJSON(), limit: 1 }) }),
  )
  // The allowance hasn't loaded yet. The user has to see it before the claim is submitted.
  await tap(employee, '提交')
  await deliver()
  await toast(employee, '表单内容已更新，请核对后提交')
  await waitForText(employee, '￥400.00')
  const request = employee.waitForRequest('**/reim/add')
  await tap(employee, '提交')
  const sent = (await request).postDataJSON()
  expect(sent).toMatchObject({
    reimAmount: 2043.5,
    temUserTravelRecords: [{ travelAllewanAmount: 400 }, { travelAllewanAmount: 0 }],
  })
  await waitForText(employee, '恭喜！提交成功')

  const approver = await openAsApprover(sent.reimNo)
  await waitForText(approver, '报销结果')
  await expect
    .poll(valuesOf(approver, '申请人', '报销类型', '个人支付', '公司支付', '补贴合计', '实报金额'))
    .toEqual(['张三', '差旅报销', 1643.5, 0, 400, 2043.5])
  await rows(approver).filter({ hasText: '553.50' }).click()
  await expect
    .poll(valuesOf(approver, '消费类型', '消费者', '金额', '出发地点', '到达地点', '备注', '付款方', '项目'))
    .toEqual(['火车票', '张三', 553.5, '北京', '上海', '客户现场调研', '个人支付', '项目一'])
  await back(approver)
  await allowance(approver, '张三').click()
  await approver.getByPlaceholder('请输入实发金额').fill('5000')
  expect(await top(approver).getByText('删除').count()).toBe(0)
  app.server.injectFault('update_allowance_amount', { runFirst: true, status: 500, times: 2 })
  await tap(approver, '保存')
  await toast(approver, '结果未知，请返回核对报销单')
  await back(approver)
  // The approver sees the amount that would now be paid.
  await waitForText(approver, '￥6643.50')
  await allowance(approver, '张三').click()
  await approver.getByPlaceholder('请输入实发金额').fill('150.5')
  await tap(approver, '保存')
  await waitForText(approver, '￥1794.00')
  await decide(approver, '同意', '按标准发放')
  await toast(approver, '审批成功')

  await tap(employee, '我的申请')
  for (const text of ['￥150.50', '￥1794.00', '【部门经理审批】按标准发放'])
    await waitForText(employee, text)
  expect(errors).toEqual([])
  await Promise.all([employee.close(), approver.close()])
})

test('a reduced allowance reduces the loan amount that the claim offsets', async () => {
  const { world } = app.server
  const claim = world.tables.claims.find(({ shares, reimStatus }) => shares.length && reimStatus === '20')!
  // Make the claim's total lower than the loan that it offsets.
  claim.reimLines = claim.reimLines.filter(({ reimItem }) => reimItem !== '11')
  shareOut(world, claim)
  const approver = await openAsApprover(claim.reimNo)
  await waitForText(approver, '￥486.00')
  const sums = valuesOf(approver, '个人支付', '公司支付', '消费合计', '借款冲抵')
  expect(await sums()).toEqual([86, 1280, 1366, 486])
  await allowance(approver, '张三').click()
  await approver.getByPlaceholder('请输入实发金额').fill('150.5')
  // The response may lack the claim's new total.
  app.server.injectFault('update_allowance_amount', { runFirst: true, body: '{"retCode":"200"}', times: 1 })
  await tap(approver, '保存')
  await waitForText(approver, '￥236.50')
  await approver.close()
})

test.for([
  ['android', ClaimType.travel],
  ['iOS', ClaimType.guests],
] as const)('a rejected claim is resubmitted, on %s', async ([platform, type]) => {
  const rejected = app.server.world.tables.claims.find(
    ({ applyBy, reimStatus, reimType }) => applyBy === 'u-1001' && reimStatus === '20' && reimType === type,
  )!
  const approver = await openAsApprover(rejected.reimNo)
  await decide(approver, '驳回', '请补充说明')
  await toast(approver, '操作成功，审批已驳回')

  const employee = await app.phone({ user: '1001', page: 'components/expense/expense-main', platform })
  await tap(employee, '已驳回')
  const card = cards(employee, rejected.reimNo)
  await card.getByText('查看详情').click()
  await waitForText(employee, '【部门经理审批】请补充说明')
  await waitForIdle(employee)
  await top(employee).getByRole('button', { name: '重新填报', exact: true }).click()
  const count = rejected.reimLines.length
  await waitForText(employee, '报销申请')
  await expect.poll(() => rows(employee).count()).toBe(count)
  await employee.getByPlaceholder('请填写备注').fill('已补充')

  await rows(employee).last().locator('.action').click()
  await press(employee, '确定')
  await expect.poll(() => rows(employee).count()).toBe(count - 1)
  // A record that was removed by mistake can be added again.
  const last = rejected.reimLines.at(-1)!
  await toggleRecords(employee, `￥${last.reimAmount.toFixed(2)}`)
  await expect.poll(() => rows(employee).count()).toBe(count)
  await addReceipts(employee, platform === 'iOS' ? 'reimUpload' : 'fileUpload')
  // The claim arrives, but its response is lost.
  app.server.injectFault('reimAdd', { runFirst: true, status: 503, times: 1 })
  await tap(employee, '提交')
  await waitForText(employee, '恭喜！提交成功')
  const resubmitted = app.server.world.tables.claims.filter(({ lastApply }) => lastApply === rejected.reimNo)
  const { fileId } = app.server.world.tables.receipts.at(-1)!
  expect(resubmitted).toMatchObject([{ reimLines: { length: count }, reimFiles: [{ fileId }] }])
  // These fields differ: the note and the receipts were edited, the records' consumers become companions, loans have to
  // be chosen again, and no allowance has been approved yet. All others are unchanged, except the order of the records.
  const { reimFiles, shares, userTravelRecords } = resubmitted[0]!
  const retinues = [{ userId: 'u-1001', userName: '张三' }]
  const changed = { applyDesc: '已补充', reimFiles, retinues, shares, userTravelRecords }
  const reimLines = byDate(rejected.reimLines)
  expect(enteredFields(resubmitted[0]!)).toEqual(enteredFields({ ...rejected, ...changed, reimLines }))

  await back(employee)
  await waitForText(employee, '已驳回')
  await expect
    .poll(() => card.getByText('重新填报').count(), { message: 'a claim can be resubmitted only once' })
    .toBe(0)
  await Promise.all([employee.close(), approver.close()])
})

test('a claim that can’t be submitted keeps its input, and the form says why', async () => {
  const page = await app.phone({ user: '1001', page: 'components/expense/expense-main' })
  await tap(page, '已驳回')
  app.server.injectFault('travelNatureQuery', { body: '{"retCode":"200"}', times: 1 })
  await top(page)
    .locator('.card', { hasText: 'R20240105' })
    .getByText('重新填报')
    .filter({ visible: true })
    .click()
  await rows(page).first().waitFor()
  await tap(page, '报销性质')
  await page.locator('.box').getByText('当前企业没有添加报销性质', { exact: false }).waitFor()
  await press(page, '确定')
  // The next tap loads the list again.
  await tap(page, '报销性质')
  await page.locator('.box').getByText('内部会议').waitFor()
  await press(page, '取消')
  await page.getByPlaceholder('请填写备注').fill('发票已更换')
  // Without the allowance the applicant would get too little, so the form asks first.
  app.server.injectFault('reimGetCount', { status: 503 })
  await rows(page).last().locator('.action').click()
  await press(page, '确定')
  await tap(page, '提交')
  await reply(page, '未能获取差旅补贴，是否继续提交？', '取消')
  app.server.injectFault('reimGetCount', undefined)
  await tap(page, '提交')
  await toast(page, '表单内容已更新，请核对后提交')
  app.server.injectFault('reimAdd', { body: '{"retCode":"400","retMsg":"请稍后再试"}', times: 1 })
  await tap(page, '提交')
  await toast(page, '请稍后再试')
  await waitForIdle(page)
  await expect.poll(() => page.getByPlaceholder('请填写备注').inputValue()).toBe('发票已更换')
  // A record has been changed on another phone. The user has to see its new amount before the claim is submitted.
  const { claims, lines } = app.server.world.tables
  const [{ lineId } = { lineId: '' }] = claims.find(({ reimNo }) => reimNo === 'R20240105')!.reimLines
  lines.find((line) => line.lineId === lineId)!.reimAmount = 777
  await tap(page, '提交')
  await toast(page, '消费记录已有变动，请核对后提交')
  await rows(page).filter({ hasText: '777.00' }).waitFor()
  // The allowance is calculated again. The user has to see it before the claim is submitted.
  await allowance(page, '张三').waitFor()
  await tap(page, '提交')
  await waitForText(page, '恭喜！提交成功')
  await page.close()
})

test('a record whose new kind doesn’t fit the claim opens again as it was saved', async () => {
  const page = await app.phone({ user: '1001', page: form })
  const open = async () => {
    await rows(page).first().click()
    await waitForText(page, '合同')
  }
  await pick(page, '请选择报销类型', '市内交通报销')
  await toggleRecords(page, '￥52.50')
  await open()
  await pick(page, '市内交通', '办公费')
  await pick(page, '请选择日期')
  await tap(page, '保存')
  await toast(page, '消费记录费用类别填写有误，请检查')
  await open()
  await waitForText(page, '办公费')
  await page.close()
})

test('a new claim gets the ticked records, and none from an earlier form', async () => {
  const page = await app.phone({ user: '1001', page: 'components/expense/expense-main' })
  const stored = () => page.evaluate(() => localStorage['page.consume'] as string | undefined)
  const openList = () => page.goto(`${app.server.address}/?page=components/consume/consume-list`)
  await tap(page, '已驳回')
  await cards(page, 'R20240106').getByText('重新填报').click()
  await expect.poll(() => rows(page).count()).toBe(2)
  await tap(page, '请添加消费记录')
  await tap(page, '确定')
  await back(page)
  await expect.poll(stored).toBeUndefined()

  await openList()
  await tick(page, '￥120.00')
  await tick(page, '￥23.00')
  await tap(page, '去报销')
  await expect.poll(() => rows(page).count()).toBe(2)
  // One of the records is handed over to a colleague on another phone.
  const line = app.server.world.tables.lines.find(
    ({ applyBy, reimAmount }) => applyBy === 'u-1001' && reimAmount === 23,
  )!
  line.applyBy = 'u-1006'
  await back(page)
  await expect.poll(() => rows(page).filter({ hasText: '￥23.00' }).count()).toBe(0)
  await tap(page, '去报销')
  await waitForText(page, '报销申请')
  await expect.poll(() => rows(page).count()).toBe(1)
  await page.close()
})
