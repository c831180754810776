// Forms whose server fails, or whose answer gets lost: what was typed stays, and however often somebody taps, the
// server has it once.
import type { Page } from 'playwright-core'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { finance, routeFrom } from '../../server/seed/applications'
import type { Tables } from '../../server/tables'
import { operations, type OperationName } from '../../src/shared/operations'
import type { SentForm } from '../../src/shared/records/shared'
import { startApp, type App } from '../app'
import {
  back,
  cards,
  fill,
  nextFrame,
  pick,
  press,
  storeElsewhere,
  tap,
  toast,
  top,
  waitForIdle,
  waitForPage,
  waitForRepayDate,
  waitForText,
} from '../user'

let app: App
beforeAll(async () => {
  app = await startApp()
})
afterAll(() => app?.close())

interface Form {
  page: string
  /** what is typed, by the field where the server keeps it: what stands there while it is empty, and the text */
  typed: Record<string, [prompt: string, text: string]>
  /** what is picked besides */
  choices?: (page: Page) => Promise<unknown>
  button: string
  operation: OperationName
  /** where the server keeps it, and what tells whether it is there */
  table: keyof Tables
  list: OperationName
}

const forms: Form[] = [
  {
    page: 'main/loan-apply',
    typed: { purpose: ['请输入申请事由', '备用金'], loanTotal: ['请输入借款金额', '200'] },
    choices: async (page) => {
      await pick(page, '请选择借款类型', '备用金')
      await waitForText(page, '费用部门')
      await waitForRepayDate(page)
    },
    button: '提交',
    operation: 'loanAdd',
    table: 'loans',
    list: 'loanQuery',
  },
  {
    page: 'matter/matter-apply',
    typed: { matterAmount: ['请输入预估金额', '12.3'], applyDesc: ['请填写备注', '更换打印机'] },
    choices: (page) => pick(page, '请选择事项类型'),
    button: '提交',
    operation: 'matterAdd',
    table: 'matters',
    list: 'matterQuery',
  },
  {
    page: 'personal/mealStand-change',
    typed: { applyQuota: ['目标额度', '80'], remark: ['请输入申请理由', '加班'] },
    button: '提交申请',
    operation: 'quotaApply',
    table: 'quotaRequests',
    list: 'quotaApproval',
  },
  {
    page: 'personal/add-contact',
    typed: {
      contactName: ['与乘客证件保持一致', '安小样'],
      contactMobile: ['请输入手机号码', '13800003999'],
    },
    button: '保存',
    operation: 'personAdd',
    table: 'contacts',
    list: 'personQuery',
  },
  {
    page: 'personal/add-company?type=0',
    typed: {
      entName: ['公司名称', '样板公司'],
      taxNo: ['请输入公司纳税人识别号', '91999999MA0009X'],
      taxAddr: ['请输入公司税务登记地址', '示例路9号'],
      taxTel: ['请输入公司税务登记电话', '13800003997'],
      taxBankName: ['请输入开户行名称', '示例银行'],
      taxAccountNo: ['请输入开户银行账号', '6200000000010009'],
    },
    button: '保存',
    operation: 'compnayAdd',
    table: 'titles',
    list: 'companyQuery',
  },
  {
    page: 'order/add-passenger',
    typed: { phone: ['请输入手机号码', '13800003998'] },
    choices: async (page) => {
      const [name, number] = [0, 1].map((at) => top(page).getByPlaceholder('与乘客证件保持一致').nth(at))
      const longest = 'ABDULREHIM NURMUHAMMAD/ALEXANDROPOULOS MARIA'
      await name!.fill(longest)
      await number!.fill('E12345678')
      expect(await name!.inputValue()).toBe(longest)
      await tap(page, '请选择乘客类型')
      await tap(page, '成人')
    },
    button: '保存',
    operation: 'flyAddPerson',
    table: 'travellers',
    list: 'flyQueryPerson',
  },
]

test.for(forms)('$page', async ({ page: address, typed, choices, button, operation, table, list }) => {
  const page = await app.phone({ user: '1001', page: `components/${address}` })
  const rows = app.server.world.tables[table] as object[]
  const kept = () => rows.length
  const before = kept()
  await waitForIdle(page)
  await choices?.(page)
  for (const [prompt, text] of Object.values(typed)) await top(page).getByPlaceholder(prompt).fill(text)

  app.server.behave(operation, { status: 500, times: 1 })
  // Where nothing is there a server may answer without any list.
  app.server.behave(list, { body: '{"retCode":"200","data":null}' })
  await tap(page, button)
  await toast(page, '系统错误')
  const told = await page.locator('.toasts p').allInnerTexts()
  expect(told.filter((text) => text !== '系统错误')).toEqual([])
  await waitForIdle(page)
  app.server.behave(list, undefined)
  for (const [prompt, text] of Object.values(typed))
    await expect.poll(() => top(page).getByPlaceholder(prompt).inputValue()).toBe(text)
  expect(kept()).toBe(before)

  app.server.behave(operation, { status: 502, runFirst: true, times: 1 })
  const form = page.locator(`[data-page="components/${address.split('?')[0]}"]`)
  await top(page).getByText(button, { exact: true }).dblclick()
  await expect.poll(() => form.count()).toBe(0)
  expect(kept()).toBe(before + 1)
  const held = Object.entries(rows.at(-1)!).filter(([field]) => field in typed)
  expect(Object.fromEntries(held.map(([field, value]) => [field, String(value)]))).toEqual(
    Object.fromEntries(Object.entries(typed).map(([field, [, text]]) => [field, text])),
  )
  await page.close()
})

test('what is corrected after a lost answer changes the row that has arrived, and its deletion takes it away', async () => {
  const page = await app.phone({ user: '1002', page: 'components/personal/contact' })
  const own = () => app.server.world.tables.contacts.filter(({ contactName }) => contactName === '阿姨')
  await top(page).locator('header .action').click()
  await tap(page, '新建联系人')
  await fill(page, '与乘客证件保持一致', '阿姨')
  await fill(page, '请输入手机号码', '13900000001')
  app.server.behave('personAdd', { status: 502, runFirst: true, times: 1 })
  app.server.behave('personQuery', { status: 502, times: 1 })
  await tap(page, '保存')
  await toast(page, '结果未知，请在“常用联系人”中查看')
  await fill(page, '请输入手机号码', '13900000002')
  await tap(page, '保存')
  await toast(page, '修改成功')
  expect(own()).toMatchObject([{ contactMobile: '13900000002' }])

  await waitForIdle(page)
  await top(page).getByText('阿姨').click({ delay: 700 })
  app.server.behave('personDelete', { status: 500, runFirst: true, times: 1 })
  await tap(page, '删除')
  await press(page, '确定')
  await toast(page, '删除成功')
  await expect.poll(() => top(page).getByText('阿姨').count()).toBe(0)
  await page.close()
})

test.for([
  ['has arrived', 'L20240221', '￥600.00', [true], '审批成功'],
  ['was followed by the next approver’s rejection', 'L20240223', '￥1300.00', [true, false], '审批成功'],
  ['gave way to a rejection on another phone', 'L20240222', '￥950.00', [false], '该审批任务不存在或已处理'],
] as const)('an unheard approval is sent again after it %s', async ([, loanNo, amount, decisions, said]) => {
  const { flow, clock, org, tables } = app.server.world
  const { applyBy } = tables.loans.find((loan) => loan.loanNo === loanNo)!
  flow.start(loanNo, { route: routeFrom(org, applyBy, [finance]) })
  const page = await app.phone({ user: '1002', page: 'components/approval/approval-list' })
  const agree = async () => {
    await waitForIdle(page)
    await cards(page, amount).getByText('同意').click()
    await press(page, '确定')
  }
  await cards(page, amount).waitFor()
  app.server.behave('workflowApproval', { status: 504, times: 1 })
  const renewed = page.waitForResponse(`**${operations.approvalQuery.path}`)
  await agree()
  await toast(page, '结果未知，请在“已审批”中查看')
  // The list still offers it then.
  await renewed
  for (const passed of decisions) flow.decideOpenTask(loanNo, { passed, at: clock.time() })
  await agree()
  await toast(page, said)
  await page.close()
})

test('an approval that was taken is told so, though its answer speaks of a failure', async () => {
  const page = await app.phone({ user: '1002', page: 'components/approval/approval-list' })
  const failure = '{"retCode":"500","retMsg":"维护中"}'
  app.server.behave('workflowApproval', { body: failure, runFirst: true, times: 1 })
  await tap(page, '同意')
  await press(page, '确定')
  await toast(page, '审批成功')
  await page.close()
})

test('what was taken back is shown as void, though nobody heard the answer', async () => {
  const page = await app.phone({ user: '1001', page: 'components/main/loan-main' })
  app.server.behave('loanWithdraw', { status: 502, runFirst: true, times: 2 })
  await cards(page, 'L20240101').getByText('取消申请').click()
  await press(page, '确定')
  await cards(page, 'L20240101').getByText('已作废').waitFor()

  await waitForIdle(page)
  await cards(page, 'L20240115').getByText('查看详情').click()
  await waitForPage(page, 'main/loan-detail')
  await tap(page, '取消申请')
  await press(page, '确定')
  await waitForText(page, '已作废')
  await expect.poll(() => top(page).getByRole('button', { name: '取消申请' }).count()).toBe(0)
  await page.close()
})

/** Fills the form of a loan that nothing else asks for. */
async function fillLoan(page: Page, purpose: string): Promise<void> {
  await pick(page, '请选择借款类型', '备用金')
  await fill(page, '请输入申请事由', purpose)
  await fill(page, '请输入借款金额', '300')
  await waitForText(page, '费用部门')
  await waitForRepayDate(page)
}
const loans = () => app.server.world.tables.loans.length
const formOfLoan = 'components/main/loan-apply'

test.for([
  ['lost', 'lost', 'hanging'],
  ['hanging', 'hanging', 'hanging'],
] as const)('a loan waits for code that was %s at first, and goes out once', async ([first, ...later]) => {
  const page = await app.phone({ user: '1001', page: 'components/main/unopen', platform: 'iOS' })
  const before = loans()
  let line: 'lost' | 'hanging' | 'back' = first
  await page.route('**/assets/expense-*', (route) => {
    if (line !== 'hanging') return line === 'lost' ? route.abort() : route.continue()
  })
  await page.clock.install()
  await page.goto(`${app.server.address}/?page=${formOfLoan}`)
  await fillLoan(page, '布展')
  for (line of later) {
    await tap(page, '提交')
    if (line === 'hanging') {
      await page.locator('.busy').waitFor()
      await page.clock.fastForward(15_000)
    }
    await toast(page, '页面加载失败，请检查网络后重试')
    await page.clock.fastForward(5000)
    await page.locator('.toasts > *').first().waitFor({ state: 'detached' })
  }
  expect(loans()).toBe(before)
  line = 'back'
  await tap(page, '提交')
  await waitForText(page, '恭喜！提交成功')
  expect(loans()).toBe(before + 1)
  await page.close()
})

test('what was on its way when the phone threw its page away is told at the next start', async () => {
  const page = await app.phone({ user: '1001', page: formOfLoan })
  const before = loans()
  const restart = () => page.goto(app.server.address)
  const told = async (message: string) => {
    await page.getByText(message, { exact: true }).waitFor()
    await press(page, '确定')
    await waitForIdle(page)
  }
  const sendAndLose = async () => {
    await fillLoan(page, '布展')
    app.server.behave('loanAdd', { noResponse: true, runFirst: true, times: 1 })
    await tap(page, '提交')
    await expect.poll(loans).toBe(before + 1)
  }
  await sendAndLose()
  // He has sent more than a page of others since.
  app.server.world.tables.loans.at(-1)!.applyTime = '2020-01-02 09:00:00'
  await restart()
  await told('借款申请提交成功')
  await expect.poll(() => page.evaluate(() => localStorage['page.sent-loan'] as unknown)).toBeUndefined()

  // Nobody can tell: another one doesn't go out, and the first is shown as soon as somebody knows of it.
  await page.goto(`${app.server.address}/?page=${formOfLoan}`)
  app.server.behave('loanQuery', { status: 502 })
  await fillLoan(page, '会务')
  app.server.behave('loanAdd', { status: 502, runFirst: true, times: 1 })
  await tap(page, '提交')
  await toast(page, '结果未知，请在“我的申请”中查看')
  // Home doesn't repeat it.
  const asked = page.waitForResponse(`**${operations.loanQuery.path}`)
  await restart()
  await asked
  await nextFrame(page)
  expect(await page.locator('.box').count()).toBe(0)
  await page.goto(`${app.server.address}/?page=${formOfLoan}`)
  await fillLoan(page, '会务用品')
  await tap(page, '提交')
  await toast(page, '结果未知，请在“我的申请”中查看')
  app.server.behave('loanQuery', undefined)
  await tap(page, '提交')
  await told('之前的借款申请已提交成功，本次内容尚未提交')
  await waitForText(page, '会务')
  expect(loans()).toBe(before + 2)
  // The new one is still there, and may go out now.
  await back(page)
  await tap(page, '提交')
  await waitForText(page, '恭喜！提交成功')
  expect(loans()).toBe(before + 3)

  // The list says clearly that there is none.
  await page.goto(`${app.server.address}/?page=${formOfLoan}`)
  await fillLoan(page, '差旅')
  app.server.behave('loanAdd', { status: 502, times: 1 })
  await tap(page, '提交')
  await toast(page, '结果未知，请在“我的申请”中查看')
  await sentBefore(page, 1)
  await restart()
  await told('借款申请未提交成功')
  await page.close()
})

/** Makes the loan that is on its way older than it is. */
const sentBefore = async (page: Page, minutes: number) => {
  const { time } = JSON.parse(await page.evaluate(() => localStorage['page.sent-loan'] as string)) as SentForm
  await storeElsewhere(page, 'sent-loan', { time: time - minutes * 60_000 })
}

test('whoever waits in vain for the outcome of a loan decides himself whether another one goes out', async () => {
  const page = await app.phone({ user: '1001', page: formOfLoan })
  const before = loans()
  app.server.behave('loanQuery', { body: '{"retCode":"400","retMsg":"没有权限"}' })
  await fillLoan(page, '布展')
  app.server.behave('loanAdd', { status: 502, runFirst: true, times: 1 })
  await tap(page, '提交')
  const unknown = '结果未知，请在“我的申请”中查看'
  await toast(page, unknown)
  // A server that knows the number by now refuses it: that says nothing of the first try.
  const refusal = '申请单号无效或已使用'
  app.server.behave('loanAdd', { body: `{"retCode":"400","retMsg":"${refusal}"}`, times: 1 })
  await tap(page, '提交')
  await toast(page, `上次提交${unknown}（本次：${refusal}）`)
  await sentBefore(page, 10)
  await page.reload()
  await fillLoan(page, '会务')
  const question = '之前的借款申请结果未知，是否继续提交？'
  for (const [button, count] of [
    ['取消', 1],
    ['确定', 2],
  ] as const) {
    await tap(page, '提交')
    await page.getByText(question).waitFor()
    await press(page, button)
    await (count === 1 ? toast(page, '结果未知') : waitForText(page, '恭喜！提交成功'))
    expect(loans()).toBe(before + count)
  }
  app.server.behave('loanQuery', undefined)
  await page.close()
})
