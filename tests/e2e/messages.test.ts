// What reaches a user by message, what he asks his company for, and an insurance that he gives back.
import { afterAll, beforeAll, expect, test } from 'vitest'
import { startApp, type App } from '../app'
import { pageErrors } from '../browser'
import { delayResponse } from '../delay-response'
import { back, cards, fill, press, tap, toast, top, waitForIdle, waitForText } from '../user'

let app: App
beforeAll(async () => {
  app = await startApp()
})
afterAll(() => app?.close())

test('a message leads to what waits for a decision, and counts as read when one is back', async () => {
  const page = await app.phone({ user: '1001', page: 'components/message/my-msg' })
  const faults = pageErrors(page)
  const unread = async () => Number(await top(page).locator('.entry .count').first().innerText())
  await waitForIdle(page)
  const before = await unread()

  // A message that couldn't be marked as read opens nothing.
  app.server.behave('msgRead', { status: 500, times: 2 })
  await tap(page, '审批流程')
  const message = top(page).locator('.message', { hasText: '提交了机票订单' }).first()
  await message.getByText('点击查看').click()
  await toast(page, '暂时无法打开消息，请稍后重试')
  await waitForIdle(page)
  await message.getByText('点击查看').click()
  await waitForText(page, '吴十')
  // He reads here; he decides where the task waits.
  await waitForIdle(page)
  expect(await top(page).getByRole('button', { name: '同意' }).count()).toBe(0)
  await back(page)
  await message.waitFor()
  await expect.poll(() => message.getByText('新', { exact: true }).count()).toBe(0)
  await back(page)
  await expect.poll(unread).toBe(before - 1)
  expect(faults.filter((fault) => !fault.includes('500'))).toEqual([])
  await page.close()
})

test('the dot at the messages stays until they have been read', async () => {
  const page = await app.phone({ user: '1002', page: 'components/main/business' })
  const icon = top(page).getByLabel('消息')
  const dot = icon.locator('.dot')
  await dot.waitFor()
  await icon.click()
  await waitForText(page, '消息')
  // What is asked for now is answered when the next answer is there already, and is no news any more.
  const deliver = await delayResponse(page, 'msgUnRead')
  await back(page)
  await dot.waitFor()
  await icon.click()
  await waitForText(page, '消息')
  for (const message of app.server.world.tables.messages)
    if (message.userId === 'u-1002') message.msgReadStatus = '1'
  await back(page)
  await icon.waitFor()
  await dot.waitFor({ state: 'detached' })
  await deliver()
  expect(await dot.count()).toBe(0)
  await page.close()
})

test('a matter from its application to the decision; another one is taken back', async () => {
  const [page, approver] = await Promise.all([
    app.phone({ user: '1001', page: 'components/matter/matter-apply' }),
    app.phone({ user: '1002', page: 'components/approval/approval-all' }),
  ])
  const apply = async (remark: string) => {
    await tap(page, '事项类别')
    await press(page, '确定')
    await fill(page, '请输入预估金额', '0')
    await fill(page, '请填写备注', remark)
    await tap(page, '提交')
    await toast(page, '请输入正确的金额(保留小数点后面两位)')
    await fill(page, '请输入预估金额', '12.30')
    const request = page.waitForRequest('**/matter/add')
    await tap(page, '提交')
    return (await request).postDataJSON() as { matterNo: string; matterAmount: number }
  }
  const { matterNo, matterAmount } = await apply('更换打印机')
  expect(matterAmount).toBe(12.3)
  await waitForIdle(page)

  // Among the trips it is told from them, with what it costs.
  await approver.goto(`${app.server.address}/?page=components/travel/travel-detail?no=${matterNo}&role=0`)
  await waitForText(approver, '张三')
  expect(await top(approver).getByText('行程', { exact: true }).count()).toBe(0)
  await tap(approver, '同意')
  await approver.locator('.box').getByText('张三的出差申请 ￥12.30').waitFor()
  await press(approver, '取消')

  await approver.goto(`${app.server.address}/?page=components/matter/matter-detail?no=${matterNo}&role=0`)
  await waitForText(approver, '更换打印机')
  await fill(approver, '请输入审批意见', '同意，请走协议供应商')
  // He sees what he has decided, though its answer is lost.
  app.server.behave('matterApproval', { status: 502, runFirst: true, times: 1 })
  await tap(approver, '同意')
  await waitForText(approver, '审批日期')

  await page.goto(`${app.server.address}/?page=components/matter/matter-main`)
  await top(page).getByText('12.30').filter({ visible: true }).first().click()
  await waitForText(page, '【审批意见】同意，请走协议供应商')

  await page.goto(`${app.server.address}/?page=components/matter/matter-apply`)
  const second = await apply('不再需要')
  await waitForIdle(page)
  await page.goto(`${app.server.address}/?page=components/matter/matter-detail?no=${second.matterNo}`)
  await tap(page, '取消申请')
  await expect
    .poll(() => app.server.world.tables.matters.find((matter) => matter.matterNo === second.matterNo))
    .toMatchObject({ matterStatus: '95' })
  await Promise.all([page.close(), approver.close()])
})

test('a policy in force is given back once', async () => {
  const page = await app.phone({ user: '1001', page: 'components/personal/order/ins-main-order' })
  await waitForIdle(page)
  const card = cards(page, '投保成功').first()
  const number = /B\d+-\d+/.exec(await card.innerText())![0]
  await card.getByText('查看详情').click()
  await waitForText(page, '保险保单详情')
  await tap(page, '退款')
  await press(page, '取消')
  await tap(page, '退款')
  await press(page, '确定')
  await expect
    .poll(() => top(page).locator('.card', { hasText: number }).filter({ visible: true }).first().innerText())
    .not.toContain('投保成功')
  await page.close()
})
