// Who has no finger on the screen works with Tab, Enter and the arrows, and hears where he is.
import type { Page } from 'playwright-core'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { startApp, type App } from '../app'
import { pageErrors } from '../browser'
import { waitForIdle } from '../user'

let app: App
beforeAll(async () => {
  app = await startApp()
})
afterAll(() => app?.close())

/** What a screen reader calls the button or field that the keyboard stands on; nothing for a whole page or list. */
const reached = (page: Page) =>
  page.evaluate(() => {
    const { activeElement: taker } = document
    if (!taker?.matches('button, input, textarea, [role=button], [role=tab], [role=spinbutton]')) return ''
    const told = [taker.ariaLabel, taker.getAttribute('placeholder'), taker.textContent]
    return told.find((text) => text?.trim()) ?? ''
  })

/** Moves on with Tab to what is called so. */
async function reach(page: Page, name: string): Promise<void> {
  await waitForIdle(page)
  const isThere = async () => {
    for (let stops = 0; stops < 80; stops++) {
      await page.keyboard.press('Tab')
      if ((await reached(page)).includes(name)) return true
    }
    return false
  }
  await expect.poll(isThere, { message: name, timeout: 20_000 }).toBe(true)
}
async function enter(page: Page, ...names: string[]): Promise<void> {
  for (const name of names) {
    await reach(page, name)
    await page.keyboard.press('Enter')
  }
}
/** The page or box that has opened has the focus, or what is in it, and is called so. */
const hears = (page: Page, name: string) =>
  expect
    .poll(() =>
      page.evaluate(() => document.activeElement?.closest('main, [role=dialog]')?.getAttribute('aria-label')),
    )
    .toContain(name)

test('from the sign-in to a loan, and to its approval, by keys alone', async () => {
  const employee = await app.phone()
  const faults = [pageErrors(employee)]
  const type = (text: string) => employee.keyboard.type(text)
  await hears(employee, '登录')
  await reach(employee, '请输入您的手机号')
  await type('13800001001')
  await reach(employee, '请输入密码')
  await type('sample-2024')
  await employee.keyboard.press('Enter')
  await hears(employee, '公务')
  await enter(employee, '管理')
  await hears(employee, '管理')

  await enter(employee, '借款申请')
  await hears(employee, '借款申请')
  await enter(employee, '请选择借款类型')
  await hears(employee, '请选择')
  await employee.getByRole('spinbutton', { name: '借款类型' }).press('End')
  await enter(employee, '确定')
  // He goes on where he was.
  await expect.poll(() => reached(employee)).toContain('借款类型')
  await reach(employee, '申请事由')
  await type('华南巡展')
  await reach(employee, '借款金额')
  await type('86.5')
  await enter(employee, '提交')
  await hears(employee, '提交成功')
  expect(await employee.title()).toBe('提交成功 - 商旅费控')

  const approver = await app.phone({ user: '1002', page: 'components/approval/approval-main' })
  faults.push(pageErrors(approver))
  await enter(approver, '张三')
  await expect.poll(() => approver.title()).not.toContain('我的审批')
  await enter(approver, '同意')
  await hears(approver, '张三')
  await approver.keyboard.type('可以')
  await enter(approver, '确定')
  await hears(approver, '我的审批')
  expect(faults.flat()).toEqual([])
  await Promise.all([employee.close(), approver.close()])
})

test('a sheet that a page opens is entered, and left to where one was', async () => {
  const page = await app.phone({ user: '1001', page: 'components/consume/consume-list' })
  await enter(page, '添加')
  await hears(page, '添加消费记录')
  // The whole sheet has the focus, and is no button.
  await page.keyboard.press('Enter')
  await page.keyboard.press('Tab')
  await expect.poll(() => reached(page)).toContain('手工填')
  await page.keyboard.press('Escape')
  await expect.poll(() => reached(page)).toBe('添加')
  await page.close()
})
