// Claims that have changed on another phone or in another window while their page was open: the user has to see the new
// amounts before anything is submitted.
import type { Locator, Page, Route } from 'playwright-core'
import { expect, test } from 'vitest'
import { Payer } from '#domain/codes/lines'
import { LoanState, RepayWay } from '#domain/codes/loans'
import { Subject } from '#domain/codes/messages'
import { operations } from '#domain/operations'
import { shareOut } from '../../server/claims/sums'
import { addRepayment, offsettableAmount } from '../../server/loans'
import type { ClaimRow, LoanRow } from '../../server/tables'
import { useApp } from '../use-app'
import {
  back,
  cards,
  decide,
  fill,
  pick,
  press,
  reply,
  tap,
  tick,
  toast,
  top,
  waitForIdle,
  waitForText,
} from '../user'

const app = useApp()

const form = 'components/expense/normal'
const rows = (page: Page) => top(page).locator('article')
/**
 * Waits for the last accounting row of a record's form. Saved earlier, the form asks the user to check the rows first.
 */
const waitForAccountingRows = (page: Page) => waitForText(page, '合同')
const findClaim = (values: Partial<ClaimRow>) =>
  app.server.world.tables.claims.find((claim) =>
    Object.entries(values).every(([name, value]) => claim[name as keyof ClaimRow] === value),
  )!

/** Fills in a new claim with one record. */
async function fillClaim(page: Page, amount: string) {
  await pick(page, '请选择报销类型')
  await pick(page, '请选择报销性质')
  await tap(page, '请添加消费记录')
  await tick(page, amount)
  await tap(page, '确定')
  await waitForText(page, amount)
}

test.for([
  { lookUp: undefined, isStored: false, amount: '￥315.80', outcome: '消费记录已有变动，请核对后提交' },
  { lookUp: { status: 502 }, isStored: false, amount: '￥315.80', outcome: '消费记录已有变动，请核对后提交' },
  // The server has the claim, so its records aren't free any more. The client can't find out, and sends them all again.
  { lookUp: { status: 502 }, isStored: true, amount: '￥100.00', outcome: '恭喜！提交成功' },
])(
  'a claim is sent again after a lost response, but not with changed records: $amount, $lookUp',
  async ({ lookUp, isStored, amount, outcome }) => {
    const { claims, lines } = app.server.world.tables
    const before = claims.length
    const page = await app.phone({ user: '1001', page: form })
    await fillClaim(page, amount)
    app.server.injectFault('reimAdd', { status: 504, runFirst: isStored, times: 1 })
    app.server.injectFault('reimQuery', lookUp)
    await tap(page, '提交')
    await toast(page, '结果未知，请在“我的申请”中查看')
    // In another window the record's payer is changed.
    const record = lines.find(({ reimAmount }) => reimAmount === 315.8)!
    record.lineType = record.lineType === Payer.company ? Payer.person : Payer.company
    await tap(page, '提交')
    await page.getByText(outcome).first().waitFor()
    expect(claims).toHaveLength(before + Number(isStored))
    app.server.injectFault('reimQuery', undefined)
    await page.close()
  },
)

test('a claim that repays a loan is sent again as it was, though it has lowered the balance of the loan itself', async () => {
  const { claims } = app.server.world.tables
  const before = claims.length
  const page = await app.phone({ user: '1001', page: form })
  await fillClaim(page, '￥200.00')
  await tap(page, '请选择相关借款单')
  await tap(page, 'L20240107')
  await tap(page, '确定')
  app.server.injectFault('reimAdd', { status: 502, runFirst: true, times: 1 })
  app.server.injectFault('reimQuery', { status: 502 })
  await tap(page, '提交')
  await toast(page, '结果未知，请在“我的申请”中查看')
  app.server.injectFault('consumeQueryByMonth', { status: 502 })
  await tap(page, '提交')
  const [records, loans] = ['消费记录', '借款单'].map((name) => `最新${name}（金额可能已变动）`)
  await reply(page, `未能获取${records}、${loans}，是否继续提交？`, '确定')
  await waitForText(page, '恭喜！提交成功')
  expect(claims).toHaveLength(before + 1)
  for (const operation of ['reimQuery', 'consumeQueryByMonth'] as const)
    app.server.injectFault(operation, undefined)
  await page.close()
})

test('a claim isn’t submitted with an amount that changes meanwhile', async () => {
  const { claims, lines } = app.server.world.tables
  const before = claims.length
  const page = await app.phone({ user: '1001', page: form })
  app.server.injectFault('reimGetCount', { status: 502 })
  await fillClaim(page, '￥36.00')
  await tap(page, '提交')
  await page.getByText('未能获取差旅补贴，是否继续提交？').waitFor()
  const record = lines.find(({ reimAmount }) => reimAmount === 36)!
  record.reimAmount = 1036
  await press(page, '确定')
  await toast(page, '消费记录已有变动，请核对后提交')
  await waitForText(page, '￥1036.00')
  expect(claims).toHaveLength(before)
  app.server.injectFault('reimGetCount', undefined)
  // The record changes again between the last check and the request.
  const change = (route: Route) => {
    record.reimAmount = 2036
    return route.continue()
  }
  await page.route(`**${operations.reimAdd.path}`, change, { times: 1 })
  await tap(page, '提交')
  await toast(page, '报销金额已变动，请核对后提交')
  await waitForText(page, '￥2036.00')
  await waitForIdle(page)
  expect(claims).toHaveLength(before)
  // If the list has no data, the record stays in the claim.
  app.server.injectFault('consumeQueryByMonth', { body: '{"retCode":"200"}', times: 1 })
  await tap(page, '提交')
  await waitForText(page, '恭喜！提交成功')
  expect(claims).toHaveLength(before + 1)
  await page.close()
})

test('an approval is refused if the amounts have changed since the approver saw them', async () => {
  const { world } = app.server
  const claim = findClaim({ applyBy: 'u-1001', reimStatus: '20', reimType: '10' })
  /** The approver sets another allowance in another window. */
  function grantElsewhere(amount: number) {
    claim.userTravelRecords[0]!.realTravelAllewanAmount = amount
    shareOut(world, claim)
  }
  async function expectRefusal(button: Locator) {
    await waitForIdle(page)
    await button.click()
    await press(page, '确定')
    await toast(page, '报销金额已变动，请核对后重试')
  }
  const page = await app.phone({ user: '1002', page: 'components/approval/approval-list' })
  const agree = top(page).getByText('同意', { exact: true })
  // The approver taps the allowance before the page knows whether the claim still waits for a decision.
  app.server.injectFault('approvalHistory', { delay: 1500, times: 2 })
  await cards(page, '￥466.00').click()
  await top(page).locator('.allowance').click()
  await fill(page, '请输入实发金额', '5000')
  await tap(page, '保存')
  await waitForText(page, '￥5066.00')
  await back(page)
  // The list shows the new amount, and sends it with the decision.
  await cards(page, '￥5066.00').waitFor()
  grantElsewhere(300)
  await expectRefusal(cards(page, '￥5066.00').getByText('同意', { exact: true }))
  await cards(page, '￥366.00').click()
  await waitForText(page, '￥366.00')
  grantElsewhere(6000)
  // After the refusal, the page checks whether the claim still waits for a decision. Delay this check: the button has
  // to work meanwhile.
  app.server.injectFault('approvalHistory', { delay: 1500, times: 3 })
  await expectRefusal(agree)
  await waitForText(page, '￥6066.00')
  expect(claim.reimStatus).toBe('20')

  // The allowance of a withdrawn claim can't be changed any more.
  await tap(page, '同意')
  await page.locator('.box textarea').waitFor()
  world.flow.withdraw(world.org.staff('u-1001')!, claim.reimNo, Subject.claim)
  await press(page, '确定')
  await expect.poll(() => agree.count()).toBe(0)
  await expect.poll(() => top(page).locator('.allowance[role=button]').count()).toBe(0)
  await top(page).locator('.allowance').click()
  await waitForIdle(page)
  expect(await page.getByPlaceholder('请输入实发金额').count()).toBe(0)
  await page.close()
})

test('an approver agrees only to the repayment that the question names', async () => {
  const { world } = app.server
  const claim = findClaim({ reimNo: 'R20240108' })
  function grant(amount: number) {
    claim.userTravelRecords[0]!.realTravelAllewanAmount = amount
    shareOut(world, claim)
  }
  // The company has paid all records, and the allowance repays a loan: the claim never pays out anything.
  for (const line of claim.reimLines) line.lineType = Payer.company
  claim.shares = [{ loanNo: 'L20240107', amount: 0 }]
  grant(0)
  const page = await app.phone({ user: '1002', page: 'components/approval/approval-list' })
  const card = cards(page, '￥0.00').filter({ hasText: '报销' }).last()
  const agree = card.getByText('同意', { exact: true })
  await agree.waitFor()
  grant(1400)
  // The list can't be reloaded at first.
  app.server.injectFault('approvalQuery', { status: 502, times: 1 })
  for (const status of [502, 200]) {
    const reloaded = page.waitForResponse(`**${operations.approvalQuery.path}`)
    await agree.click()
    await toast(page, '报销金额已变动，请核对后重试')
    expect((await reloaded).status()).toBe(status)
    await waitForIdle(page)
  }
  await agree.click()
  await page.locator('.box').getByText('冲抵借款 ￥1400.00').waitFor()
  grant(1500)
  await press(page, '确定')
  await toast(page, '报销金额已变动，请核对后重试')
  expect(claim.reimStatus).toBe('20')
  await page.close()
})

test('the question names the repayment even if the server leaves it out in the list', async () => {
  const page = await app.phone({ user: '1002', page: 'components/main/unopen' })
  await page.route(`**${operations.approvalQuery.path}`, async (route) => {
    const response = await route.fetch()
    await route.fulfill({
      response,
      body: (await response.text()).replace(/,"repayAmount":("[^"]*"|[^,}]+)/g, ''),
    })
  })
  await page.goto(`${app.server.address}/?page=components/approval/approval-list`)
  const card = cards(page, '￥0.00').filter({ hasText: '报销' }).last()
  await card.getByText('同意', { exact: true }).click()
  await page.locator('.box').getByText('冲抵借款 ￥1500.00').waitFor()
  await page.close()
})

test('a claim can be read and approved if the server sends null for empty lists', async () => {
  const { reimNo } = findClaim({ applyBy: 'u-1001', reimStatus: '20' })
  const page = await app.phone({ user: '1002', page: 'components/main/unopen' })
  await page.route('**/reim/get', async (route) => {
    const response = await route.fetch()
    await route.fulfill({ response, body: (await response.text()).replaceAll('[]', 'null') })
  })
  await page.goto(`${app.server.address}/?page=components/expense/expense-detail?no=${reimNo}&role=0`)
  await decide(page, '同意', '')
  await toast(page, '审批成功')
  await page.close()
})

test('an allowance follows its travel times, and is calculated again when a record changes', async () => {
  const page = await app.phone({ user: '1001', page: form })
  await pick(page, '请选择报销类型')
  await tap(page, '请添加消费记录')
  for (const amount of ['￥1090.00', '￥553.50']) await tick(page, amount)
  await tap(page, '确定')
  await top(page).locator('.allowance', { hasText: '张三' }).click()
  app.server.injectFault('allowance_amount', { status: 502 })
  await tap(page, '返程时间')
  await press(page, '确定')
  // The time has its own picker, which opens after the one for the day.
  await page.locator('.box').getByText('时', { exact: false }).first().waitFor()
  await press(page, '确定')
  await tap(page, '保存')
  await reply(page, '未能获取差旅补贴，是否继续保存？', '取消')
  const data = { allowanceAmount: 765, travelAllewanDays: 9, travelStandard: 85 }
  app.server.injectFault('allowance_amount', { body: JSON.stringify({ retCode: '200', data }) })
  // An amount that the user has typed isn't replaced.
  await fill(page, '请输入补贴金额', '700')
  await tap(page, '保存')
  await toast(page, '表单内容已更新，请核对后保存')
  await tap(page, '保存')
  await waitForText(page, '共9天')
  await waitForText(page, '￥700.00')
  app.server.injectFault('allowance_amount', undefined)
  await tap(page, '同行人员')
  await tap(page, '李四')
  await tap(page, '完成')
  const people = () => top(page).locator('.chip').allInnerTexts()
  await expect.poll(people).toEqual(['孙八', '李四'])
  // The user adds an allowance for somebody who isn't a companion, and deletes that of a companion.
  await tap(page, '请查漏补缺差旅补贴')
  await tap(page, '请添加同行人')
  await tap(page, '周九')
  await tap(page, '完成')
  await fill(page, '请输入补贴金额', '50')
  await tap(page, '保存')
  await waitForText(page, '报销申请')
  expect(await people(), 'an allowance adds no companion').toEqual(['孙八', '李四'])
  const allowances = top(page).locator('.allowance')
  await allowances.filter({ hasText: '孙八' }).click()
  await tap(page, '删除')
  await press(page, '确定')
  await expect
    .poll(() => allowances.allInnerTexts())
    .toEqual([expect.stringContaining('700.00'), expect.stringMatching(/周九[^]*50.00/)])

  // Saving a record calculates the allowances again, and discards what the user has changed in them.
  await rows(page).filter({ hasText: '553.50' }).click()
  await waitForAccountingRows(page)
  await tap(page, '保存')
  await toast(page, '差旅补贴已重新计算，请核对')
  await waitForText(page, '￥400.00')

  // The company raises its daily amount.
  await pick(page, '请选择报销性质')
  const { claims, companies } = app.server.world.tables
  const before = claims.length
  companies[0]!.allowance = 120
  await tap(page, '提交')
  await toast(page, '差旅补贴已有变动，请核对后提交')
  await waitForText(page, '￥480.00')
  expect(claims).toHaveLength(before)
  // The company raises its daily amount after the user has deleted all allowances: the claim's total still includes them.
  for (const name of ['张三', '孙八']) {
    await allowances.filter({ hasText: name }).click()
    await tap(page, '删除')
    await press(page, '确定')
  }
  await expect.poll(() => allowances.count()).toBe(0)
  companies[0]!.allowance = 130
  await tap(page, '提交')
  await waitForText(page, '￥520.00')
  expect(claims).toHaveLength(before)
  await tap(page, '提交')
  await waitForText(page, '恭喜！提交成功')
  companies[0]!.allowance = 100
  // The next tests use the same records.
  claims.pop()
  await page.close()
})

test('a resubmitted claim keeps its receipts, and offsets only what its loans still owe', async () => {
  const { tables } = app.server.world
  const rejected = findClaim({ reimNo: 'R20240106' })
  const receipt = tables.receipts.find(({ applyBy, fileKey }) => applyBy === 'u-1001' && fileKey)!
  rejected.reimFiles = [{ fileId: receipt.fileId, resourcePath: receipt.fileKey }]
  const page = await app.phone({ user: '1001', page: 'components/expense/expense-main' })
  const pictures = top(page).getByRole('button', { name: '查看大图' })
  await tap(page, '已驳回')
  await cards(page, 'R20240106').getByText('查看详情').click()
  await expect.poll(() => pictures.count()).toBe(1)
  await tap(page, '重新填报')
  await waitForText(page, '报销申请')
  await expect.poll(() => pictures.count()).toBe(1)

  // The form doesn't report a change that the user has made from here.
  await waitForIdle(page)
  await rows(page).first().click()
  await waitForText(page, '添加消费记录')
  await fill(page, '请填写备注', '已核对')
  await waitForAccountingRows(page)
  await tap(page, '保存')
  await toast(page, '修改成功!')
  await tap(page, '请选择相关借款单')
  await waitForIdle(page)
  const [loan, other] = tables.loans.filter(
    (loan) =>
      loan.applyBy === 'u-1001' && loan.loanStatus === LoanState.toRepay && offsettableAmount(tables, loan),
  ) as [LoanRow, LoanRow]
  const choose = async ({ loanNo }: LoanRow) => {
    await tap(page, loanNo)
    await tap(page, '确定')
    await waitForText(page, loanNo)
  }
  await choose(loan)
  await top(page)
    .getByRole('button', { name: `删除 ${loan.loanNo}` })
    .click()
  await press(page, '确定')
  await expect.poll(() => top(page).getByText(loan.loanNo).count()).toBe(0)
  await tap(page, '请选择相关借款单')
  await choose(other)
  // Another claim settles this loan: it is removed from the form when the user opens the list of loans again.
  other.loanStatus = LoanState.settled
  await tap(page, '请选择相关借款单')
  await choose(loan)
  expect(await top(page).getByText(other.loanNo).count()).toBe(0)
  // A part of this loan is repaid, and then the rest. If there are no loans, a server may send no list.
  const cash = { repayNo: 'P-10', repayType: RepayWay.cash, repayAmount: 10, repayDate: '2024-05-20' }
  addRepayment(app.server.world, { ...cash, loanNo: loan.loanNo })
  await tap(page, '提交')
  await toast(page, '关联借款已有变动，请核对后提交')
  await waitForText(page, `￥${offsettableAmount(tables, loan).toFixed(2)}`)
  await page.locator('.toasts').getByText('关联借款已有变动').waitFor({ state: 'detached' })
  loan.loanStatus = LoanState.settled
  app.server.injectFault('myLoan', { body: '{"retCode":"200"}', times: 1 })
  await tap(page, '提交')
  await toast(page, '关联借款已有变动，请核对后提交')
  await expect.poll(() => top(page).getByText(loan.loanNo).count()).toBe(0)
  await tap(page, '提交')
  await waitForText(page, '恭喜！提交成功')
  await tap(page, '我的申请')
  await expect.poll(() => pictures.count()).toBe(1)
  await page.close()
})

test('the list counts selected records that a filter hides, and requires an amount for each record', async () => {
  // The cost kinds load after the filter has opened.
  app.server.injectFault('reimItem', { delay: 3000, times: 1 })
  const page = await app.phone({ user: '1001', page: 'components/consume/consume-list?page=xiaofei' })
  const filter = async (...taps: string[]) => {
    await waitForIdle(page)
    await top(page).getByLabel('筛选').click()
    for (const text of [...taps, '确定']) await tap(page, text)
  }
  await tick(page, '￥1180.00')
  await filter('类型', '火车票')
  await tick(page, '￥553.50')
  await waitForText(page, '已选2条（1条未显示），共￥1733.50')
  // The record was handed over to a colleague, and the page doesn't know it yet.
  app.server.world.tables.lines.find(({ lineId }) => lineId === 'X1001')!.applyBy = 'u-1006'
  await filter('火车票')
  await waitForText(page, '已选1条，共￥553.50')

  await filter('飞机票')
  const incomplete = rows(page).filter({ hasText: '— - — - —' })
  const countFrames = () => top(page).locator('article[style*="border"]').count()
  await incomplete.click()
  await tap(page, '保存')
  await toast(page, '请输入金额')
  await fill(page, '金额', '640')
  await waitForAccountingRows(page)
  await tap(page, '保存')
  await rows(page).filter({ hasText: '￥640.00' }).waitFor()
  await expect.poll(countFrames).toBe(0)
  await page.close()
})
