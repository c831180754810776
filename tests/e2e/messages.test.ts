// Messages, applications for other matters, and the refund of an insurance policy.
import { expect, test } from 'vitest'
import { pageErrors } from '../browser'
import { delayResponse } from '../delay-response'
import { useApp } from '../use-app'
import { back, cards, fill, press, tap, toast, top, waitForIdle, waitForText } from '../user'

const app = useApp()

test('a message opens the application that waits for a decision, and is marked as read', async () => {
  const page = await app.phone({ user: '1001', page: 'components/message/my-msg' })
  const errors = pageErrors(page)
  const unread = async () => Number(await top(page).locator('.entry .count').first().innerText())
  await waitForIdle(page)
  const before = await unread()

  // A message that couldn't be marked as read opens nothing.
  app.server.injectFault('msgRead', { status: 500, times: 2 })
  await tap(page, '审批流程')
  const message = top(page).locator('.message', { hasText: '提交了机票订单' }).first()
  await message.getByText('点击查看').click()
  await toast(page, '暂时无法打开消息，请稍后重试')
  await waitForIdle(page)
  await message.getByText('点击查看').click()
  await waitForText(page, '吴十')
  // A page that was opened from a message offers no decision. The approver decides in the list of tasks.
  await waitForIdle(page)
  expect(await top(page).getByRole('button', { name: '同意' }).count()).toBe(0)
  await back(page)
  await message.waitFor()
  await expect.poll(() => message.getByText('新', { exact: true }).count()).toBe(0)
  await back(page)
  await expect.poll(unread).toBe(before - 1)
  expect(errors.filter((error) => !error.includes('500'))).toEqual([])
  await page.close()
})

test('the dot at the messages stays until they are read', async () => {
  const page = await app.phone({ user: '1002', page: 'components/main/business' })
  const icon = top(page).getByLabel('消息')
  const dot = icon.locator('.dot')
  await dot.waitFor()
  await icon.click()
  await waitForText(page, '消息')
  // This response arrives after the next one, and must be ignored.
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

test('a matter is submitted and approved, and another one withdrawn', async () => {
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

  // The page for trips can show other matters too: without a journey, and with the amount in the dialog.
  await approver.goto(`${app.server.address}/?page=components/travel/travel-detail?no=${matterNo}&role=0`)
  await waitForText(approver, '张三')
  expect(await top(approver).getByText('行程', { exact: true }).count()).toBe(0)
  await tap(approver, '同意')
  await approver.locator('.box').getByText('张三的出差申请 ￥12.30').waitFor()
  await press(approver, '取消')

  await approver.goto(`${app.server.address}/?page=components/matter/matter-detail?no=${matterNo}&role=0`)
  await waitForText(approver, '更换打印机')
  await fill(approver, '请输入审批意见', '同意，请走协议供应商')
  // The page shows the decision although the response is lost.
  app.server.injectFault('matterApproval', { status: 502, runFirst: true, times: 1 })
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

test('an active insurance policy can be refunded once', async () => {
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
