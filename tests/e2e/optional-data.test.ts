// Optional data: a form should have it, but can be submitted without it. A company's own server may refuse the data or
// have none: the form is then submitted at once. If the server fails, the form loads the data again when it is
// submitted, and if that fails too, the user decides.
import type { Page } from 'playwright-core'
import { expect, onTestFinished, test } from 'vitest'
import { SceneSetting } from '#domain/codes/accounting'
import { dayFromNow } from '#domain/dates'
import { operations, type OperationName } from '#domain/operations'
import { startApp, type App } from '../app'
import {
  busyResponse,
  chooseProject,
  chooseTravellers,
  fill,
  pick,
  press,
  reply,
  tap,
  toast,
  top,
  waitForIdle,
  waitForPage,
  waitForRepayDate,
  waitForText,
} from '../user'

const optional: OperationName[] = [
  'configQuery',
  'accountConfig',
  'accountingCodeList',
  'reimGetCount',
  'consumeQueryByMonth',
  'myLoan',
]

/**
 * The rejected applications that are resubmitted, by their pages: the number, and the data that is missing if the
 * server fails.
 */
const rejected = {
  'main/loan-detail': ['L20240104', '核算信息、还款期限'],
  'expense/expense-detail': ['R20240105', '差旅补贴'],
  'travel/travel-detail': ['T20240103', '还款期限'],
} as const

test.for([
  ['refused', { body: '{"retCode":"400","retMsg":"暂不支持"}' }, false],
  ['empty', { body: '{"retCode":"600"}' }, false],
  ['missing in the response', { body: '{"retCode":"200"}' }, false],
  ['refused by a busy server', busyResponse, true],
  ['lost in a server error', { status: 500 }, true],
] as const)('forms can be submitted if their optional data is %s', async ([reason, fault, isUserAsked]) => {
  const app = await startApp()
  onTestFinished(app.close)
  const { loans, claims, matters, lines } = app.server.world.tables
  const page = await app.phone({ user: '1001', page: 'components/main/unopen' })
  for (const operation of optional) app.server.injectFault(operation, fault)

  for (const [detail, [no, missing]] of Object.entries(rejected)) {
    await page.goto(`${app.server.address}/?page=components/${detail}?no=${no}`)
    await waitForIdle(page)
    await top(page).getByRole('button', { name: '重新填报', exact: true }).click()
    await waitForText(page, '基础信息')
    await waitForIdle(page)
    await tap(page, '提交')
    if (isUserAsked) await reply(page, `未能获取${missing}，是否继续提交？`, '确定')
    // The amounts of a claim's records aren't optional: the user has to know that they may have changed.
    if (detail === 'expense/expense-detail' && (isUserAsked || reason === 'refused'))
      await reply(page, '未能获取最新消费记录（金额可能已变动），是否继续提交？', '确定')
    await waitForText(page, '恭喜！提交成功')
  }
  const resubmissionOf = (rows: Iterable<{ lastApply?: string }>, page: keyof typeof rejected) =>
    [...rows].find(({ lastApply }) => lastApply === rejected[page][0])
  const today = dayFromNow(0)
  expect(resubmissionOf(loans, 'main/loan-detail')).toMatchObject({ planRepayDate: today, loanTotal: 2600 })
  expect(resubmissionOf(claims, 'expense/expense-detail')).toMatchObject({
    reimLines: { length: 3 },
    userTravelRecords: [],
  })
  // The project is kept, although the accounting rows can't be loaded.
  expect(resubmissionOf(matters, 'travel/travel-detail')).toMatchObject({
    planRepayDate: today,
    accounting: [{ accountingCode: 'PJ01' }],
  })

  await page.goto(`${app.server.address}/?page=components/consume/add-consume`)
  await pick(page, '请选择消费类型', '快递费')
  await pick(page, '请选择日期')
  await fill(page, '请输入金额', '12.5')
  await fill(page, '请填写备注', '寄样品')
  const toasts = page.locator('.toasts p')
  await toasts.first().waitFor({ state: 'detached' })
  await tap(page, '保存')
  if (isUserAsked) {
    const question = page.getByText('未能获取核算信息，是否继续保存？')
    await question.waitFor()
    expect(await toasts.count(), 'no errors for requests that the user hasn’t made').toBe(0)
    // The record can't be saved either. The user has answered already, and isn't asked again on the next try.
    app.server.injectFault('reimLineAdd', { ...busyResponse, times: 1 })
    await press(page, '确定')
    await toast(page, '结果未知，请在“消费记录”中查看')
    app.server.injectFault('consumeQueryByMonth', undefined)
    await tap(page, '保存')
  }
  await expect.poll(() => lines.filter(({ remarks }) => remarks === '寄样品').length).toBe(1)
})

test('optional data that failed to load once is loaded again before the form is submitted', async () => {
  const app = await startApp()
  onTestFinished(app.close)
  const { claims, loans, lines } = app.server.world.tables
  const page = await app.phone({ user: '1001', page: 'components/main/unopen' })
  const failOnce = (...operations: OperationName[]) => {
    for (const operation of operations) app.server.injectFault(operation, { ...busyResponse, times: 1 })
  }

  for (const [detail, ...operations] of [
    ['main/loan-detail', 'configQuery'],
    ['expense/expense-detail', 'reimGetCount', 'consumeQueryByMonth'],
  ] as const) {
    await page.goto(`${app.server.address}/?page=components/${detail}?no=${rejected[detail][0]}`)
    await waitForIdle(page)
    failOnce(...operations)
    await top(page).getByRole('button', { name: '重新填报', exact: true }).click()
    await toast(page, '系统繁忙，请稍后重试')
    await waitForIdle(page)
    await tap(page, '提交')
    await toast(page, '表单内容已更新，请核对后提交')
    await tap(page, '提交')
    await waitForText(page, '恭喜！提交成功')
  }
  expect(loans.at(-1)!.planRepayDate > dayFromNow(0)).toBe(true)
  expect(claims.at(-1)!.userTravelRecords).not.toEqual([])

  failOnce('accountingCodeList', 'consumeQueryByMonth')
  app.server.injectFault('reimLineAdd', { status: 502, runFirst: true, times: 1 })
  await page.goto(`${app.server.address}/?page=components/consume/add-consume`)
  await pick(page, '请选择消费类型', '快递费')
  await pick(page, '请选择日期')
  await fill(page, '请输入金额', '12.5')
  await fill(page, '请填写备注', '寄样品')
  await tap(page, '保存')
  await toast(page, '请选择核算信息')
  await chooseProject(page)
  await tap(page, '保存')
  // The response was lost, but the form finds the record among the saved ones, and closes.
  await expect.poll(() => page.locator('[data-page$="add-consume"]').count()).toBe(0)
  expect(lines.filter(({ remarks }) => remarks === '寄样品')).toMatchObject([
    { temReimburseAccountings: [{ accountingCode: 'PJ08' }] },
  ])
})

test('chosen values are kept if other data can’t be loaded', async () => {
  const app = await startApp()
  onTestFinished(app.close)
  const page = await app.phone({ user: '1001', page: 'components/main/unopen' })
  let isBusy = false
  await page.route(`**${operations.accountConfig.path}`, (route) =>
    isBusy || route.request().postData()?.includes(SceneSetting.department)
      ? route.fulfill(busyResponse)
      : route.continue(),
  )
  await page.goto(`${app.server.address}/?page=components/travel/travel-detail?no=T20240103`)
  await waitForIdle(page)
  await top(page).getByRole('button', { name: '重新填报', exact: true }).click()
  await waitForPage(page, 'travel/travel-apply')
  await tap(page, '项目一')
  await tap(page, '项目八')
  await waitForRepayDate(page)
  isBusy = true
  await tap(page, '提交')
  await waitForText(page, '恭喜！提交成功')
  expect([...app.server.world.tables.matters].at(-1)!.accounting).toMatchObject([{ accountingCode: 'PJ08' }])
})

/** A phone on which the start page couldn't store the user's department and contact. */
async function newPhone(app: App, address: string) {
  const page = await app.phone({ user: '1001', page: 'components/main/unopen' })
  await page.evaluate(() => {
    for (const key of ['deptInfo', 'feepartInfo', 'passenger']) localStorage.removeItem(`page.${key}`)
  })
  await page.goto(`${app.server.address}/?page=components/${address}`)
  await waitForIdle(page)
  return page
}

test.for([
  {
    address: 'main/loan-apply',
    missing: '费用部门',
    async fillIn(page: Page) {
      await pick(page, '请选择借款类型', '备用金')
      await fill(page, '请输入申请事由', '备用金')
      await fill(page, '请输入借款金额', '200')
      await waitForRepayDate(page)
    },
  },
  {
    address: 'expense/expense-detail?no=R20240105',
    missing: '费用部门',
    async fillIn(page: Page) {
      await top(page).getByRole('button', { name: '重新填报', exact: true }).click()
      await waitForText(page, '基础信息')
      await waitForText(page, '差旅补贴')
    },
  },
  {
    address: 'order/fly-order',
    missing: '费用部门、联系人',
    button: '下一步',
    done: '确认信息',
    async fillIn(page: Page) {
      await tap(page, '搜索')
      await waitForIdle(page)
      await top(page).locator('.flight').nth(2).click()
      await tap(page, '预订')
      await chooseTravellers(page, '请选择乘机人员', '张三')
      await chooseProject(page)
    },
  },
])(
  '$address asks before it is submitted without the user’s department',
  async ({ address, missing, fillIn, button = '提交', done = '恭喜！提交成功' }) => {
    const app = await startApp()
    onTestFinished(app.close)
    const page = await newPhone(app, address)
    await fillIn(page)
    // The form requests the department and the contact only when it is submitted.
    app.server.injectFault('userGet', busyResponse)
    await tap(page, button)
    await reply(page, `未能获取${missing}，是否继续提交？`, '取消')
    await waitForIdle(page)
    // The department loads with the next tap. The user checks it if the form shows it.
    app.server.injectFault('userGet', undefined)
    await tap(page, button)
    if (!address.startsWith('expense')) {
      await page.locator('.toasts').getByText('请核对').waitFor()
      await tap(page, button)
    }
    await waitForText(page, done)
  },
)

test('a record that may be saved already isn’t saved again, even if the older records are unknown', async () => {
  let later = 0
  const app = await startApp({ now: () => new Date(Date.now() + later) })
  onTestFinished(app.close)
  const page = await app.phone({ user: '1001', page: 'components/main/unopen' })
  app.server.injectFault('consumeQueryByMonth', { ...busyResponse, times: 3 })
  await page.goto(`${app.server.address}/?page=components/consume/add-consume`)
  await pick(page, '请选择消费类型', '快递费')
  await pick(page, '请选择日期')
  await fill(page, '请输入金额', '12.5')
  await fill(page, '请填写备注', '寄样品')
  await chooseProject(page)
  app.server.injectFault('reimLineAdd', { status: 502, runFirst: true, times: 1 })
  await tap(page, '保存')
  const unknown = '结果未知，请在“消费记录”中查看'
  await toast(page, unknown)
  await page.locator('.toasts p').first().waitFor({ state: 'detached' })
  // The server repeats its response to an identical request for two seconds.
  later = 3000
  await tap(page, '保存')
  await toast(page, unknown)
  const saved = app.server.world.tables.lines.filter(({ remarks }) => remarks === '寄样品')
  expect(saved).toHaveLength(1)
})
