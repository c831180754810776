// Finds fields that get lost when an application is resubmitted: the form has to send all values of the rejected one,
// and the page of the new one has to show them. If you add a field to a form, give it a value in the sample data.
import { beforeAll, expect, test } from 'vitest'
import { operations } from '#domain/operations'
import { useApp } from '../use-app'
import { tap, top, waitForIdle, waitForRepayDate, waitForText } from '../user'

const app = useApp()
beforeAll(() => {
  // The sample has no rejected claim for guests.
  const { flow, clock } = app.server.world
  flow.decideOpenTask('R20240102', { passed: false, at: clock.time() })
})

/**
 * The fields that are empty in each claim: loans have to be chosen again, the rejected claims of the sample data have
 * no receipts of their own, and no form has inputs for the dates.
 */
const emptyInClaims = ['loanNos', 'reimFiles', 'startDate', 'endData']

type Add = 'loanAdd' | 'reimAdd' | 'travelAddBusiness'
test.for<[detail: string, add: Add, late: string, empty: string[]]>([
  ['main/loan-detail?no=L20240104', 'loanAdd', '产品部', []],
  [
    'expense/expense-detail?no=R20240105',
    'reimAdd',
    '差旅补贴',
    [...emptyInClaims, 'customer', 'attendNumber'],
  ],
  ['expense/expense-detail?no=R20240102', 'reimAdd', '￥680.00', [...emptyInClaims, 'temUserTravelRecords']],
  ['travel/travel-detail?no=T20240103', 'travelAddBusiness', '项目一', ['lastTravelData']],
])('resubmitting %s keeps all values', async ([detail, add, late, empty]) => {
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
  // The page shows texts and dates as they are, some numbers as amounts, and codes by their names.
  const isReadable = (field: string) =>
    typeof sent[field] === 'number' || /\p{Script=Han}|^\d{4}-/u.test(String(sent[field]))
  const missing = async () => {
    const lines = (await top(page).innerText()).split('\n')
    const shown = new Set<unknown>([...lines, ...lines.map((line) => Number(line.replace('￥', '')))])
    return fields.filter((field) => isReadable(field) && !shown.has(sent[field]))
  }
  await expect.poll(missing, { message: 'not shown on its page' }).toEqual([])
  await page.close()
})
