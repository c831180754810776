// The client can be used with the keyboard alone: Tab, Enter and the arrows. Screen readers can name what has the
// focus.
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { pageErrors } from '../browser'
import { useApp } from '../use-app'
import { waitForIdle, waitForText } from '../user'

const app = useApp()

/** Returns the accessible name of the focused button or field, `''` if a whole page, sheet or list has the focus. */
const focusedControl = (page: Page) =>
  page.evaluate(() => {
    const { activeElement: focused } = document
    if (!focused?.matches('button, input, textarea, [role=button], [role=tab], [role=listbox]')) return ''
    const names = [focused.ariaLabel, focused.getAttribute('placeholder'), focused.textContent]
    return names.find((text) => text?.trim()) ?? ''
  })

/** Presses Tab until a control with this name has the focus. */
async function tabTo(page: Page, name: string): Promise<void> {
  await waitForIdle(page)
  const isReached = async () => {
    for (let stops = 0; stops < 80; stops++) {
      await page.keyboard.press('Tab')
      if ((await focusedControl(page)).includes(name)) return true
    }
    return false
  }
  await expect.poll(isReached, { message: name, timeout: 20_000 }).toBe(true)
}
/** Moves to each of these controls with Tab, and presses Enter there. */
async function pressEnterOn(page: Page, ...names: string[]): Promise<void> {
  for (const name of names) {
    await tabTo(page, name)
    // While a page is loading, it ignores Enter.
    await waitForIdle(page)
    await page.keyboard.press('Enter')
  }
}
/** Waits until the focus is on or in a page or dialog with this name. */
const waitForFocusIn = (page: Page, name: string) =>
  expect
    .poll(() =>
      page.evaluate(() => document.activeElement?.closest('main, [role=dialog]')?.getAttribute('aria-label')),
    )
    .toContain(name)

test('signing in, applying for a loan and approving it work with the keyboard alone', async () => {
  const employee = await app.phone()
  const errors = [pageErrors(employee)]
  const type = (text: string) => employee.keyboard.type(text)
  await waitForFocusIn(employee, '登录')
  await tabTo(employee, '请输入您的手机号')
  await type('13800001001')
  await tabTo(employee, '请输入密码')
  await type('sample-2024')
  await employee.keyboard.press('Enter')
  await waitForFocusIn(employee, '公务')
  await pressEnterOn(employee, '管理')
  await waitForFocusIn(employee, '管理')

  await pressEnterOn(employee, '借款申请')
  await waitForFocusIn(employee, '借款申请')
  await pressEnterOn(employee, '请选择借款类型')
  await waitForFocusIn(employee, '请选择')
  await employee.getByRole('listbox', { name: '借款类型' }).press('End')
  await pressEnterOn(employee, '确定')
  // The focus returns to the row that has opened the picker.
  await expect.poll(() => focusedControl(employee)).toContain('借款类型')
  await tabTo(employee, '申请事由')
  await type('华南巡展')
  await tabTo(employee, '借款金额')
  await type('86.5')
  await waitForText(employee, '费用部门')
  await pressEnterOn(employee, '提交')
  await waitForFocusIn(employee, '提交成功')
  expect(await employee.title()).toBe('提交成功 - 商旅费控')

  const approver = await app.phone({ user: '1002', page: 'components/approval/approval-main' })
  errors.push(pageErrors(approver))
  await pressEnterOn(approver, '张三')
  await expect.poll(() => approver.title()).not.toContain('我的审批')
  await pressEnterOn(approver, '同意')
  await waitForFocusIn(approver, '张三')
  await approver.keyboard.type('可以')
  await pressEnterOn(approver, '确定')
  await waitForFocusIn(approver, '我的审批')
  expect(errors.flat()).toEqual([])
  await Promise.all([employee.close(), approver.close()])
})

test('a sheet takes the focus when it opens, and returns it when it closes', async () => {
  const page = await app.phone({ user: '1001', page: 'components/consume/consume-list' })
  await pressEnterOn(page, '添加')
  await waitForFocusIn(page, '添加消费记录')
  // The focus is on the sheet itself, which is no button: Enter does nothing.
  await page.keyboard.press('Enter')
  await page.keyboard.press('Tab')
  await expect.poll(() => focusedControl(page)).toContain('手工填')
  await page.keyboard.press('Escape')
  await expect.poll(() => focusedControl(page)).toBe('添加')
  await page.close()
})
