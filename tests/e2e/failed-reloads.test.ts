// Data on the screen stays if it can't be reloaded, and is updated after the server has refused an action.
import type { Page } from 'playwright-core'
import { beforeAll, expect, onTestFinished, test } from 'vitest'
import { Subject } from '#domain/codes/messages'
import { chinaNow, timestamp } from '#domain/dates'
import { operations, type OperationName } from '#domain/operations'
import { phoneSize } from '../browser'
import { delayResponse } from '../delay-response'
import { useApp } from '../use-app'
import { back, cards, press, simulate, tap, toast, top, waitForIdle, waitForText } from '../user'

// Delay all simulated external events, so that no unexpected messages arrive.
const app = useApp({ settings: { delay: 3600 } })
let approver: Page
beforeAll(async () => {
  approver = await app.phone({ user: '1002', page: 'components/approval/approval-list' })
})

const open = (page: Page, address: string) => page.goto(`${app.server.address}/?page=components/${address}`)
const again = '加载失败，点击重试'
const count = (page: Page, text: string) => top(page).getByText(text, { exact: true }).count()

/** Returns an array that collects the status of each response to an operation from now on. */
function statusesOf(page: Page, operation: OperationName): number[] {
  const statuses: number[] = []
  page.on('response', (response) => {
    if (response.url().includes(operations[operation].path)) statuses.push(response.status())
  })
  return statuses
}

test('a list keeps its rows while the phone is offline, also after a deletion that couldn’t be sent', async () => {
  const page = await app.phone({ user: '1001', page: 'components/personal/my-card' })
  const row = top(page)
    .getByText(app.server.world.tables.titles[0]!.entName)
    .filter({ visible: true })
    .first()
  await row.click()
  await page.locator('[data-page$="add-company"]').waitFor()
  await simulate(page, { online: false })
  await back(page)
  await waitForIdle(page)
  await row.click({ delay: 700 })
  await tap(page, '删除')
  await press(page, '确定')
  await toast(page, '无法连接服务器，请稍后重试')
  await waitForIdle(page)
  await row.waitFor()
  expect(await count(page, again)).toBe(0)
  await page.close()
})

test.for<[address: string, name: string, operation: OperationName]>([
  ['personal/contact', '安雨桐', 'personQuery'],
  ['personal/my-card', '样板传媒有限公司', 'companyQuery'],
  ['consume/consume-list', '快递费', 'consumeQueryByMonth'],
])('a list that can’t be reloaded after an edit offers a retry: %s', async ([address, name, operation]) => {
  const page = await app.phone({ user: '1001', page: `components/${address}` })
  const row = top(page).getByText(name).filter({ visible: true }).first()
  await row.click()
  app.server.injectFault(operation, { status: 502, times: 1 })
  await tap(page, '保存')
  await tap(page, again)
  await row.waitFor()
  await page.close()
})

test('if the rows after deleted ones can’t be loaded, a tap loads them again', async () => {
  const { world, injectFault } = app.server
  const one = world.tables.contacts[0]!
  for (let index = 0; index < 21; index++) {
    const name = `联系人${String(index).padStart(2, '0')}`
    world.tables.contacts.push({ ...one, userId: 'u-1004', contactId: `C${index}`, contactName: name })
  }
  const page = await app.phone({ user: '1004', page: 'components/personal/contact' })
  const rows = top(page).getByText(/^联系人\d\d$/)
  await expect.poll(() => rows.count()).toBe(20)
  const removeFirst = async () => {
    await rows.first().click({ delay: 700 })
    await tap(page, '删除')
    await press(page, '确定')
  }
  injectFault('personQuery', { status: 502 })
  await removeFirst()
  await waitForText(page, again)
  await expect.poll(() => rows.count()).toBe(19)
  // While rows are loading there is no retry button.
  const deliver = await delayResponse(page, 'personQuery')
  await removeFirst()
  await expect.poll(() => rows.count()).toBe(18)
  expect(await count(page, again)).toBe(0)
  await deliver()
  injectFault('personQuery', undefined)
  await tap(page, again)
  await expect.poll(() => rows.count()).toBe(19)
  await page.close()
})

test('a refused decision keeps the loaded pages and the scroll position, and a failed sorting shows an error', async () => {
  const page = approver
  await open(page, 'approval/approval-main?selected=tab0')
  const rows = cards(page, '同意')
  await expect.poll(() => rows.count()).toBe(20)
  await rows.last().hover()
  await page.mouse.wheel(0, 9000)
  await expect.poll(() => rows.count()).toBeGreaterThan(20)
  await waitForIdle(page)
  await rows.last().scrollIntoViewIfNeeded()
  const all = await rows.count()
  const scrollTop = () => rows.first().evaluate((row) => row.closest('.scroller')!.scrollTop)

  app.server.injectFault('workflowApproval', { body: '{"retCode":"400","retMsg":"请稍候再审批"}', times: 1 })
  app.server.injectFault('approvalQuery', { status: 502, times: 2 })
  await rows.last().getByText('同意').click()
  const before = await scrollTop()
  expect(before).toBeGreaterThan(500)
  await press(page, '确定')
  await toast(page, '请稍候再审批')
  await waitForIdle(page)
  await expect.poll(() => rows.count()).toBe(all)
  // The footer of the list may have disappeared meanwhile.
  expect(Math.abs((await scrollTop()) - before)).toBeLessThan(100)

  // In a low window, the error would be above the screen if the list were still scrolled down.
  onTestFinished(() => page.setViewportSize(phoneSize.viewport!))
  await page.setViewportSize({ width: 430, height: 300 })
  app.server.injectFault('approvalQuery', { status: 502, times: 1 })
  await top(page).getByLabel('排序').click()
  await waitForText(page, again)
  expect(
    await top(page)
      .getByText(again)
      .evaluate((text) => text.closest('.scroller')!.scrollTop),
  ).toBe(0)
  await tap(page, again)
  await expect.poll(() => rows.count()).toBe(20)
})

test('the last task can be loaded, however fast the others are decided', async () => {
  const { flow, clock } = app.server.world
  const waiting = () => flow.tasks('u-1002', 'open')
  for (const { approval } of waiting().slice(23)) flow.decideOpenTask(approval.applyNo, { at: clock.time() })
  expect(waiting().length).toBe(23)
  await open(approver, 'approval/approval-list')
  const rows = cards(approver, '同意')
  await expect.poll(() => rows.count()).toBe(20)
  const loans = rows.filter({ hasText: /借款|额度/ })
  app.server.injectFault('approvalQuery', { runFirst: true, delay: 3000, times: 1 })
  for (const left of [22, 21]) {
    await loans.first().getByText('驳回').click()
    await press(approver, '确定')
    await expect.poll(() => waiting().length).toBe(left)
  }
  await expect.poll(() => rows.count()).toBe(20)
  await rows.last().hover()
  // The mouse wheel has to pause before it can pull again.
  await expect
    .poll(
      async () => {
        await approver.mouse.wheel(0, 9000)
        return rows.count()
      },
      { interval: 400 },
    )
    .toBe(21)
})

test('the list of all tasks loads the open and the decided ones', async () => {
  const { flow } = app.server.world
  const all = [...flow.tasks('u-1002', 'open'), ...flow.tasks('u-1002', 'closed')]
  const listed = all.filter(({ approval }) => ['1', '2', '3'].includes(approval.adapter.applyType))
  await open(approver, 'approval/approval-all')
  const rows = top(approver).locator('.scroller .row')
  await rows.first().waitFor()
  await rows.first().hover()
  await expect
    .poll(
      async () => {
        await approver.mouse.wheel(0, 9000)
        return rows.count()
      },
      { interval: 400, timeout: 30_000 },
    )
    .toBe(listed.length)
})

const task = {
  applyType: '3',
  applyNo: 'T1',
  applyUser: { realName: '张三' },
  applyTime: '2024-01-02 10:00:00',
}
const responses: [what: string, body: object, message: string, rows: number][] = [
  ['without data', {}, '暂无数据', 0],
  ['with null as its data', { data: null }, '暂无数据', 0],
  ['with null as its list', { data: { totalCount: null, items: null } }, '暂无数据', 0],
  ['with rows that have no ID', { data: { totalCount: 2, items: [task, task] } }, '', 2],
  ['that refuses the request', { retCode: '400', retMsg: '您没有审批权限' }, '您没有审批权限', 0],
  ['that says that nothing was found', { retCode: '600', retMsg: '没有相关单据' }, '没有相关单据', 0],
]
test.for(responses)('a list can show a response %s', async ([, body, message, rows]) => {
  app.server.injectFault('approvalDone', { body: JSON.stringify({ retCode: '200', ...body }) })
  await open(approver, 'approval/approval-done')
  if (message) await waitForText(approver, message)
  await expect.poll(() => top(approver).locator('.card').count()).toBe(rows)
  expect(await count(approver, again)).toBe(0)
  app.server.injectFault('approvalDone', undefined)
})

test('an application of an unknown kind says that this version can’t show it', async () => {
  const items = [{ ...task, applyType: '9' }]
  app.server.injectFault('approvalDone', {
    body: JSON.stringify({ retCode: '200', data: { totalCount: 1, items } }),
  })
  await open(approver, 'approval/approval-done')
  await top(approver).locator('.card').click()
  await toast(approver, '当前版本不支持查看该类申请')
  app.server.injectFault('approvalDone', undefined)
})

test('handing over the last record is shown as successful even if the response was lost', async () => {
  const page = await app.phone({ user: '1001', page: 'components/main/unopen' })
  await page.evaluate(() => (localStorage['page.consume'] = '[{"lineId":"X1004"}]'))
  app.server.injectFault('replaceReim', { status: 502, runFirst: true, times: 1 })
  app.server.injectFault('consumeQueryByMonth', { body: '{"retCode":"200","data":null}' })
  await open(page, 'travel/common-user?purpose=replaceReim')
  await tap(page, '李四')
  await tap(page, '发送')
  await toast(page, '发送成功')
  app.server.injectFault('consumeQueryByMonth', undefined)
  await page.close()
})

test.for([
  { from: '', result: '结果未知，请在“消费记录”中查看', text: '办公费用', lost: 1 },
  { from: '', result: '发送成功', text: '通讯费', lost: 0 },
  { from: 'bill', result: '发送成功', text: '快递费', lost: 0 },
])('after a hand-over the list no longer offers that record: %o', async ({ from, result, text, lost }) => {
  const page = await app.phone({ user: '1001', page: `components/consume/consume-list?from=${from}` })
  const record = top(page).locator('article', { hasText: text })
  await record.locator('.check').click()
  await tap(page, '找别人帮我报销')
  await tap(page, '孙八')
  if (lost) app.server.injectFault('replaceReim', { status: 502, runFirst: true, times: lost })
  // After a lost response, the client first looks for the record in the list.
  app.server.injectFault('consumeQueryByMonth', { status: 502, times: 1 + lost })
  await tap(page, '发送')
  await toast(page, result)
  await tap(page, again)
  await top(page).locator('article').first().waitFor()
  await waitForIdle(page)
  expect([await record.count(), await top(page).locator('.tally').count()]).toEqual([0, 0])
  await page.close()
})

test('an empty list of repayments can be pulled to refresh it', async () => {
  const page = await app.phone({ user: '1003' })
  app.server.injectFault('repayQuery', {
    body: '{"retCode":"200","data":{"totalCount":0,"items":[]}}',
    times: 1,
  })
  await open(page, 'main/repay-list')
  await waitForText(page, '暂无还款信息')
  const statuses = statusesOf(page, 'repayQuery')
  await top(page).locator('.scroller').hover()
  await page.mouse.wheel(0, -600)
  await expect.poll(() => statuses.length).toBe(1)
  await page.close()
})

test.for([
  ['main/loan-detail?no=L0', '单据不存在或无权查看'],
  ['travel/travel-detail?no=T0', '单据不存在或无权查看'],
  ['expense/expense-detail?no=E0', '单据不存在或无权查看'],
  ['main/repay-undone?no=R0', '单据不存在或无权查看'],
  ['personal/card', '企业信息未维护'],
  ['bill/bill-detail?from=qrcode&params=hello', '无法识别的发票二维码'],
  ['bill/bill-detail?from=qrcode&params=01,04,1100,12345679,10.00,20240102,1', '发票查验未通过'],
])('a page that the server refuses shows the reason, and no retry button: %s', async ([address, reason]) => {
  app.server.injectFault('orgGet', { body: '{"retCode":"400","retMsg":"企业信息未维护"}', times: 1 })
  await open(approver, address!)
  await waitForText(approver, reason!)
  await waitForIdle(approver)
  expect(await count(approver, again)).toBe(0)
})

test('after a refused decision the page shows the current steps, and steps that failed to load can be loaded again', async () => {
  const { flow, org, tables } = app.server.world
  const waiting = flow.tasks('u-1002', 'open').map(({ approval }) => approval.applyNo)
  const loan = tables.loans.find(({ loanNo, checkBy }) => waiting.includes(loanNo) && !checkBy)!
  app.server.injectFault('approvalHistory', { status: 502, times: 2 })
  await open(approver, `main/loan-detail?no=${loan.loanNo}&role=0`)
  await tap(approver, again)
  const openStep = top(approver).getByText(/待审批/)
  await openStep.waitFor()
  flow.withdraw(org.staff(loan.applyBy)!, loan.loanNo, Subject.loan)
  await tap(approver, '同意')
  await press(approver, '确定')
  await top(approver).getByText('【取消申请】').waitFor()
  await expect.poll(() => openStep.count()).toBe(0)
  await expect.poll(() => count(approver, '同意')).toBe(0)
})

test('a refused decision hides the decision buttons, even if the application can’t be reloaded', async () => {
  const { flow, org, tables } = app.server.world
  const waiting = flow.tasks('u-1002', 'open').map(({ approval }) => approval.applyNo)
  const loan = tables.loans.find(({ loanNo, checkBy }) => waiting.includes(loanNo) && !checkBy)!
  await open(approver, `main/loan-detail?no=${loan.loanNo}&role=0`)
  await tap(approver, '同意')
  flow.withdraw(org.staff(loan.applyBy)!, loan.loanNo, Subject.loan)
  app.server.injectFault('loanGet', { status: 503, times: 1 })
  await press(approver, '确定')
  await toast(approver, '该审批任务不存在或已处理')
  await expect.poll(() => count(approver, '同意')).toBe(0)
})

test('a matter that was withdrawn elsewhere shows that, and offers no more actions', async () => {
  const { flow, org, tables } = app.server.world
  const matter = tables.matters.find((row) => row.matterStatus === '20' && !row.checkBy)!
  const page = await app.phone({ user: matter.applyBy.slice(2) })
  await open(page, `matter/matter-detail?no=${matter.matterNo}`)
  await top(page).getByText('取消申请', { exact: true }).waitFor()
  flow.withdraw(org.staff(matter.applyBy)!, matter.matterNo, Subject.matter)
  await tap(page, '取消申请')
  await top(page)
    .getByText(/.+取消申请$/)
    .waitFor()
  await expect.poll(() => count(page, '取消申请')).toBe(0)
  await page.close()
})

test('the confirmation dialog names the applicant, however late the name loads', async () => {
  const { flow, org } = app.server.world
  const { approval } = flow.tasks('u-1002', 'open').find(({ approval }) => approval.applyNo.startsWith('T'))!
  const applicant = org.userName(approval.adapter.row(approval.applyNo)!.applyBy)
  app.server.injectFault('userGet', { delay: 8000 })
  await open(approver, `travel/travel-detail?no=${approval.applyNo}&role=0`)
  await tap(approver, '同意')
  await approver.locator('.box').getByText(`${applicant}的出差申请`).first().waitFor()
  await press(approver, '取消')
  app.server.injectFault('userGet', undefined)
})

test('the remaining time is shown even if the phone’s clock is behind the server’s', async () => {
  const createAt = timestamp(chinaNow(new Date(Date.now() + 5000)))
  const items = [{ ...task, taskId: 'K1', applyType: '5', createAt }]
  app.server.injectFault('approvalQuery', {
    body: JSON.stringify({ retCode: '200', data: { totalCount: 1, items } }),
    times: 1,
  })
  await open(approver, 'approval/approval-list')
  await cards(approver, '飞机消费').waitFor()
  await top(approver).getByRole('timer').waitFor()
})

test('a late response doesn’t replace a newer count of messages', async () => {
  const page = await app.phone({ user: '1001', page: 'components/main/business' })
  const dot = top(page).getByLabel('消息').locator('.dot')
  await dot.waitFor()
  const first = page.waitForRequest(`**${operations.msgUnRead.path}`)
  const deliver = await delayResponse(page, 'msgUnRead')
  await page.reload()
  await first
  await waitForIdle(page)
  await top(page).getByLabel('消息').click()
  await waitForText(page, '消息')
  for (const message of app.server.world.tables.messages) message.msgReadStatus = '1'
  const statuses = statusesOf(page, 'msgUnRead')
  await back(page)
  await expect.poll(() => statuses.length).toBe(1)
  await deliver()
  expect(await dot.count()).toBe(0)
  await page.close()
})

test('the home page shows the response to an earlier request if the newer one fails', async () => {
  const page = await app.phone({ user: '1001', page: 'components/main/unopen' })
  const first = page.waitForRequest(`**${operations.busineeRecordMy.path}`)
  const deliver = await delayResponse(page, 'busineeRecordMy')
  await open(page, 'main/main-mv')
  await first
  await tap(page, '酒 店')
  await top(page).locator('[data-page$="hotel-index"]').waitFor()
  const statuses = statusesOf(page, 'busineeRecordMy')
  await page.route(`**${operations.busineeRecordMy.path}`, (route) => route.fulfill({ status: 502 }))
  await back(page)
  await expect.poll(() => statuses).toContain(502)
  await deliver()
  await top(page).getByText('高级大床房').first().waitFor({ state: 'attached' })
  await page.close()
})

test('a new frequent passenger is listed at once', async () => {
  const page = await app.phone({ user: '1003', page: 'components/order/passenger' })
  await top(page)
    .getByText(/添加常用旅客|保存/)
    .first()
    .waitFor()
  await top(page).locator('header .action').last().click()
  await page.locator('[data-page$="add-passenger"]').waitFor()
  app.server.world.tables.travellers.push({
    ...app.server.world.tables.travellers[0]!,
    ownerId: 'u-1003',
    name: '新旅客',
  })
  await back(page)
  await waitForText(page, '新旅客')
  await page.close()
})
