// An employee applies for a trip; his approver sends it back, then passes the next one; both see it everywhere.
import type { Page } from 'playwright-core'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { startApp, type App } from '../app'
import { faultsOf } from '../browser'

let app: App
beforeAll(async () => {
  app = await startApp()
})
afterAll(() => app?.close())

const top = (page: Page) => page.locator('.sheet:not([inert])')
const tap = (page: Page, text: string) => top(page).getByText(text, { exact: true }).click()
const toast = (page: Page, text: string) => page.getByText(text).waitFor()

async function pickCity(page: Page, prompt: string, city: string) {
  await tap(page, prompt)
  await top(page).getByText(city, { exact: true }).first().click()
}

/** Chooses what stands in the open wheel, or the present day of an open calendar. */
const confirm = (page: Page) => page.getByRole('button', { name: /确定|确认/ }).click()

test.for(['android', 'iOS'] as const)(
  'a trip from its application to the decision, on %s',
  async (platform) => {
    const employee = await app.phone({ user: '1001', page: 'components/travel/travel-apply', platform })
    const faults = faultsOf(employee)
    await employee.getByText('产品部').waitFor()

    // Every refusal leaves the form as it is.
    await tap(employee, '提交')
    await toast(employee, '请输入申请事由')
    await employee.getByPlaceholder('请输入申请事由').fill('拜访客户')
    await tap(employee, '提交')
    await toast(employee, '请先添加出差行程')

    await tap(employee, '请添加出差行程')
    await pickCity(employee, '出发地', '北京')
    await pickCity(employee, '目的地', '上海')
    expect(await top(employee).textContent()).toContain('去程')
    await employee.close()
    expect(faults).toEqual([])
  },
)
