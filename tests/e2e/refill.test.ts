// Tells where a field of an application gets lost: what a rejected one holds goes out again from its form, and stands on
// the page of the new one. Whoever adds a field to a form gives it a value in the sample.
import { afterAll, beforeAll, expect, test } from 'vitest'
import { operations } from '../../src/shared/operations'
import { startApp, type App } from '../app'
import { tap, top, waitForIdle, waitForRepayDate, waitForText } from '../user'

let app: App
beforeAll(async () => {
  app = await startApp()
  // The sample has no rejected claim for guests.
  const { flow, clock } = app.server.world
  flow.decideOpenTask('R20240102', { passed: false, at: clock.time() })
})
afterAll(() => app?.close())

/** Loans are chosen anew, those of the sample have no receipts beside their records, and no form asks for the days. */
const inNoClaim = ['loanNos', 'reimFiles', 'startDate', 'endData']

type Add = 'loanAdd' | 'reimAdd' | 'travelAddBusiness'
test.for<[detail: string, add: Add, late: string, empty: string[]]>([
  ['main/loan-detail?no=L20240104', 'loanAdd', '产品部', []],
  ['expense/expense-detail?no=R20240105', 'reimAdd', '差旅补贴', [...inNoClaim, 'customer', 'attendNumber']],
  ['expense/expense-detail?no=R20240102', 'reimAdd', '￥680.00', [...inNoClaim, 'temUserTravelRecords']],
  ['travel/travel-detail?no=T20240103', 'travelAddBusiness', '项目一', ['lastTravelData']],
])('nothing of %s is lost', async ([detail, add, late, empty]) => {
  const page = await app.phone({ user: '1001', page: `components/${detail}` })
  await waitForIdle(page)
  await top(page).getByRole('button', { name: '重新填报', exact: true }).click()
  await waitForText(page, '基础信息')
  await waitForText(page, late)
  if (add !== 'reimAdd') await waitForRepayDate(page)
  const request = page.waitForRequest(`**${operations[add].path}`)
  await tap(page, '提交')
  const sent = (await request).postDataJSON() as Record<string, unknown>
  const fields = Object.keys(sent)
  const isEmpty = (field: string) => ['""', '[]', '{}'].includes(JSON.stringify(sent[field]))
  expect(fields.filter(isEmpty).sort(), 'sent without a value').toEqual(empty.sort())

  await tap(page, '我的申请')
  // Texts and days stand there as they are, numbers perhaps as amounts, and codes by their names.
  const isRead = (field: string) =>
    typeof sent[field] === 'number' || /\p{Script=Han}|^\d{4}-/u.test(String(sent[field]))
  const missing = async () => {
    const lines = (await top(page).innerText()).split('\n')
    const told = new Set<unknown>([...lines, ...lines.map((line) => Number(line.replace('￥', '')))])
    return fields.filter((field) => isRead(field) && !told.has(sent[field]))
  }
  await expect.poll(missing, { message: 'not on its page' }).toEqual([])
  await page.close()
})
