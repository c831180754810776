// Whole working days from the sign-in on, through the screens alone: an employee and an approver, and companies that
// require less accounting information.
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import type { Scene } from '#domain/codes/accounting'
import { operations } from '#domain/operations'
import { pageErrors } from '../browser'
import { useApp } from '../use-app'
import {
  back,
  busyResponse,
  cards,
  decide,
  fill,
  pick,
  press,
  tap,
  toast,
  top,
  waitForIdle,
  waitForPage,
  waitForRepayDate,
  waitForText,
} from '../user'

// Simulated external events, such as payments, happen at once.
const app = useApp({ settings: { delay: 0 } })

const home = 'components/main/main-mv'

async function signIn(platform: 'android' | 'iOS', user: string): Promise<Page> {
  const page = await app.phone({ platform })
  await fill(page, '请输入您的手机号', `1380000${user}`)
  await fill(page, '请输入密码', 'sample-2024')
  // Users submit with Enter right after typing the password.
  await page.keyboard.press('Enter')
  await waitForPage(page, home)
  return page
}

async function goHome(page: Page): Promise<void> {
  while (!(await top(page).locator(`[data-page="${home}"]`).count())) await back(page)
}

/** Returns the number at an entry of the home page, 0 if it has none. */
async function count(page: Page, entry: string): Promise<number> {
  const [shown] = await top(page).locator('.entry', { hasText: entry }).locator('.count').allTextContents()
  return Number(shown ?? 0)
}

test('an employee gets a loan and offsets it with a claim, although responses are lost in between', async () => {
  // The user's profile can't be loaded at first. Forms must get it nevertheless.
  app.server.injectFault('userGet', { ...busyResponse, times: 1 })
  const employee = await signIn('android', '1008')
  await employee.waitForFunction(() => localStorage['page.username'])
  const approver = await signIn('iOS', '1001')
  const errors = [pageErrors(employee), pageErrors(approver)]

  await tap(employee, '管理')
  await tap(employee, '借款申请')
  await waitForText(employee, '吴十')
  await pick(employee, '请选择借款类型', '备用金')
  await fill(employee, '请输入申请事由', '展会备用金')
  await fill(employee, '请输入借款金额', '50')
  await waitForText(employee, '费用部门')
  await waitForRepayDate(employee)
  await tap(employee, '提交')
  await waitForText(employee, '恭喜！提交成功')
  await goHome(employee)

  // The decision arrives, but its response is lost. The approver must still see that it succeeded.
  await tap(approver, '管理')
  await expect.poll(() => count(approver, '审批授权')).toBeGreaterThan(1)
  const waiting = await count(approver, '审批授权')
  await tap(approver, '审批授权')
  await expect.poll(() => cards(approver, '同意').count()).toBe(waiting)
  app.server.injectFault('workflowApproval', { runFirst: true, status: 503, times: 1 })
  await cards(approver, '￥50.00').getByText('同意').click()
  await press(approver, '确定')
  await toast(approver, '审批成功')
  await expect.poll(() => cards(approver, '同意').count()).toBe(waiting - 1)

  await tap(employee, '消费记录')
  await tap(employee, '添加消费记录')
  await tap(employee, '手工填')
  await pick(employee, '请选择消费类型', '办公费')
  await fill(employee, '金额', '86.5')
  await pick(employee, '请选择日期')
  await tap(employee, '项目')
  await tap(employee, '项目二')
  await tap(employee, '保存')
  await tap(employee, '全选')
  await tap(employee, '去报销')
  await pick(employee, '请选择报销类型', '日常报销')
  await pick(employee, '请选择报销性质')
  await tap(employee, '请选择相关借款单')
  await tap(employee, '50.00')
  await tap(employee, '确定')
  await tap(employee, '提交')
  await waitForText(employee, '恭喜！提交成功')

  await goHome(approver)
  await expect.poll(() => count(approver, '审批授权')).toBe(waiting)
  await tap(approver, '审批授权')
  await cards(approver, '￥36.50').getByText('报销').click()
  await waitForText(approver, '￥36.50')
  await decide(approver, '同意', '票据齐全')
  await goHome(approver)
  await expect.poll(() => count(approver, '审批授权')).toBe(waiting - 1)

  // The employee has received all messages, and nothing is left to do.
  await goHome(employee)
  await top(employee).getByLabel('消息').filter({ visible: true }).click()
  for (const text of ['您的借款申请已通过审批', '借款已发放', '您的报销申请已通过审批'])
    await waitForText(employee, text)
  await goHome(employee)
  await expect.poll(() => count(employee, '消费记录')).toBe(0)
  await tap(employee, '我的')
  await tap(employee, '借款')
  await cards(employee, '50.00').getByText('已结清').waitFor()
  await tap(employee, '报销')
  await cards(employee, '36.50').getByText('已结清').waitFor()
  expect(errors.flat().filter((error) => !error.includes('503'))).toEqual([])
  await Promise.all([employee.close(), approver.close()])
})

test.for<{ required: string; values: Scene[]; departments: Scene[]; trip: string[]; loan: string[] }>([
  { required: 'none', values: [], departments: [], trip: [], loan: [] },
  { required: 'values', values: ['1', '3'], departments: [], trip: ['核算信息', '项目'], loan: [] },
  {
    required: 'departments',
    values: [],
    departments: ['1', '3', '4'],
    trip: ['核算信息', '费用部门'],
    loan: ['核算信息', '费用部门'],
  },
])(
  'forms show the accounting information that the company requires: $required',
  async ({ values, departments, trip, loan }) => {
    const company = app.server.world.tables.companies.find(({ orgId }) => orgId === 'o-2')!
    company.scenes = { ORG_ACCOUNTING_CONFIG: values, ORG_COST_ATTRIBUTION_DEPARTMENT_CONFIG: departments }
    const page = await signIn('android', '1041')
    await tap(page, '管理')

    /** Opens a form, and checks its accounting rows once the company's settings have loaded. */
    async function expectRows(entries: string[], expected: string[]) {
      const loaded = page.waitForResponse(`**${operations.accountConfig.path}`)
      for (const entry of entries) await tap(page, entry)
      await loaded
      await waitForIdle(page)
      const shown = top(page)
        .getByText(/^(核算信息|费用部门|项目)$/)
        .filter({ visible: true })
      await expect.poll(() => shown.allTextContents(), { message: entries[0] }).toEqual(expected)
    }
    await expectRows(['出差申请'], trip)
    await goHome(page)
    await expectRows(['消费记录', '添加消费记录', '手工填'], trip)
    await goHome(page)
    await expectRows(['借款申请'], loan)

    await pick(page, '请选择借款类型', '备用金')
    await fill(page, '请输入申请事由', '仓库备用金')
    await fill(page, '请输入借款金额', '300')
    await waitForRepayDate(page)
    await tap(page, '提交')
    await waitForText(page, '恭喜！提交成功')
    const { acntDeptId } = app.server.world.tables.loans.findLast(({ applyBy }) => applyBy === 'u-1041')!
    expect(acntDeptId).toBe(loan.length ? 'd-62' : '')
    await page.close()
  },
)
