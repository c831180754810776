// Forms whose server fails, or whose response is lost: the input stays, and however often the user taps, the server
// stores the form once.
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { operations, type OperationName } from '#domain/operations'
import type { SentForm } from '@/between-pages/sending'
import { finance, routeFrom } from '../../server/seed/applications'
import type { Tables } from '../../server/tables'
import { useApp } from '../use-app'
import {
  back,
  cards,
  changeInOtherWindow,
  fill,
  nextFrame,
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
  wakeAt,
} from '../user'

const app = useApp()

interface Form {
  page: string
  /** what is typed, by the field in which the server stores it: the placeholder of its input, and the text */
  typed: Record<string, [prompt: string, text: string]>
  /** fills in everything else */
  choices?: (page: Page) => Promise<unknown>
  button: string
  operation: OperationName
  /** where the server stores it */
  table: keyof Tables
  /** the request with which the page finds out whether it has arrived */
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
      contactName: ['与乘客证件保持一致', '安雨桐'],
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
      expect(await number!.getAttribute('inputmode'), 'a keyboard with letters').toBe('text')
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
  const countRows = () => rows.length
  const before = countRows()
  await waitForIdle(page)
  await choices?.(page)
  for (const [prompt, text] of Object.values(typed)) await top(page).getByPlaceholder(prompt).fill(text)

  app.server.injectFault(operation, { status: 500, times: 1 })
  // If there are no rows, a server may send no list.
  app.server.injectFault(list, { body: '{"retCode":"200","data":null}' })
  await tap(page, button)
  await toast(page, '系统错误')
  const toasts = await page.locator('.toasts p').allInnerTexts()
  expect(toasts.filter((text) => text !== '系统错误')).toEqual([])
  await waitForIdle(page)
  app.server.injectFault(list, undefined)
  for (const [prompt, text] of Object.values(typed))
    await expect.poll(() => top(page).getByPlaceholder(prompt).inputValue()).toBe(text)
  expect(countRows()).toBe(before)

  app.server.injectFault(operation, { status: 502, runFirst: true, times: 1 })
  const form = page.locator(`[data-page="components/${address.split('?')[0]}"]`)
  await top(page).getByText(button, { exact: true }).dblclick()
  await expect.poll(() => form.count()).toBe(0)
  expect(countRows()).toBe(before + 1)
  const stored = Object.entries(rows.at(-1)!).filter(([field]) => field in typed)
  expect(Object.fromEntries(stored.map(([field, value]) => [field, String(value)]))).toEqual(
    Object.fromEntries(Object.entries(typed).map(([field, [, text]]) => [field, text])),
  )
  await page.close()
})

test('after a lost response, correcting a contact changes the one that was created, and it can be deleted', async () => {
  const page = await app.phone({ user: '1002', page: 'components/personal/contact' })
  const saved = () => app.server.world.tables.contacts.filter(({ contactName }) => contactName === '阿姨')
  await top(page).locator('header .action').click()
  await tap(page, '新建联系人')
  await fill(page, '与乘客证件保持一致', '阿姨')
  await fill(page, '请输入手机号码', '13900000001')
  app.server.injectFault('personAdd', { status: 502, runFirst: true, times: 1 })
  app.server.injectFault('personQuery', { status: 502, times: 1 })
  await tap(page, '保存')
  await toast(page, '结果未知，请在“常用联系人”中查看')
  await fill(page, '请输入手机号码', '13900000002')
  await tap(page, '保存')
  await toast(page, '修改成功')
  expect(saved()).toMatchObject([{ contactMobile: '13900000002' }])

  await waitForIdle(page)
  await top(page).getByText('阿姨').click({ delay: 700 })
  app.server.injectFault('personDelete', { status: 500, runFirst: true, times: 1 })
  await tap(page, '删除')
  await press(page, '确定')
  await toast(page, '删除成功')
  await expect.poll(() => top(page).getByText('阿姨').count()).toBe(0)
  await page.close()
})

test.for([
  ['the first one has arrived', 'L20240221', '￥600.00', [true], '审批成功'],
  ['the next approver has rejected since', 'L20240223', '￥1300.00', [true, false], '审批成功'],
  [
    'the approver has rejected on another phone',
    'L20240222',
    '￥950.00',
    [false],
    '该审批任务不存在或已处理',
  ],
] as const)(
  'an approval is sent again after a lost response: %s',
  async ([, loanNo, amount, decisions, message]) => {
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
    app.server.injectFault('workflowApproval', { status: 504, times: 1 })
    const reloaded = page.waitForResponse(`**${operations.approvalQuery.path}`)
    await agree()
    await toast(page, '结果未知，请在“已审批”中查看')
    // The list still contains the application.
    await reloaded
    for (const passed of decisions) flow.decideOpenTask(loanNo, { passed, at: clock.time() })
    await agree()
    await toast(page, message)
    await page.close()
  },
)

test('an approval that was stored is shown as successful even if the response is an error', async () => {
  const page = await app.phone({ user: '1002', page: 'components/approval/approval-list' })
  const failure = '{"retCode":"500","retMsg":"维护中"}'
  app.server.injectFault('workflowApproval', { body: failure, runFirst: true, times: 1 })
  await tap(page, '同意')
  await press(page, '确定')
  await toast(page, '审批成功')
  await page.close()
})

test('a withdrawn application is shown as void even if the response was lost', async () => {
  const page = await app.phone({ user: '1001', page: 'components/main/loan-main' })
  app.server.injectFault('loanWithdraw', { status: 502, runFirst: true, times: 2 })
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

/** Fills in the form of a loan without a journey. */
async function fillLoan(page: Page, purpose: string): Promise<void> {
  await pick(page, '请选择借款类型', '备用金')
  await fill(page, '请输入申请事由', purpose)
  await fill(page, '请输入借款金额', '300')
  await waitForText(page, '费用部门')
  await waitForRepayDate(page)
}
const loans = () => app.server.world.tables.loans.length
const loanForm = 'components/main/loan-apply'

test('if a page was closed while its form was pending, the home page shows the outcome at the next start', async () => {
  const page = await app.phone({ user: '1001', page: loanForm })
  const before = loans()
  const restart = () => page.goto(app.server.address)
  const confirmMessage = async (message: string) => {
    await page.getByText(message, { exact: true }).waitFor()
    await press(page, '确定')
    await waitForIdle(page)
  }
  const sendAndLose = async () => {
    await fillLoan(page, '布展')
    app.server.injectFault('loanAdd', { noResponse: true, runFirst: true, times: 1 })
    await tap(page, '提交')
    await expect.poll(loans).toBe(before + 1)
  }
  await sendAndLose()
  // Move it to a later page of the list, as if the user had submitted many others since.
  app.server.world.tables.loans.at(-1)!.applyTime = '2020-01-02 09:00:00'
  await restart()
  await confirmMessage('借款申请提交成功')
  await expect.poll(() => page.evaluate(() => localStorage['page.sent-loan'] as unknown)).toBeUndefined()

  // The loan list fails, so it is unknown whether the first loan arrived. A second one isn't sent; the first is shown
  // once the list works again.
  await page.goto(`${app.server.address}/?page=${loanForm}`)
  app.server.injectFault('loanQuery', { status: 502 })
  await fillLoan(page, '会务')
  app.server.injectFault('loanAdd', { status: 502, runFirst: true, times: 1 })
  await tap(page, '提交')
  await toast(page, '结果未知，请在“我的申请”中查看')
  // The home page doesn't repeat the message.
  const checked = page.waitForResponse(`**${operations.loanQuery.path}`)
  await restart()
  await checked
  await nextFrame(page)
  expect(await page.locator('.box').count()).toBe(0)
  await page.goto(`${app.server.address}/?page=${loanForm}`)
  await fillLoan(page, '会务用品')
  await tap(page, '提交')
  await toast(page, '结果未知，请在“我的申请”中查看')
  app.server.injectFault('loanQuery', undefined)
  await tap(page, '提交')
  await confirmMessage('之前的借款申请已提交成功，本次内容尚未提交')
  await waitForText(page, '会务')
  expect(loans()).toBe(before + 2)
  // The form of the new loan is still open, and can be submitted now.
  await back(page)
  await tap(page, '提交')
  await waitForText(page, '恭喜！提交成功')
  expect(loans()).toBe(before + 3)

  // The list loads without the loan, so it wasn't submitted.
  await page.goto(`${app.server.address}/?page=${loanForm}`)
  await fillLoan(page, '差旅')
  app.server.injectFault('loanAdd', { status: 502, times: 1 })
  await tap(page, '提交')
  await toast(page, '结果未知，请在“我的申请”中查看')
  await agePendingLoan(page, 1)
  await restart()
  await confirmMessage('借款申请未提交成功，请重新提交')
  await page.close()
})

test('a form whose response is lost is submitted once, even if the phone’s storage is full', async () => {
  const page = await app.phone({ user: '1001', page: loanForm })
  await page.evaluate(() => {
    Storage.prototype.setItem = () => {
      throw new DOMException('', 'QuotaExceededError')
    }
  })
  const before = loans()
  await fillLoan(page, '布展')
  app.server.injectFault('loanQuery', { status: 502 })
  app.server.injectFault('loanAdd', { status: 502, runFirst: true, times: 1 })
  await tap(page, '提交')
  await toast(page, '结果未知，请在“我的申请”中查看')
  const sentAgain = page.waitForResponse(`**${operations.loanAdd.path}`)
  await tap(page, '提交')
  await sentAgain
  expect(loans()).toBe(before + 1)
  app.server.injectFault('loanQuery', undefined)
  await page.close()
})

/** Makes the pending loan older by some minutes. */
const agePendingLoan = async (page: Page, minutes: number) => {
  const { time } = JSON.parse(await page.evaluate(() => localStorage['page.sent-loan'] as string)) as SentForm
  await changeInOtherWindow(page, 'sent-loan', { time: time - minutes * 60_000 })
}

test.for([
  ['', false],
  [', also if another window has shown the outcome', true],
] as const)('a form closes if the server has its earlier version%s', async ([, hasOther]) => {
  const page = await app.phone({ user: '1001', page: loanForm })
  const before = loans()
  await fillLoan(page, '布展')
  app.server.injectFault('loanQuery', { status: 502, times: 1 })
  app.server.injectFault('loanAdd', { status: 502, runFirst: true, times: 1 })
  await tap(page, '提交')
  await toast(page, '结果未知，请在“我的申请”中查看')
  if (hasOther) {
    const other = await page.context().newPage()
    await other.goto(app.server.address)
    await reply(other, '借款申请提交成功', '确定')
    await expect.poll(() => page.evaluate(() => localStorage['page.sent-loan'] as unknown)).toBeUndefined()
  }
  await fill(page, '请输入借款金额', '400')
  await tap(page, '提交')
  await page.getByText('已提交成功，但可能是修改前的内容，请核对').waitFor()
  await press(page, '确定')
  await waitForPage(page, 'main/loan-detail')
  await expect.poll(() => page.locator('[data-page$="loan-apply"]').count()).toBe(0)
  expect(loans()).toBe(before + 1)
  await page.close()
})

test.for([
  ['a loan', false],
  ['loans from two windows', true],
] as const)(
  'the user decides whether to send another if the outcome of %s stays unknown',
  async ([, hasOther]) => {
    const page = await app.phone({ user: '1001', page: loanForm })
    const before = loans()
    app.server.injectFault('loanQuery', { body: '{"retCode":"400","retMsg":"没有权限"}' })
    await fillLoan(page, '布展')
    app.server.injectFault('loanAdd', { status: 502, runFirst: true, times: 1 })
    await tap(page, '提交')
    const unknown = '结果未知，请在“我的申请”中查看'
    await toast(page, unknown)
    await page.locator('.toasts p').first().waitFor({ state: 'detached' })
    // The server refuses the loan's number as invalid or used. That doesn't say what became of the first try.
    app.server.injectFault('loanAdd', { body: '{"retCode":"400","retMsg":"单号无效或已使用"}', times: 1 })
    await tap(page, '提交')
    await toast(page, `单号无效或已使用（上次提交${unknown}）`)
    if (hasOther) {
      // Another window has stored its own pending loan. The user still answers only one question.
      await changeInOtherWindow(page, 'sent-loan', { no: 'L1' })
      await wakeAt(page, Date.now() + 11 * 60_000)
      await fill(page, '请输入申请事由', '会务')
    } else {
      await agePendingLoan(page, 10)
      await page.reload()
      await fillLoan(page, '会务')
    }
    const question = '之前的借款申请可能已提交，是否继续提交本次内容？'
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
    app.server.injectFault('loanQuery', undefined)
    await page.close()
  },
)
