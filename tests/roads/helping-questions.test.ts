// What a form asks only for its user's sake. A company's own server may refuse that, or have nothing to tell: the form
// goes out all the same, with what it holds.
import { expect, onTestFinished, test } from 'vitest'
import type { OperationName } from '../../src/shared/operations'
import { dayText } from '../../src/shared/utils/dates'
import { startApp } from '../app'
import { fill, pick, quiet, shows, tap, top } from '../user'

const helping: OperationName[] = [
  'configQuery',
  'accountConfig',
  'accountingCodeList',
  'reimGetCount',
  'consumeQueryByMonth',
  'myLoan',
]

/** The rejected applications that are submitted anew, by their pages. */
const rejected = {
  'main/loan-detail': 'L20240104',
  'expense/expense-detail': 'R20240105',
  'travel/travel-detail': 'T20240103',
}

test.for([
  ['refused', '{"retCode":"400","retMsg":"暂不支持"}'],
  ['answered with nothing', '{"retCode":"600"}'],
  ['answered without data', '{"retCode":"200"}'],
] as const)('forms go out though what they ask is %s', async ([, body]) => {
  const app = await startApp()
  onTestFinished(app.close)
  const { loans, claims, matters, lines } = app.server.world.tables
  const page = await app.phone({ user: '1001', page: 'components/main/unopen' })
  for (const operation of helping) app.server.behave(operation, { body })

  for (const [detail, no] of Object.entries(rejected)) {
    await page.goto(`${app.server.address}/?page=components/${detail}?no=${no}`)
    await quiet(page)
    await top(page).getByRole('button', { name: '重新填报', exact: true }).click()
    await shows(page, '基础信息')
    await quiet(page)
    await tap(page, '提交')
    await shows(page, '恭喜！提交成功')
  }
  const anewOf = (rows: Iterable<{ lastApply?: string }>, page: keyof typeof rejected) =>
    [...rows].find(({ lastApply }) => lastApply === rejected[page])
  const today = dayText(new Date())
  expect(anewOf(loans, 'main/loan-detail')).toMatchObject({ planRepayDate: today, loanTotal: 2600 })
  expect(anewOf(claims, 'expense/expense-detail')).toMatchObject({
    reimLines: { length: 3 },
    userTravelRecords: [],
  })
  // What it was booked on stays, though nobody can be asked for its rows.
  expect(anewOf(matters, 'travel/travel-detail')).toMatchObject({
    planRepayDate: today,
    accounting: [{ accountingCode: 'PJ01' }],
  })

  await page.goto(`${app.server.address}/?page=components/consume/add-consume`)
  await pick(page, '请选择消费类型', '快递费')
  await pick(page, '请选择日期')
  await fill(page, '请输入金额', '12.5')
  await fill(page, '请填写备注', '寄样品')
  await tap(page, '保存')
  await expect.poll(() => lines.filter(({ remarks }) => remarks === '寄样品').length).toBe(1)
})
