// An employee records expenses, corrects them, and hands them over to a colleague.
import type { Page } from 'playwright-core'
import { expect, test, vi } from 'vitest'
import { assign } from '#domain/assign'
import { CostKind } from '#domain/codes/lines'
import { dayFromNow } from '#domain/dates'
import type { LineRow, Tables } from '../../server/tables'
import { newForm } from '../../src/components/consume/record-form'
import { pageErrors } from '../browser'
import { useApp } from '../use-app'
import {
  back,
  choose,
  fill,
  onePixelPicture,
  pick,
  press,
  reply,
  tap,
  tapBoth,
  tick,
  toast,
  top,
  waitForIdle,
  waitForPage,
  waitForText,
} from '../user'

const app = useApp()

const list = 'components/consume/consume-list?page=xiaofei'
const row = (page: Page, text: string) => top(page).locator('article', { hasText: text }).first()
const tickOf = (page: Page, text: string) => row(page, text).locator('.check img').getAttribute('src')
const linesOf = (remarks: string) => app.server.world.tables.lines.filter((line) => line.remarks === remarks)

/** Confirms the open picker, which starts at the right entry or at the current time. */
const accept = (page: Page) => press(page, '确定')

async function addPictures(page: Page, ...names: string[]) {
  const chooser = page.waitForEvent('filechooser')
  await top(page).getByLabel('添加图片').click()
  const buffer = Buffer.from(onePixelPicture, 'base64')
  await (await chooser).setFiles(names.map((name) => ({ name, mimeType: 'image/png', buffer })))
  await waitForIdle(page)
  await top(page).locator('.tile img[src^=blob]').first().waitFor()
}

test.for(['android', 'iOS'] as const)(
  'a record is created, copied, changed and deleted, on %s',
  async (platform) => {
    const page = await app.phone({ user: '1001', page: list, platform })
    const errors = pageErrors(page)
    const remarks = `周五聚餐 ${platform}`
    const unticked = await tickOf(page, '快递费')
    await tick(page, '快递费')
    await top(page).getByLabel('添加', { exact: true }).click()
    // The company's accounting settings can't be loaded at first. Without them a record is saved only if the user
    // agrees.
    app.server.injectFault('accountConfig', { status: 502 })
    await tap(page, '手工填')

    // Closing a picker changes nothing.
    await tap(page, '保存')
    await toast(page, '请选择消费类型')
    await tap(page, '请选择消费类型')
    await back(page)
    await page.getByPlaceholder('请输入金额').fill('1000000000')
    await toast(page, '金额不能大于999,999,999.00')
    await page.getByPlaceholder('请输入金额').fill('86.5')
    await page.getByPlaceholder('请填写备注').fill(remarks)
    await tap(page, '请选择消费类型')
    await accept(page)
    await waitForText(page, '请选择行程')
    await page.getByPlaceholder('请输入出发地').fill('北京')
    await page.getByPlaceholder('请输入目的地').fill('天津')
    await top(page).getByLabel('交换出发地和目的地').click()
    await tap(page, '请选择日期')
    await accept(page)
    // The time has its own picker, which opens after the one for the day. Closing it takes the current time.
    await page.locator('.box').getByText('时', { exact: false }).first().waitFor()
    await back(page)
    await expect
      .poll(() =>
        top(page)
          .getByText(/^\d{4}-\d\d-\d\d \d{1,2}:\d\d$/)
          .count(),
      )
      .toBe(1)
    await pick(page, '个人支付', '公司支付')
    await addPictures(page, 'one.png', 'two.png', 'three.png', 'four.png')
    // A double tap deletes one picture only, although the next one has moved up by then. So do quick taps on two pictures.
    const bins = top(page).locator('.tile').getByLabel('删除')
    await bins.first().dblclick()
    await tapBoth(page, bins.nth(0), bins.nth(1))
    const expectError = async (message: string) => {
      await page.locator('.toasts p').first().waitFor({ state: 'detached' })
      await tap(page, '保存')
      await toast(page, message)
    }
    const cancelWithoutRows = async () => {
      await tap(page, '保存')
      await reply(page, '未能获取核算信息，是否继续保存？', '取消')
    }
    await cancelWithoutRows()
    app.server.injectFault('accountConfig', undefined)
    app.server.injectFault('accountingCodeList', { status: 502 })
    // The user's department has loaded, so the form asks the user to check it.
    await expectError('表单内容已更新，请核对后保存')
    await cancelWithoutRows()
    app.server.injectFault('accountingCodeList', undefined)
    await expectError('请选择核算信息')
    await tap(page, '项目')
    await tap(page, '项目二')

    // The record is created, but the response is lost. It must not be created again.
    app.server.injectFault('reimLineAdd', { runFirst: true, status: 502, times: 1 })
    await tap(page, '保存')
    await toast(page, '保存成功')
    await waitForText(page, '天津-北京')
    const [made, ...others] = linesOf(remarks)
    expect(others).toEqual([])
    const route = { startPoint: '天津', endPoint: '北京' }
    expect(made).toMatchObject({ reimAmount: 86.5, ...route, lineType: '0', files: { length: 2 } })
    await expect.poll(() => tickOf(page, '快递费'), { message: 'still selected' }).not.toBe(unticked)

    await waitForIdle(page)
    await row(page, '天津-北京').getByText('复制').click()
    await waitForText(page, '已复制')
    await tap(page, '保存')
    await toast(page, '请选择日期')
    await page.getByPlaceholder('请输入出发地').fill('唐山')
    await pick(page, '请选择日期')
    await page.locator('.box').getByText('时', { exact: false }).first().waitFor()
    await accept(page)
    await waitForText(page, '项目二')
    await tap(page, '保存')
    await row(page, '唐山-北京').waitFor()
    const copy = linesOf(remarks)[1]!
    const { lineId, createTime, lineDate } = copy
    expect(copy).toEqual({ ...made, lineId, createTime, lineDate, startPoint: '唐山' })

    // If the server refuses the record, the form keeps its input.
    await waitForIdle(page)
    await row(page, '天津-北京').click()
    const amount = page.getByPlaceholder('请输入金额')
    await expect.poll(() => amount.inputValue()).toBe('86.50')
    // Wait for the accounting rows. Saved earlier, the form asks the user to check them first.
    await waitForText(page, '项目二')
    await amount.fill('90')
    app.server.injectFault('reimLineUpdate', { body: '{"retCode":"400","retMsg":"请稍后再试"}', times: 1 })
    await tap(page, '保存')
    await toast(page, '请稍后再试')
    const before = structuredClone(made)
    await tap(page, '保存')
    await row(page, '￥90.00').waitFor()
    expect(made).toEqual({ ...before, reimAmount: 90, autoStatus: '2' })

    await waitForIdle(page)
    await row(page, '天津-北京').click()
    await tap(page, '删除')
    await press(page, '取消')
    await tap(page, '删除')
    await press(page, '确定')
    await toast(page, '删除成功')
    await expect.poll(() => top(page).getByText('天津-北京').count()).toBe(0)
    expect(linesOf(remarks)).toEqual([copy])
    const { tables } = app.server.world
    tables.lines = tables.lines.filter((line) => line.remarks !== remarks)
    expect(errors.filter((error) => !error.includes('502'))).toEqual([])
    await page.close()
  },
)

test('records that were handed over or deleted are no longer selected', async () => {
  const page = await app.phone({ user: '1001', page: list })
  const owner = (lineId: string) =>
    app.server.world.tables.lines.find((line) => line.lineId === lineId)?.applyBy
  const chosen = () => page.evaluate(() => JSON.parse(localStorage['page.consume'] || '[]') as unknown[])
  await tap(page, '去报销')
  await toast(page, '还没有选择消费记录～')
  await tick(page, '补助')
  await tick(page, '办公费用')
  await tap(page, '找别人帮我报销')
  await tap(page, '孙八')
  await tap(page, '发送')
  await toast(page, '发送成功')
  await expect.poll(() => top(page).getByText('办公费用').count()).toBe(0)
  expect(['X1007', 'X1008'].map(owner)).toEqual(['u-1006', 'u-1006'])
  await expect.poll(chosen).toEqual([])

  // A long press deletes one record, the bin several.
  const longPress = async (text: string) => {
    await row(page, text).hover()
    await page.mouse.down()
    await page.locator('.box').waitFor()
    await page.mouse.up()
  }
  await waitForIdle(page)
  await longPress('快递费')
  await press(page, '取消')
  await longPress('快递费')
  await press(page, '确定')
  await expect.poll(() => top(page).getByText('快递费').count()).toBe(0)
  await waitForIdle(page)
  await top(page).getByLabel('删除', { exact: true }).click()
  for (const text of ['通讯费', '北京-天津']) await row(page, text).locator('.delete').click()
  await top(page).getByText('删除', { exact: true }).click()
  app.server.injectFault('reimLineDelete', { runFirst: true, status: 502, times: 1 })
  await press(page, '确定')
  await expect.poll(() => top(page).getByText('通讯费').count()).toBe(0)
  expect(['X1006', 'X1009', 'X1004'].map(owner)).toEqual([undefined, undefined, undefined])
  await back(page)
  await waitForText(page, '去报销')

  // A filter shows only the chosen kind, and 全选 selects all of its records.
  await top(page).getByLabel('筛选').click()
  await tap(page, '类型')
  await tap(page, '住宿费')
  await tap(page, '确定')
  await expect.poll(() => top(page).locator('article').count()).toBe(3)
  await tap(page, '全选')
  await tap(page, '去报销')
  await toast(page, '请先补填信息')
  await tap(page, '补填信息')
  await waitForPage(page, 'add-consume')
  await back(page)

  // If no record matches the filter, the page says so, and not that the user has no records.
  await top(page).getByLabel('筛选').click()
  await tap(page, '类型')
  await tap(page, '住宿费')
  await tap(page, '通讯费')
  await tap(page, '确定')
  await waitForText(page, '按条件筛选时没查到数据~')
  await page.close()
})

test('if the cost kinds can’t be loaded, opening the filter requests them once', async () => {
  const page = await app.phone({ user: '1001', page: 'components/main/unopen' })
  app.server.injectFault('reimItem', { status: 500 })
  // The list requests them too when it opens.
  await Promise.all([page.waitForResponse('**/cost/query'), page.goto(`${app.server.address}/?page=${list}`)])
  await waitForIdle(page)
  const onRequest = vi.fn()
  page.on('request', (request) => request.url().endsWith('/cost/query') && onRequest())
  await top(page).getByLabel('筛选').click()
  await tap(page, '类型')
  await tap(page, '时段')
  await tap(page, '确定')
  expect(onRequest).toBeCalledTimes(1)
  app.server.injectFault('reimItem', undefined)
  await page.close()
})

/** Saves the record that the form has made from an invoice. */
async function saveInvoice(page: Page, ...shown: string[]) {
  const { receipts } = app.server.world.tables
  const before = receipts.length
  await tap(page, '下一步')
  await waitForText(page, '添加消费记录')
  await back(page)
  await tap(page, '下一步')
  for (const text of shown) await waitForText(page, text)
  await tap(page, '项目')
  await tap(page, '项目一')
  // The picture of the invoice is added to the record.
  await expect.poll(() => top(page).locator('.tile .badge').count()).toBe(1)
  expect(receipts.length, 'the picture is stored once').toBe(before + 1)
  await tap(page, '保存')
}
const recordsFrom = (no: string) => {
  const { lines, receipts } = app.server.world.tables
  const invoice = receipts.find((receipt) => receipt.invoice?.data.no === no)
  return lines.filter(({ invoiceId }) => invoiceId === invoice?.fileId)
}

test.for(['android', 'iOS'] as const)('an invoice becomes a record, on %s', async (platform) => {
  const page = await app.phone({ user: '1001', page: 'components/bill/bill-search', platform })
  const errors = pageErrors(page)
  const no = platform === 'iOS' ? '00000108' : '00000102'
  await waitForIdle(page)
  await top(page).getByText(no).first().click()
  await saveInvoice(page, '餐饮费')
  await waitForText(page, '去报销')
  expect(recordsFrom(no)).toMatchObject([{ reimItem: '20', files: { length: 1 } }])
  expect(recordsFrom(no)).toMatchObject([{ retinues: [{ userId: 'u-1001' }] }])
  // Back skips the form and the invoice.
  await back(page)
  await top(page).getByText(no).first().waitFor()

  // A meal has the date and the amount of its invoice. If the invoice lacks them, the user can enter them.
  const openMeal = async (amount: string) => {
    const meal = { amount, date: '', salername: '示例餐厅', area: '', items: [{ name: '餐饮服务' }] }
    await page.evaluate((text) => (localStorage['page.billdetail'] = text), JSON.stringify(meal))
    await page.goto(`${app.server.address}/?page=components/consume/add-consume?from=bill&scan=1`)
  }
  // The invoice for a refund has a negative amount, which can't be changed into an expense.
  await openMeal('-106.00')
  await waitForText(page, '-106.00')
  await openMeal('')
  await pick(page, '请选择日期')
  await fill(page, '金额', '106')

  const scanned = platform === 'iOS' ? '00009011' : '00009021'
  await page.goto(`${app.server.address}/?page=${list}`)
  await waitForIdle(page)
  await top(page).getByLabel('添加', { exact: true }).click()
  await tap(page, '发票扫')
  await page.getByPlaceholder('输入二维码内容').fill(`01,10,011001900111,${scanned},1000,20240506,`)
  await press(page, '确定')
  await waitForText(page, scanned)
  await saveInvoice(page, '住宿费', '1060.00')
  await toast(page, '发票性质不能为空')
  await tap(page, '请选择发票性质')
  await press(page, '确定')
  await page.getByPlaceholder('请输入发票上税额一栏金额').fill('60')
  await tap(page, '保存')
  await waitForText(page, '去报销')
  expect(recordsFrom(scanned)).toMatchObject([{ reimAmount: 1060, invoiceTax: 60 }])
  expect(errors).toEqual([])
  await page.close()
})

/** Fills in a record: ￥31 for a courier, today. */
async function fillCourier(page: Page, remarks: string) {
  await tap(page, '请选择消费类型')
  await choose(page, '快递费')
  await press(page, '确定')
  await fill(page, '金额', '31')
  await fill(page, '请填写备注', remarks)
  await tap(page, '请选择日期')
  await press(page, '确定')
  await tap(page, '项目')
  await tap(page, '项目二')
  await waitForText(page, '项目二')
}

test.for<[what: string, change: (tables: Tables, equal: LineRow) => unknown]>([
  [
    'an equal one that moves up when a newer one is deleted',
    (tables) => (tables.lines = tables.lines.slice(0, -1)),
  ],
  [
    'an equal one that was added in another window',
    ({ lines }, equal) => lines.push({ ...equal, lineId: 'other', remarks: '合同' }),
  ],
])('a record that never arrived is not mistaken for %s', async ([, change]) => {
  const { tables } = app.server.world
  const { lines } = tables
  const remarks = '样品'
  const equal: LineRow = {
    ...lines[0]!,
    ...newForm(),
    applyBy: 'u-1005',
    reimItem: CostKind.courier,
    reimAmount: 31,
    invoiceTax: '',
    retinues: [{ userId: 'u-1005', userName: '' }],
    remarks,
  }
  for (let count = 0; count < 11; count++) lines.push({ ...equal, lineId: `equal-${lines.length}` })
  const page = await app.phone({ user: '1005', page: 'components/consume/add-consume' })
  await fillCourier(page, remarks)
  const day = await top(page)
    .getByText(/^\d{4}-\d\d-\d\d$/)
    .innerText()
  for (const line of lines) if (line.applyBy === equal.applyBy) line.lineDate = day
  change(tables, { ...equal, lineDate: day })
  app.server.injectFault('reimLineAdd', { status: 504, times: 1 })
  await tap(page, '保存')
  await toast(page, '结果未知，请在“消费记录”中查看')
  await page.close()
})

test('if the page was closed while a record was pending, the user is told so before another one is sent', async () => {
  const form = 'components/consume/add-consume'
  const page = await app.phone({ user: '1005', page: form })
  const saved = () => app.server.world.tables.lines.filter(({ remarks }) => remarks === '标书').length
  app.server.injectFault('reimLineAdd', { noResponse: true, runFirst: true, times: 1 })
  await fillCourier(page, '标书')
  await tap(page, '保存')
  await expect.poll(saved).toBe(1)
  await page.goto(`${app.server.address}/?page=${form}`)
  await fillCourier(page, '标书')
  await tap(page, '保存')
  await page.getByText('消费记录保存结果未知，请在“消费记录”中查看').waitFor()
  await press(page, '确定')
  await waitForIdle(page)
  expect(saved()).toBe(1)
  await page.close()
})

test('a record that is corrected after a lost response is saved once, with the correction', async () => {
  const page = await app.phone({ user: '1001', page: 'components/consume/consume-list?page=xiaofei' })
  const unknown = '结果未知，请在“消费记录”中查看'
  const remarks = '周五快递'
  await page.clock.install()
  await top(page).locator('article').first().waitFor()
  await top(page).getByLabel('添加', { exact: true }).click()
  // The saved records can't be loaded when the form opens.
  app.server.injectFault('consumeQueryByMonth', { status: 502, times: 1 })
  await tap(page, '手工填')
  await fillCourier(page, remarks)

  // The request is lost, but as far as the phone knows it may still arrive. Until that is clear, nothing else is sent.
  app.server.injectFault('reimLineAdd', { status: 504, times: 1 })
  await tap(page, '保存')
  await toast(page, unknown)
  await waitForIdle(page)
  await fill(page, '金额', '32')
  const onSend = vi.fn()
  page.on('request', (request) => request.url().endsWith('/reimline/add') && onSend())
  const listRequested = page.waitForRequest('**/reimline/query_month')
  await tap(page, '保存')
  await listRequested
  await waitForIdle(page)
  expect(onSend).not.toBeCalled()

  await page.clock.fastForward(60_000)
  app.server.injectFault('reimLineAdd', { runFirst: true, delay: 5000, status: 502, times: 1 })
  const requested = page.waitForRequest('**/reimline/add')
  await tap(page, '保存')
  await requested
  app.server.injectFault('consumeQueryByMonth', { status: 502, times: 2 })
  await waitForIdle(page)
  await toast(page, unknown)
  await fill(page, '金额', '33')
  // The list then contains the record before the correction, which must not count as a success of the correction.
  await Promise.all([page.waitForResponse('**/query_month'), tap(page, '保存')])
  await tap(page, '保存')
  await row(page, '￥33.00').waitFor()
  expect(linesOf(remarks)).toMatchObject([{ reimAmount: 33 }])
  await page.close()
})

test('a record that the company has created can be completed and corrected, and keeps all other fields', async () => {
  const { tables } = app.server.world
  const today = dayFromNow(0)
  const prepare = (lineId: string, record: Partial<LineRow>) =>
    assign(
      tables.lines.find((line) => line.lineId === lineId)!,
      record,
    )
  const ticket = prepare('X1024', { lineDate: today, endPoint: '西安', modifyState: 0 })
  const stay = prepare('X1017', { startDate: today, endDate: today, invoiceKind: '2', hotelName: '西湖' })
  prepare('X1014', { lineDate: today, insuranceType: '9' as '7' })
  const { ORG_ACCOUNTING_CONFIG: accountingScenes, ...others } = tables.companies[0]!.scenes
  const before = structuredClone([ticket, stay])
  tables.companies[0]!.scenes = { ...others, ORG_ACCOUNTING_CONFIG: [] }
  const page = await app.phone({ user: '1001', page: list })
  const edit = async (text: string) => {
    await row(page, text).click()
    await waitForText(page, '费用部门')
  }

  for (const amount of ['990', '99']) {
    await edit('北京-西安')
    // The day is locked, but the company doesn't know the time of departure.
    if (amount === '990') await pick(page, `${today} 请选择时间`)
    await fill(page, '请输入金额', amount)
    await tap(page, '保存')
    await row(page, `￥${amount}.00`).waitFor()
  }
  await edit('西湖')
  await tap(page, '增值税普通发票')
  await press(page, '取消')
  await tap(page, '保存')
  await waitForPage(page, 'consume-list')
  expect([ticket, stay]).toEqual([
    { ...before[0], lineDate: expect.stringMatching(`^${today} .{8}$`), reimAmount: 99, autoStatus: '2' },
    { ...before[1], autoStatus: '2' },
  ])
  // Only a special invoice has a field for the tax.
  await edit('西湖')
  await pick(page, '增值税普通发票', '增值税专用发票')
  await waitForText(page, '专票税额')
  await pick(page, '增值税专用发票', '增值税普通发票')
  await tap(page, '保存')
  await waitForPage(page, 'consume-list')
  expect(stay).toMatchObject({ invoiceKind: '2', invoiceTax: '' })

  // The form shows a prompt in place of an unknown code, and must not send that code.
  await edit('￥30.00')
  await tap(page, '保存')
  await toast(page, '请选择险种')
  tables.companies[0]!.scenes = { ...others, ORG_ACCOUNTING_CONFIG: accountingScenes }
  await page.close()
})
