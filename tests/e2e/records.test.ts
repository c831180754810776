// On a Friday evening: an employee writes down what he has spent, corrects it, and gives it away.
import type { Page } from 'playwright-core'
import { afterAll, beforeAll, expect, test, vi } from 'vitest'
import type { LineRow, Tables } from '../../server/tables'
import { newForm } from '../../src/components/consume/record-form'
import { assign } from '../../src/shared/assign'
import { CostKind } from '../../src/shared/codes/lines'
import { dayText } from '../../src/shared/utils/dates'
import { startApp, type App } from '../app'
import { pageErrors } from '../browser'
import {
  back,
  choose,
  fill,
  pick,
  point,
  press,
  reply,
  tap,
  tick,
  toast,
  top,
  waitForIdle,
  waitForPage,
  waitForText,
} from '../user'

let app: App
beforeAll(async () => {
  app = await startApp()
})
afterAll(() => app?.close())

const list = 'components/consume/consume-list?page=xiaofei'
const row = (page: Page, text: string) => top(page).locator('article', { hasText: text }).first()
const markOf = (page: Page, text: string) => row(page, text).locator('.check img').getAttribute('src')
const linesOf = (remarks: string) => app.server.world.tables.lines.filter((line) => line.remarks === remarks)

/** Answers the wheels that stand over the page, which start at what is wanted or at now. */
const accept = (page: Page) => press(page, '确定')

async function addPictures(page: Page, ...names: string[]) {
  const chooser = page.waitForEvent('filechooser')
  await top(page).getByLabel('添加图片').click()
  const buffer = Buffer.from(point, 'base64')
  await (await chooser).setFiles(names.map((name) => ({ name, mimeType: 'image/png', buffer })))
  await waitForIdle(page)
}

test.for(['android', 'iOS'] as const)(
  'a record is written, copied, changed and deleted, on %s',
  async (platform) => {
    const page = await app.phone({ user: '1001', page: list, platform })
    const faults = pageErrors(page)
    const remarks = `周五聚餐 ${platform}`
    const unticked = await markOf(page, '快递费')
    await tick(page, '快递费')
    await top(page).getByLabel('添加', { exact: true }).click()
    // What the company wants to know can't be had at first: no record goes out without it all the same.
    app.server.behave('accountConfig', { status: 502 })
    await tap(page, '手工填')

    // Whoever thinks better of a picker finds all as it was.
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
    await top(page).getByLabel('交换').click()
    await tap(page, '请选择日期')
    await accept(page)
    // The time is asked for by itself; who doesn't pick one has left now.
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
    await addPictures(page, 'one.png', 'two.png', 'three.png')
    // Who taps twice deletes one: the next picture has moved up by then.
    await top(page).locator('.tile').getByLabel('删除').first().dblclick()
    const isRefused = async (told: string) => {
      await page.locator('.toasts p').first().waitFor({ state: 'detached' })
      await tap(page, '保存')
      await toast(page, told)
    }
    const lacksRows = async () => {
      await tap(page, '保存')
      await reply(page, '未能获取核算信息，是否继续保存？', '取消')
    }
    await lacksRows()
    app.server.behave('accountConfig', undefined)
    app.server.behave('accountingCodeList', { status: 502 })
    // His department has come.
    await isRefused('请核对核算信息后保存')
    await lacksRows()
    app.server.behave('accountingCodeList', undefined)
    await isRefused('请选择核算信息')
    await tap(page, '项目')
    await tap(page, '项目二')

    // The record is made, but nobody hears of it: it must not be made again.
    app.server.behave('reimLineAdd', { runFirst: true, status: 502, times: 1 })
    await tap(page, '保存')
    await waitForText(page, '天津-北京')
    const [made, ...others] = linesOf(remarks)
    expect(others).toEqual([])
    const route = { startPoint: '天津', endPoint: '北京' }
    expect(made).toMatchObject({ reimAmount: 86.5, ...route, lineType: '0', files: { length: 2 } })
    await expect.poll(() => markOf(page, '快递费'), { message: 'still chosen' }).not.toBe(unticked)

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

    // A refusal leaves everything in the form.
    await waitForIdle(page)
    await row(page, '天津-北京').click()
    const amount = page.getByPlaceholder('请输入金额')
    await expect.poll(() => amount.inputValue()).toBe('86.50')
    // Who saves before he has read what it is booked on is asked to look at that first.
    await waitForText(page, '项目二')
    await amount.fill('90')
    app.server.behave('reimLineUpdate', { body: '{"retCode":"400","retMsg":"请稍后再试"}', times: 1 })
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
    expect(faults.filter((fault) => !fault.includes('502'))).toEqual([])
    await page.close()
  },
)

test('records are given away and deleted, and nothing of them stays chosen', async () => {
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

  // A long press asks for one, the bin for several.
  const press500 = async (text: string) => {
    await row(page, text).hover()
    await page.mouse.down()
    await page.locator('.box').waitFor()
    await page.mouse.up()
  }
  await waitForIdle(page)
  await press500('快递费')
  await press(page, '取消')
  await press500('快递费')
  await press(page, '确定')
  await expect.poll(() => top(page).getByText('快递费').count()).toBe(0)
  await waitForIdle(page)
  await top(page).getByLabel('删除', { exact: true }).click()
  for (const text of ['通讯费', '北京-天津']) await row(page, text).locator('.delete').click()
  await top(page).getByText('删除', { exact: true }).click()
  app.server.behave('reimLineDelete', { runFirst: true, status: 502, times: 1 })
  await press(page, '确定')
  await expect.poll(() => top(page).getByText('通讯费').count()).toBe(0)
  expect(['X1006', 'X1009', 'X1004'].map(owner)).toEqual([undefined, undefined, undefined])
  await back(page)
  await waitForText(page, '去报销')

  // Only what is asked for, and all of it again.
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

  // Who finds nothing still has his records.
  await top(page).getByLabel('筛选').click()
  await tap(page, '类型')
  await tap(page, '住宿费')
  await tap(page, '通讯费')
  await tap(page, '确定')
  await waitForText(page, '按条件筛选时没查到数据~')
  await page.close()
})

test("a filter whose kinds of cost can't be had says so once", async () => {
  const page = await app.phone({ user: '1001', page: 'components/main/unopen' })
  app.server.behave('reimItem', { status: 500 })
  // The list asks for them too, as it opens.
  await Promise.all([page.waitForResponse('**/cost/query'), page.goto(`${app.server.address}/?page=${list}`)])
  await waitForIdle(page)
  const asked = vi.fn()
  page.on('request', (request) => request.url().endsWith('/cost/query') && asked())
  await top(page).getByLabel('筛选').click()
  await tap(page, '类型')
  await tap(page, '时段')
  await tap(page, '确定')
  expect(asked).toBeCalledTimes(1)
  app.server.behave('reimItem', undefined)
  await page.close()
})

/** Makes the record that an invoice proposes. */
async function keepInvoice(page: Page, ...shown: string[]) {
  await tap(page, '下一步')
  for (const text of shown) await waitForText(page, text)
  await tap(page, '项目')
  await tap(page, '项目一')
  // The picture that was taken of the invoice goes with it.
  await expect.poll(() => top(page).locator('.tile .badge').count()).toBe(1)
  await tap(page, '保存')
}
const madeFrom = (no: string) => {
  const { lines, receipts } = app.server.world.tables
  const invoice = receipts.find((receipt) => receipt.invoice?.data.no === no)
  return lines.filter(({ invoiceId }) => invoiceId === invoice?.fileId)
}

test.for(['android', 'iOS'] as const)('an invoice becomes a record, on %s', async (platform) => {
  const page = await app.phone({ user: '1001', page: 'components/bill/bill-search', platform })
  const faults = pageErrors(page)
  const no = platform === 'iOS' ? '00000108' : '00000102'
  await waitForIdle(page)
  await top(page).getByText(no).first().click()
  await keepInvoice(page, '餐饮费')
  await waitForText(page, '去报销')
  expect(madeFrom(no)).toMatchObject([{ reimItem: '20', files: { length: 1 } }])
  expect(madeFrom(no)).toMatchObject([{ retinues: [{ userId: 'u-1001' }] }])
  // Back leads past the form and the invoice.
  await back(page)
  await top(page).getByText(no).first().waitFor()

  const scanned = platform === 'iOS' ? '00009011' : '00009021'
  await page.goto(`${app.server.address}/?page=${list}`)
  await waitForIdle(page)
  await top(page).getByLabel('添加', { exact: true }).click()
  await tap(page, '发票扫')
  await page.getByPlaceholder('输入二维码内容').fill(`01,10,011001900111,${scanned},1000,20240506,`)
  await press(page, '确定')
  await waitForText(page, scanned)
  await keepInvoice(page, '住宿费', '1060.00')
  await toast(page, '发票性质不能为空')
  await tap(page, '请选择发票性质')
  await press(page, '确定')
  await page.getByPlaceholder('请输入发票上税额一栏金额').fill('60')
  await tap(page, '保存')
  await waitForText(page, '去报销')
  expect(madeFrom(scanned)).toMatchObject([{ reimAmount: 1060, invoiceTax: 60 }])
  expect(faults).toEqual([])
  await page.close()
})

/** ￥31 for a courier, today. */
async function writeCourier(page: Page, remarks: string) {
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

test.for<[what: string, meanwhile: (tables: Tables, equal: LineRow) => unknown]>([
  ['one that moves up when a newer one goes', (tables) => (tables.lines = tables.lines.slice(0, -1))],
  [
    'one that another window has added',
    ({ lines }, equal) => lines.push({ ...equal, lineId: 'other', remarks: '合同' }),
  ],
])('an expense that never arrives is not taken for %s', async ([, meanwhile]) => {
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
  await writeCourier(page, remarks)
  const day = await top(page)
    .getByText(/^\d{4}-\d\d-\d\d$/)
    .innerText()
  for (const line of lines) if (line.applyBy === equal.applyBy) line.lineDate = day
  meanwhile(tables, { ...equal, lineDate: day })
  app.server.behave('reimLineAdd', { status: 504, times: 1 })
  await tap(page, '保存')
  await toast(page, '结果未知，请在“消费记录”中查看')
  await page.close()
})

test('an expense whose page was thrown away on its way is told before another one goes out', async () => {
  const form = 'components/consume/add-consume'
  const page = await app.phone({ user: '1005', page: form })
  const saved = () => app.server.world.tables.lines.filter(({ remarks }) => remarks === '标书').length
  app.server.behave('reimLineAdd', { noResponse: true, runFirst: true, times: 1 })
  await writeCourier(page, '标书')
  await tap(page, '保存')
  await expect.poll(saved).toBe(1)
  await page.goto(`${app.server.address}/?page=${form}`)
  await writeCourier(page, '标书')
  await tap(page, '保存')
  await page.getByText('消费记录结果未知，请在“消费记录”中查看').waitFor()
  await press(page, '确定')
  await waitForIdle(page)
  expect(saved()).toBe(1)
  await page.close()
})

test('an expense whose first try nobody has heard of becomes one record, as it was corrected', async () => {
  const page = await app.phone({ user: '1001', page: 'components/consume/consume-list?page=xiaofei' })
  const unknown = '结果未知，请在“消费记录”中查看'
  const remarks = '周五快递'
  await page.clock.install()
  await top(page).locator('article').first().waitFor()
  await top(page).getByLabel('添加', { exact: true }).click()
  // What stands there already can't be told when the form opens.
  app.server.behave('consumeQueryByMonth', { status: 502, times: 1 })
  await tap(page, '手工填')
  await writeCourier(page, remarks)

  // Lost on its way, and for all that the phone knows still to come: until that is clear nothing else goes out.
  app.server.behave('reimLineAdd', { status: 504, times: 1 })
  await tap(page, '保存')
  await toast(page, unknown)
  await waitForIdle(page)
  await fill(page, '金额', '32')
  const sent = vi.fn()
  page.on('request', (request) => request.url().endsWith('/reimline/add') && sent())
  const looked = page.waitForRequest('**/reimline/query_month')
  await tap(page, '保存')
  await looked
  await waitForIdle(page)
  expect(sent).not.toBeCalled()

  await page.clock.fastForward(60_000)
  app.server.behave('reimLineAdd', { runFirst: true, delay: 5000, status: 502, times: 1 })
  const going = page.waitForRequest('**/reimline/add')
  await tap(page, '保存')
  await going
  app.server.behave('consumeQueryByMonth', { status: 502, times: 2 })
  await waitForIdle(page)
  await toast(page, unknown)
  await fill(page, '金额', '33')
  // What the second look finds is the first try, and no success of the correction.
  await Promise.all([page.waitForResponse('**/query_month'), tap(page, '保存')])
  await tap(page, '保存')
  await row(page, '￥33.00').waitFor()
  expect(linesOf(remarks)).toMatchObject([{ reimAmount: 33 }])
  await page.close()
})

test('a record that the company has noted is completed and corrected, and keeps what nobody has changed', async () => {
  const { tables } = app.server.world
  const today = dayText(new Date())
  const noted = (lineId: string, record: Partial<LineRow>) =>
    assign(
      tables.lines.find((line) => line.lineId === lineId)!,
      record,
    )
  const ticket = noted('X1024', { lineDate: `${today} 08:30:00`, endPoint: '西安', modifyState: 0 })
  const stay = noted('X1017', { startDate: today, endDate: today, invoiceKind: '2', hotelName: '西湖' })
  noted('X1014', { lineDate: today, insuranceType: '9' as '7' })
  const { ORG_ACCOUNTING_CONFIG: asked, ...others } = tables.companies[0]!.scenes
  const before = structuredClone([ticket, stay])
  tables.companies[0]!.scenes = { ...others, ORG_ACCOUNTING_CONFIG: [] }
  const page = await app.phone({ user: '1001', page: list })

  for (const amount of ['990', '99']) {
    await row(page, '北京-西安').click()
    await fill(page, '请输入金额', amount)
    await tap(page, '保存')
    await row(page, `￥${amount}.00`).waitFor()
  }
  await row(page, '西湖').click()
  await tap(page, '增值税普通发票')
  await press(page, '取消')
  await tap(page, '保存')
  await waitForPage(page, 'consume-list')
  expect([ticket, stay]).toEqual([
    { ...before[0], reimAmount: 99, autoStatus: '2' },
    { ...before[1], autoStatus: '2' },
  ])
  // Only a special invoice has a tax to tell.
  await row(page, '西湖').click()
  await pick(page, '增值税普通发票', '增值税专用发票')
  await waitForText(page, '专票税额')
  await pick(page, '增值税专用发票', '增值税普通发票')
  await tap(page, '保存')
  await waitForPage(page, 'consume-list')
  expect(stay).toMatchObject({ invoiceKind: '2', invoiceTax: '' })

  // What the form has no name for isn't sent behind its prompt.
  await row(page, '￥30.00').click()
  await tap(page, '保存')
  await toast(page, '请选择险种')
  tables.companies[0]!.scenes = { ...others, ORG_ACCOUNTING_CONFIG: asked }
  await page.close()
})
