// Choosing cities and departments for a form, and pages of earlier releases, which can only be opened by their address.
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { pageErrors } from '../browser'
import { useApp } from '../use-app'
import { back, changeNextResponse, fill, press, simulate, tap, toast, top, waitForText } from '../user'

const app = useApp()

/** Returns the letter of the first cities that are visible in the city picker. */
const firstLetter = (page: Page) =>
  top(page)
    .locator('[data-list]')
    .evaluate((list) => {
      const { left, top: edge } = list.getBoundingClientRect()
      return document.elementFromPoint(left + 20, edge + 5)?.closest<HTMLElement>('[data-letter]')?.dataset
        .letter
    })

test.for(['android', 'iOS'] as const)(
  'cities can be chosen by letter and by name, on %s',
  async (platform) => {
    const page = await app.phone({ user: '1001', page: 'components/travel/add-trip', platform })
    const errors = pageErrors(page)
    await simulate(page, { location: { city: '苏州市', lat: 31, lon: 120 } })
    const cities = () => top(page).locator('.city').allInnerTexts()

    await tap(page, '出发地')
    await top(page).locator('.chip', { hasText: '苏州市' }).click()

    // By letter: with a tap, then with a finger that slides over the letters.
    await tap(page, '目的地')
    const letters = top(page).getByLabel('字母索引')
    await letters.getByText('X', { exact: true }).click()
    await expect.poll(() => firstLetter(page)).toBe('X')
    await letters.getByText('C', { exact: true }).hover()
    await page.mouse.down()
    await letters.getByText('H', { exact: true }).hover()
    await expect.poll(() => firstLetter(page)).toBe('H')
    await letters.getByText('I', { exact: true }).hover()
    await page.mouse.up()
    expect(await firstLetter(page), 'no city begins with I').toBe('H')
    await tap(page, '黄山市')
    await expect.poll(cities).toEqual(['苏州市', '黄山市'])

    // By name. A search can be cleared.
    await tap(page, '黄山市')
    const field = top(page).getByPlaceholder('搜索')
    await field.fill('江')
    await waitForText(page, '镇江市')
    await expect.poll(() => top(page).getByText('热门城市').count()).toBe(0)
    await field.fill('江江')
    await waitForText(page, '没有找到“江江”')
    await top(page).getByLabel('清除').click()
    await waitForText(page, '热门城市')
    await expect.poll(() => field.inputValue()).toBe('')
    await field.fill('丽江')
    await tap(page, '丽江市')
    await expect.poll(cities).toEqual(['苏州市', '丽江市'])

    // Popular cities are offered even if neither the list nor the phone's position is available. Back changes nothing.
    app.server.injectFault('areaQuery', { status: 503, times: 2 })
    await tap(page, '丽江市')
    await waitForText(page, '未识别到当前城市')
    await back(page)
    await expect.poll(cities).toEqual(['苏州市', '丽江市'])
    await tap(page, '丽江市')
    await tap(page, '上海')
    await expect.poll(cities).toEqual(['苏州市', '上海'])
    await page.close()
    expect(errors.filter((error) => !error.includes('503'))).toEqual([])
  },
)

test('a list of 3,000 cities renders those near the screen, also after a jump to a letter', async () => {
  const page = await app.phone({ user: '1001', page: 'components/travel/add-trip' })
  const areas = Array.from({ length: 3000 }, (_, index) => ({
    areaCode: `${index}`,
    areaName: `城市${index}`,
    alphabet: 'ABCXYZ'[Math.floor(index / 500)],
  }))
  await changeNextResponse(page, 'queryCityWithAlphabet', (text) =>
    JSON.stringify({ ...(JSON.parse(text) as object), data: areas }),
  )
  await tap(page, '出发地')
  await waitForText(page, '城市0')
  expect(await top(page).locator('.city').count()).toBeLessThan(1000)
  await top(page).getByLabel('字母索引').getByText('Z', { exact: true }).click()
  await expect.poll(() => firstLetter(page)).toBe('Z')
  await waitForText(page, '城市2500')
  await top(page)
    .locator('[data-list]')
    .evaluate((list) => (list.scrollTop = list.scrollHeight))
  await tap(page, '城市2999')
  await waitForText(page, '城市2999')
  await page.close()
})

test('the cost department can be chosen in the tree of departments', async () => {
  const page = await app.phone({ user: '1001', page: 'components/travel/travel-apply' })
  await tap(page, '费用部门')
  await tap(page, '技术中心')
  await tap(page, '研发部')
  await waitForText(page, '前端组')
  for (const title of ['技术中心', '示例科技有限公司']) {
    await back(page)
    await waitForText(page, title)
  }
  await tap(page, '市场中心')
  await tap(page, '华东组')
  await waitForText(page, '出差申请')
  await waitForText(page, '华东组')

  await tap(page, '费用部门')
  await waitForText(page, '示例科技有限公司')
  await back(page)
  await waitForText(page, '华东组')
  await page.close()
})

test('the cost department can be chosen from the lists of companies and departments', async () => {
  const page = await app.phone({ user: '1001', page: 'components/personal/deptSelect?from=1' })
  await tap(page, '部门名称')
  await toast(page, '请先选择公司')
  await tap(page, '公司名称')
  await tap(page, '示例商贸有限公司')
  await tap(page, '确定')
  await toast(page, '请先选择部门')
  await tap(page, '公司名称')
  // A tap on the chosen company deselects it, and the list stays open.
  await tap(page, '示例商贸有限公司')
  await waitForText(page, '选择公司')
  await tap(page, '示例科技有限公司')
  await tap(page, '部门名称')
  await tap(page, '财务部')
  await waitForText(page, '示例科技有限公司')
  await waitForText(page, '财务部')
  await tap(page, '确定')
  await page.locator('[data-page$=deptSelect]').waitFor({ state: 'detached' })
  await page.close()
})

test('the earlier sign-in page opens the grid of services', async () => {
  const page = await app.phone({ page: 'login' })
  await fill(page, '请输入您的手机号', '13800001002')
  await fill(page, '请输入密码', '7-chars')
  await tap(page, '登录')
  await toast(page, '密码长度至少是8位')
  await fill(page, '请输入密码', 'sample-2024')
  await tap(page, '登录')
  await waitForText(page, '差旅预定')
  await page.waitForFunction(() =>
    ['userInfo', 'code', 'sinceTime'].every((key) => localStorage[`page.${key}`]),
  )
  await tap(page, '审批管理')
  await page.locator('[data-page$=approval-main]').waitFor()
  await page.close()
})

test('the earlier home page has tabs for each role, and uploads photographed invoices', async () => {
  const page = await app.phone({ user: '1002', page: 'app?role=1' })
  const tabs = async () => (await top(page).locator('nav').first().innerText()).split(/\s+/)
  await waitForText(page, '工作台管理')
  await expect.poll(tabs).toEqual(['首页', '报销', '消息', '我的'])
  expect(await top(page).getByText('待审批单据').count()).toBe(0)

  await page.goto(`${app.server.address}/?page=app?role=0`)
  await top(page).getByText('待审批单据').waitFor()
  await expect.poll(tabs).toEqual(['首页', '报销', '审批', '消息', '我的'])
  const countReceipts = () =>
    app.server.world.tables.receipts.filter(({ applyBy }) => applyBy === 'u-1002').length
  const before = countReceipts()
  const send = async () => {
    const chooser = page.waitForEvent('filechooser')
    await top(page).locator('.action').first().click()
    const picture = {
      name: 'invoice.png',
      mimeType: 'image/png',
      buffer: Buffer.from('\x89PNG\r\n\x1a\n', 'latin1'),
    }
    await (await chooser).setFiles(picture)
  }
  // The photograph is stored, but the response is lost.
  app.server.injectFault('reimUpload', { status: 503, runFirst: true, times: 1 })
  await send()
  await press(page, '重试')
  await toast(page, '上传成功')
  expect(countReceipts()).toBe(before + 1)
  await page.close()
})

test('a list of people can be filtered by department', async () => {
  app.server.injectFault('entDeptQuery', { status: 502 })
  const page = await app.phone({ user: '1001', page: 'components/travel/add-person?type=travel' })
  const people = () => top(page).locator('[data-letter] .row').allInnerTexts()
  await waitForText(page, '张三')
  const all = (await people()).length
  await top(page).getByLabel('筛选').click()
  const sheet = page.getByRole('dialog')
  const again = sheet.getByText('加载失败，点击重试')
  await again.waitFor()
  app.server.injectFault('entDeptQuery', undefined)
  await again.click()
  await sheet.getByText('财务部').click()
  await sheet.getByText('示例商贸有限公司').click()
  await sheet.getByText('财务部').waitFor({ state: 'detached' })
  await sheet.getByText('确定').click()
  await waitForText(page, '按条件筛选时没查到数据~')
  await top(page).getByLabel('筛选').click()
  await sheet.getByText('示例科技有限公司').click()
  await sheet.getByText('前端组').click()
  await sheet.getByText('确定').click()
  await expect.poll(people).not.toContain('张三')
  await expect.poll(people).toContain('冯十二')

  // A tap beside the sheet closes it, and the next tap on the button opens it again.
  await top(page).getByLabel('筛选').click()
  await page.mouse.click(180, 780)
  await top(page).getByLabel('筛选').click()
  // The filter is cleared at once, even while the companies are loading again.
  app.server.injectFault('entOrgQuery', { delay: 1000, times: 1 })
  await sheet.getByText('清空').click()
  await sheet.getByText('确定').click()
  await expect.poll(async () => (await people()).length).toBe(all)
  await page.close()
})
