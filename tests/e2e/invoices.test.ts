// Invoices are scanned or typed, checked, and become consumption records. Their pictures are stored for claims.
import type { FileChooser, Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { pageErrors } from '../browser'
import { useApp } from '../use-app'
import {
  back,
  choose,
  fill,
  pick,
  press,
  simulate,
  tap,
  tick,
  toast,
  top,
  waitForIdle,
  waitForPage,
  waitForText,
} from '../user'

const app = useApp()

const invoiceList = 'components/bill/bill-search'
const plus = (page: Page) => top(page).locator('header').getByRole('button').last()
const row = (page: Page, no: string) => top(page).locator('.invoice', { hasText: no })
/** Sets the result of the next scan. */
const simulateScan = (page: Page, result: object) =>
  page.evaluate(`phone.sim.answer('scan.scan', ${JSON.stringify({ result: 'success', ...result })})`)

test.for(['android', 'iOS'] as const)('a scanned invoice becomes one record, on %s', async (platform) => {
  const no = platform === 'iOS' ? '00000072' : '00000082'
  const page = await app.phone({ user: '1001', page: invoiceList, platform })
  const errors = pageErrors(page)
  await waitForIdle(page)
  // The text of a code must not change the address of the page that it opens.
  const data = `\\0 01,04,900000000001,${no},100.00,20240501,123456,&from=bill&fileId=I20240102`.replace(
    '\\0 ',
    '\0',
  )
  await simulateScan(page, { from: 'qrcode', data })
  await plus(page).click()
  for (const text of ['发票详情', no, '123456', '2024-05-01', '餐饮服务']) await waitForText(page, text)
  expect((await top(page).locator('article').innerText()).replace(/\s+/g, ' ')).toContain(
    '金额: 100.00 税率: 6% 税额: 6.00 开票金额（不含税）: 100.00 税额: 6.00 价税合计: 106.00',
  )

  // The invoice is longer than the screen.
  await page.setViewportSize({ width: 375, height: 500 })
  const { height } = (await top(page).locator('article').boundingBox())!
  expect(height).toBeGreaterThan(500)

  // If its picture can't be uploaded, the invoice can be used nevertheless.
  const isLost = platform === 'iOS'
  if (isLost) app.server.injectFault('fileUpload', { body: '{"retCode":"500"}', times: 1 })
  else app.server.injectFault('reimUpload', { body: '{"retCode":""}' })
  await tap(page, '下一步')
  // The toast is shown before the form opens, and may be gone by then.
  if (isLost) await toast(page, '发票图片未能上传')
  await waitForText(page, '添加消费记录')
  const { fileKey, amount } = JSON.parse(await page.evaluate(() => localStorage['page.billdetail']))
  expect(amount).toBe('106.00')
  expect(fileKey).toMatch(isLost ? /^$/ : /^\[\{"fileKey":/)
  if (!isLost) {
    const { bytes } = app.server.world.files.get(JSON.parse(fileKey)[0].fileKey)!
    const pictureHeight = Buffer.from(bytes).readUInt32BE(20) // in the header of a PNG file
    expect(pictureHeight, 'the picture shows the whole invoice').toBe(Math.floor(height * 2))
  }

  // After the record is saved, the Back button leads to the list of invoices, and the invoice can't be used again.
  await tap(page, '项目')
  await tap(page, '项目二')
  await tap(page, '保存')
  if (!isLost) await toast(page, '消费记录已保存，发票图片未能添加')
  app.server.injectFault('reimUpload', undefined)
  await waitForText(page, '消费记录')
  // Saving a record that was typed by hand leads back to the list of records.
  await top(page).getByLabel('添加', { exact: true }).click()
  await tap(page, '手工填')
  await tap(page, '请选择消费类型')
  await choose(page, '快递费')
  await press(page, '确定')
  await page.getByPlaceholder('请输入金额').fill('12.3')
  await tap(page, '请选择日期')
  await press(page, '确定')
  await tap(page, '保存')
  await waitForText(page, '消费记录')
  await back(page)
  await waitForText(page, '发票管家')
  await row(page, no).click()
  await waitForText(page, '该发票已被使用')
  expect(await top(page).getByText('下一步').count()).toBe(0)
  expect(errors).toEqual([])
  await page.close()
})

/** Returns the letters in the captcha's picture. */
async function readCaptcha(page: Page): Promise<string> {
  const source = await page.locator('.captcha[src*=svg]').getAttribute('src')
  return Array.from(atob(source!.split(',')[1]!).matchAll(/>(\w)<\/text>/g), ([, letter]) => letter).join('')
}

test('invoices can be typed one after the other, and a failed check shows the reason', async () => {
  const page = await app.phone({ user: '1001', page: invoiceList })
  await waitForIdle(page)
  await simulateScan(page, { from: 'manual' })
  // The captcha's picture is lost at first. The button loads it again.
  app.server.injectFault('captchaGet', { status: 502, times: 1 })
  await plus(page).click()
  await waitForText(page, '添加发票')
  const type = (prompt: string, text: string) => page.getByPlaceholder(prompt).fill(text)
  await tap(page, '查验发票')
  await toast(page, '请输入发票代码')
  await type('请输入10位或12位发票代码', '900000000001')
  await type('请输入开具金额（不含税）', '0.50')
  await tap(page, '请选择开票日期')
  await press(page, '确定')

  for (const no of ['00000019', '00000061', '00000062']) {
    await type('请输入8位发票号码', no)
    await type('请输入验证码', await readCaptcha(page))
    await tap(page, '查验发票')
    if (no.endsWith('9')) {
      await waitForText(page, '发票获取失败')
      await back(page)
      continue
    }
    for (const text of ['发票详情', no, '0.53']) await waitForText(page, text)
    await back(page)
    await waitForText(page, '添加发票')
  }
  // This one is stored too, but the response is lost.
  await type('请输入8位发票号码', '00000063')
  await type('请输入验证码', await readCaptcha(page))
  app.server.injectFault('billCheck', { runFirst: true, status: 502, times: 1 })
  await tap(page, '查验发票')
  await toast(page, '结果未知，请在“发票管家”中查看')
  await back(page)
  for (const no of ['00000062', '00000063']) await row(page, no).waitFor()
  await page.close()
})

test('a claim keeps its selected records while the user types an invoice and claims it separately', async () => {
  const page = await app.phone({ user: '1001', page: 'components/expense/normal' })
  await pick(page, '请选择报销类型')
  await tap(page, '请添加消费记录')
  await tick(page, '￥315.80')
  await simulateScan(page, { from: 'manual' })
  await top(page).getByLabel('添加', { exact: true }).click()
  await tap(page, '发票扫')
  await fill(page, '请输入10位或12位发票代码', '900000000001')
  await fill(page, '请输入8位发票号码', '00000092')
  await fill(page, '请输入开具金额（不含税）', '50')
  await tap(page, '请选择开票日期')
  await press(page, '确定')
  await fill(page, '请输入验证码', await readCaptcha(page))
  await tap(page, '查验发票')
  await tap(page, '下一步')
  await waitForText(page, '添加消费记录')
  await tap(page, '项目')
  await tap(page, '项目二')
  await tap(page, '保存')
  await tick(page, '￥53.00')
  await tap(page, '去报销')
  await waitForText(page, '报销申请')
  await back(page)
  await waitForText(page, '去报销')
  await back(page)
  await waitForText(page, '添加发票')
  await back(page)
  await tap(page, '确定')
  await waitForText(page, '报销申请')
  await waitForText(page, '￥315.80')
  await page.close()
})

test('an invoice can be deleted unless a claim contains it', async () => {
  const page = await app.phone({ user: '1001', page: invoiceList })
  await waitForIdle(page)
  async function remove(no: string, button: '确定' | '取消') {
    await row(page, no).scrollIntoViewIfNeeded()
    const { x, y } = (await row(page, no).boundingBox())!
    await page.mouse.move(x + 60, y + 60)
    await page.mouse.down()
    await top(page).getByText('删除', { exact: true }).waitFor()
    await page.mouse.up()
    await tap(page, '删除')
    await press(page, button)
  }
  await remove('00000102', '取消')
  await top(page).getByText('删除', { exact: true }).waitFor({ state: 'hidden' })
  // There is a button for users who can't press long.
  await top(page).getByRole('button', { name: '删除 00000102' }).press('Enter')
  await tap(page, '删除')
  await press(page, '确定')
  await toast(page, '删除成功')
  await expect.poll(() => row(page, '00000102').count()).toBe(0)
  const { receipts, claims } = app.server.world.tables
  const claimed = receipts.find(({ invoice }) => invoice?.data.no === '00000103')!
  claims.push({
    ...claims[0]!,
    reimNo: 'R-active',
    reimFiles: [{ fileId: claimed.fileId, resourcePath: '' }],
  })
  await page.reload()
  await row(page, '00000103').getByText('已报销').waitFor()
  await remove('00000103', '确定')
  await toast(page, '已报销的发票不能删除')
  expect(await row(page, '00000103').count()).toBe(1)
  await page.close()
})

test('pictures can be uploaded and deleted, and chosen unless a record uses them', async () => {
  const page = await app.phone({ user: '1001', page: 'components/bill/bill-main' })
  const errors = pageErrors(page)
  await waitForIdle(page)
  const pictures = top(page).getByRole('button', { name: '查看大图' }).filter({ visible: true })
  const { receipts, lines } = app.server.world.tables
  const before = receipts.length
  const [chooser] = await Promise.all([
    page.waitForEvent('filechooser'),
    top(page).getByRole('button', { name: '上传图片' }).click(),
  ])
  const buffer = Buffer.from('iVBORw0KGgo=', 'base64')
  await chooser.setFiles([{ name: 'receipt.png', mimeType: 'image/png', buffer }])
  await expect.poll(() => receipts.length).toBe(before + 1)
  await waitForIdle(page)
  await pictures.first().waitFor()
  await top(page).getByRole('button', { name: '删除图片' }).click()
  const gapFilled = page.waitForResponse('**/reimfile/query')
  await top(page).getByRole('button', { name: '删除 第1张' }).click()
  await toast(page, '删除成功')
  expect(app.server.world.tables.receipts).toHaveLength(before)
  // The next picture moves up. Wait for that response: the request for the page opened next has the same address.
  await gapFilled

  const used = receipts.find(({ invoice }) => invoice?.data.no === '00000101')!
  lines.push({ ...lines[0]!, lineId: 'X-using', invoiceId: used.fileId })
  const loaded = page.waitForResponse(async (response) => {
    const { reimNo } = (response.request().postDataJSON() ?? {}) as { reimNo?: string }
    return response.url().endsWith('/reimfile/query') && reimNo === '0'
  })
  await page.goto(`${app.server.address}/?page=components/bill/bill-main?check=1`)
  const { data } = (await (await loaded).json()) as { data: { items: { fileId: string }[] } }
  const usedIndex = data.items.findIndex(({ fileId }) => fileId === used.fileId)
  const [first = 0, second = 0] = data.items.map((_, index) => index).filter((index) => index !== usedIndex)
  await tap(page, '上传')
  await toast(page, '请选择要上传的发票')
  const marks = top(page).getByRole('button', { name: '选择 第' })
  await waitForIdle(page)
  for (const index of [first, second, usedIndex, second]) await marks.nth(index).click()
  await toast(page, '该发票已被使用')
  await waitForText(page, '1')
  expect(errors).toEqual([])
  await page.close()
})

test('an uploaded picture is shown even if the response was lost', async () => {
  const page = await app.phone({ user: '1007', page: 'components/bill/bill-main' })
  app.server.injectFault('reimUpload', { status: 502, runFirst: true, times: 1 })
  // This user has no pictures yet.
  const add = top(page).getByRole('button', { name: '上传图片' })
  await page.evaluate(() => {
    const { prototype } = HTMLInputElement
    const { click } = prototype
    prototype.click = () => void (prototype.click = click)
  })
  await add.click()
  const chooser = page.waitForEvent('filechooser')
  // If the first tap doesn't open the file chooser, the next one does.
  await page.waitForTimeout(1000)
  await add.click()
  const buffer = Buffer.from('iVBORw0KGgo=', 'base64')
  await (await chooser).setFiles([{ name: 'receipt.png', mimeType: 'image/png', buffer }])
  await press(page, '取消')
  const pictures = top(page).getByRole('button', { name: '查看大图' }).filter({ visible: true })
  await pictures.waitFor()

  // Adding a picture keeps all loaded pages of a long list.
  const { receipts } = app.server.world.tables
  const picture = receipts.find(({ applyBy }) => applyBy === 'u-1007')!
  for (let no = 0; no < 40; no++) receipts.push({ ...picture, fileId: `X-many-${no}` })
  await page.reload()
  await tap(page, '上拉加载更多')
  await expect.poll(() => pictures.count()).toBe(30)
  await waitForIdle(page)
  const next = page.waitForEvent('filechooser')
  await add.click()
  const reloaded = page.waitForResponse('**/reimfile/query')
  await (await next).setFiles([{ name: 'receipt.png', mimeType: 'image/png', buffer }])
  await reloaded
  await waitForIdle(page)
  expect(await pictures.count()).toBe(30)

  // A retry isn't sent while the phone is offline, so the outcome stays unknown.
  app.server.injectFault('reimUpload', { status: 502, runFirst: true, times: 1 })
  const last = page.waitForEvent('filechooser')
  await add.click()
  await (await last).setFiles([{ name: 'receipt.png', mimeType: 'image/png', buffer }])
  await page.getByText('图片上传结果未知，是否重试？').waitFor()
  await simulate(page, { online: false })
  await press(page, '重试')
  await press(page, '取消')
  await toast(page, '图片上传结果未知，如未找到该图片，请重新上传')
  await page.close()
})

test('each window has a captcha of its own', async () => {
  const page = await app.phone({ user: '1001', page: 'components/bill/add-bill' })
  const letters = await readCaptcha(page)
  const other = await page.context().newPage()
  await other.goto(page.url())
  await readCaptcha(other)
  for (const [prompt, text] of Object.entries({
    请输入10位或12位发票代码: '900000000001',
    请输入8位发票号码: '00000092',
    '请输入开具金额（不含税）': '100',
    请输入验证码: letters,
  }))
    await fill(page, prompt, text)
  await pick(page, '请选择开票日期')
  await tap(page, '查验发票')
  await waitForText(page, '发票详情')
  await page.context().close()
})

/** Chooses three photographs as phones take them: one is rotated by its EXIF data, and one is very long. */
async function takePhotographs(chooser: FileChooser): Promise<void> {
  await chooser.element().evaluate(async (input) => {
    const photograph = async (width: number, height: number, exif: number[] = []) => {
      const canvas = new OffscreenCanvas(width, height)
      canvas.getContext('2d')!.fillRect(0, 0, width, height / 2)
      const jpeg = await canvas.convertToBlob({ type: 'image/jpeg', quality: 1 })
      return new File([jpeg.slice(0, 2), new Uint8Array(exif), jpeg.slice(2)], 'a.jpg', { type: jpeg.type })
    }
    const rotated = [
      [0xff, 0xe1, 0, 34, 0x45, 0x78, 0x69, 0x66, 0, 0],
      [0x49, 0x49, 42, 0, 8, 0, 0, 0],
      [1, 0, 0x12, 1, 3, 0, 1, 0, 0, 0, 6, 0, 0, 0, 0, 0, 0, 0],
    ].flat()
    const chosen = new DataTransfer()
    chosen.items.add(await photograph(2800, 2100, rotated))
    chosen.items.add(await photograph(1000, 4000))
    chosen.items.add(await photograph(1600, 1200))
    Object.assign(input, { files: chosen.files })
    input.dispatchEvent(new Event('change'))
  })
}

test('photographs are uploaded at a smaller size, on a page that can meanwhile be scrolled but not closed', async () => {
  const page = await app.phone({ user: '1001', page: 'components/bill/bill-main' })
  await waitForIdle(page)
  const { files, sessions, tables } = app.server.world
  const before = tables.receipts.length
  const choose = async () => {
    const chooser = page.waitForEvent('filechooser')
    await top(page).getByRole('button', { name: '上传图片' }).click()
    await takePhotographs(await chooser)
  }
  app.server.injectFault('fileUpload', { delay: 1000 })
  await choose()
  await page.getByText('图片上传中（1/3），请稍候').waitFor()
  await page.keyboard.press('Escape')
  const picture = top(page).getByRole('button', { name: '查看大图' }).filter({ visible: true }).first()
  const position = async () => (await picture.boundingBox())!.y
  const start = await position()
  await page.mouse.move(180, 400)
  await expect
    .poll(async () => {
      await page.mouse.wheel(0, 200)
      return position()
    })
    .toBeLessThan(start)
  await expect.poll(() => tables.receipts.length, { timeout: 20_000 }).toBe(before + 3)
  const sizes = await page.evaluate(
    (pictures) =>
      Promise.all(
        pictures.map(async (address) => {
          const { width, height } = await createImageBitmap(await (await fetch(address)).blob())
          return `${width} × ${height}`
        }),
      ),
    tables.receipts.slice(before).map(({ fileKey }) => {
      const { type, bytes } = files.get(fileKey)!
      return `data:${type};base64,${Buffer.from(bytes).toString('base64')}`
    }),
  )
  expect(sizes).toEqual(['1500 × 2000', '800 × 3200', '1600 × 1200'])

  // If the session has ended meanwhile, the user isn't asked to retry.
  app.server.injectFault('fileUpload', undefined)
  await waitForIdle(page)
  sessions.closeAll('u-1001')
  await choose()
  await toast(page, '请重新登录！')
  await waitForPage(page, 'login-mv')
  expect(await page.locator('.box').count()).toBe(0)
  await page.close()
})
