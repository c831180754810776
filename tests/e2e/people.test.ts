// Choosing people for a form: companions of a trip, passengers, hotel guests, and the colleague who claims the user's
// records.
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { operations } from '#domain/operations'
import { pageErrors } from '../browser'
import { useApp } from '../use-app'
import { back, fill, nextFrame, selectedNames, tapBoth, toast, top, waitForPage, waitForText } from '../user'

const app = useApp()

const tap = (page: Page, text: string) => top(page).getByText(text, { exact: true }).last().click()
const chips = (page: Page) => top(page).locator('.chip').allInnerTexts()
/** Returns the chosen people as the form reads them. */
const stored = (page: Page) =>
  page.evaluate(() => JSON.parse(localStorage['page.checkedUserList'] || '[]') as Record<string, unknown>[])

test.for(['android', 'iOS'] as const)(
  'companions can be chosen on every page of the picker, on %s',
  async (platform) => {
    const page = await app.phone({ user: '1001', page: 'components/travel/travel-apply', platform })
    const errors = pageErrors(page)
    await tap(page, '请添加人员')
    await waitForText(page, '最近')

    await tap(page, '张三')
    await toast(page, '不能添加自己为同行人')
    await expect.poll(() => chips(page)).toEqual([])
    // The rows stay where they are, so that the next tap doesn't hit another person.
    const place = () => top(page).getByText('李四', { exact: true }).last().boundingBox()
    const before = await place()
    await tap(page, '孙八')
    await expect.poll(() => chips(page)).toEqual(['孙八'])
    expect(await place()).toEqual(before)
    await tap(page, '孙八')
    await tap(page, '李四')

    await tap(page, '企业通讯录')
    await tap(page, '技术中心')
    await tap(page, '研发部')
    await tap(page, '前端组')
    await tap(page, '冯十二')
    await tap(page, '陈十三')
    await expect.poll(() => chips(page)).toEqual(['陈十三', '冯十二', '李四'])
    await expect.poll(selectedNames(page)).toEqual(['冯十二', '陈十三'])
    // When a name is removed, the next ones move. They take no taps at first: a quick tap was meant for another name.
    const hit = await page.evaluate(async () => {
      const [first, second] = document.querySelectorAll<HTMLElement>('.sheet:not([inert]) .chip')
      const { x, y } = second!.getBoundingClientRect()
      first!.click()
      await new Promise(requestAnimationFrame)
      return document.elementFromPoint(x + 20, y + 20)!.className
    })
    expect(hit).toBe('chips')
    await expect.poll(() => chips(page)).toEqual(['冯十二', '李四'])
    await tap(page, '陈十三')

    // Back leads through the levels. Each shows all people that were chosen.
    await back(page)
    for (const title of ['研发部', '技术中心', '示例科技有限公司']) {
      await waitForText(page, title)
      await expect.poll(() => chips(page)).toHaveLength(3)
      await back(page)
    }
    await waitForText(page, '最近')
    await expect.poll(selectedNames(page)).toEqual(['李四', '陈十三'])
    await tap(page, '李四')
    await expect.poll(() => chips(page)).toEqual(['陈十三', '冯十二'])

    await tap(page, '搜索')
    await fill(page, '搜索', '王')
    await page.keyboard.press('Enter')
    await tap(page, '王五')
    await tap(page, '完成')

    await waitForText(page, '出差申请')
    await expect.poll(() => chips(page)).toEqual(['王五', '陈十三', '冯十二'])
    await expect.poll(() => page.locator('.sheet').count()).toBe(1)
    // The second of two quick taps was meant for a name that has moved. It removes nobody, and doesn't open the picker.
    await tapBoth(page, top(page).getByLabel('移除王五'), top(page).getByLabel('移除陈十三'))
    await expect.poll(() => chips(page)).toEqual(['陈十三', '冯十二'])
    // A double tap removes one name only, although the next one has moved up by then.
    await top(page).getByLabel('移除陈十三').dblclick()
    await expect.poll(() => chips(page)).toEqual(['冯十二'])
    // The + doesn't move, so it opens the picker at once.
    const add = top(page).locator('.row', { hasText: '同行人员' }).locator('.picture')
    await tapBoth(page, top(page).getByLabel('移除冯十二'), add)
    await waitForText(page, '最近')
    await page.close()
    expect(errors).toEqual([])
  },
)

// Most of the following tests open the picker by its address, without a form below it. After it has closed, the home
// page is shown.

test.for([
  { lines: ['X1004'], message: '发送成功', owner: 'u-1002' },
  { lines: ['X0000'], message: '消费记录或代报销人无效，请重新选择', owner: 'u-1001' },
  { lines: ['X1008'], status: 503, message: '结果未知，请在“消费记录”中查看', owner: 'u-1001' },
])('records can be handed over to one colleague: $message', async ({ lines, status, message, owner }) => {
  const page = await app.phone({ user: '1001', page: 'components/main/unopen' })
  const records = JSON.stringify(lines.map((lineId) => ({ lineId })))
  await page.evaluate((consume) => (localStorage['page.consume'] = consume), records)
  app.server.injectFault('replaceReim', status ? { status, times: 1 } : undefined)

  // A link can't hand over records that the user hasn't chosen.
  await page.goto(`${app.server.address}/?page=components/travel/common-user?purpose=replaceReim&lines=X1013`)
  await tap(page, '张三')
  await toast(page, '不能添加自己为代报销人')
  await tap(page, '孙八')
  await tap(page, '李四')
  await expect.poll(() => chips(page)).toEqual(['李四'])
  await tap(page, '发送')
  await toast(page, message)
  await waitForPage(page, 'main-mv')
  const rows = app.server.world.tables.lines.filter(({ lineId }) => lines.includes(lineId))
  expect(rows.every(({ applyBy }) => applyBy === owner)).toBe(true)
  expect(app.server.world.tables.lines.find(({ lineId }) => lineId === 'X1013')!.applyBy).toBe('u-1001')
  await page.close()
})

test('passengers are stored with the verdict of the travel standard and the chosen document', async () => {
  const page = await app.phone({
    user: '1001',
    page: `components/personal/common-user?from=0&planeSpace=${encodeURIComponent('经济舱')}`,
  })
  const errors = pageErrors(page)
  await waitForText(page, '添加乘机人')

  for (const [name, message] of [
    ['韩十八', '乘机人必须要有身份证信息'],
    ['杨十九', '生日或性别为空，请用户联系系统管理员进行添加'],
    ['周九', '超出消费标准，不可预订'],
  ] as const) {
    await tap(page, name)
    await page.getByText(message).waitFor()
  }
  await top(page).getByLabel('关闭').click()
  await expect.poll(() => chips(page)).toEqual([])

  const choose = (document: string) => top(page).getByText(document).first().click()
  await choose('身份证')
  await expect.poll(selectedNames(page)).toEqual(['陈十三', '陈十三 身份证'])
  await tap(page, '搜索')
  await expect.poll(selectedNames(page)).toEqual(['陈十三', '陈十三 身份证'])
  // The first tap removes the person, the second one chooses the other document.
  for (const names of [[], ['陈十三', '陈十三 护照']]) {
    await choose('护照')
    await expect.poll(selectedNames(page)).toEqual(names)
  }
  await back(page)
  await waitForText(page, '最近')
  await expect.poll(selectedNames(page)).toEqual(['陈十三', '陈十三 护照'])
  await tap(page, '企业通讯录')
  await tap(page, '技术中心')
  await tap(page, '产品部')
  await tap(page, '孙八')
  await expect.poll(() => chips(page)).toEqual(['孙八', '陈十三'])
  await tap(page, '完成')
  await waitForPage(page, 'main-mv')
  await expect
    .poll(() => stored(page))
    .toMatchObject([
      { userId: 'u-1006', identityType: '11', overProf: 1, needReason: true },
      { userId: 'u-1011', identityType: '12', identityNo: 'E00001011', overProf: 0 },
    ])
  await page.close()
  expect(errors).toEqual([])
})

test('hotel guests need no identity card, and can be chosen on any page of the list', async () => {
  const page = await app.phone({
    user: '1001',
    page: 'components/personal/user-list?from=1&cityCode=110100&price=480.00',
  })
  await waitForText(page, '添加入住人')
  await waitForText(page, '韩十八')
  await page.mouse.move(180, 500)
  await page.mouse.wheel(0, 5000)
  await waitForText(page, '张三')
  await tap(page, '韩十八')
  await tap(page, '张三')
  await expect.poll(() => chips(page)).toEqual(['张三', '韩十八'])

  await fill(page, '搜索', '无此人')
  await page.keyboard.press('Enter')
  await waitForText(page, '按条件筛选时没查到数据~')
  await expect.poll(() => chips(page)).toHaveLength(2)
  await page.close()
})

test.for([
  { list: 'travel/user-list?type=travel', shown: '李四', keyword: '王', found: '王五' },
  { list: 'personal/user-list?from=1', shown: '陈十三', keyword: '何', found: '何二四' },
])('the first tap after typing a search has its effect: $list', async ({ list, shown, keyword, found }) => {
  const page = await app.phone({ user: '1001', page: `components/${list}` })
  const type = (text: string) => fill(page, '搜索', text)
  for (const operation of ['userQueryAll', 'queryAllByApp'] as const)
    app.server.injectFault(operation, { delay: 300 })

  await waitForText(page, shown)
  await type(keyword)
  await tap(page, shown)
  await expect.poll(() => chips(page)).toEqual([shown])

  // The list shows the search results. After a choice the user can return to the whole list.
  await tap(page, found)
  await expect.poll(() => chips(page)).toEqual([found, shown])
  await tap(page, '查看全部')
  await top(page).getByText('搜索结果').waitFor({ state: 'detached' })
  await expect.poll(() => top(page).getByText(shown, { exact: true }).count()).toBe(2)

  await type('无此人')
  await tap(page, '完成')
  await waitForPage(page, 'main-mv')

  await page.goto(`${app.server.address}/?page=components/${list}`)
  await waitForText(page, shown)
  await type(keyword)
  await top(page).getByLabel('返回').click()
  await waitForPage(page, 'main-mv')
  for (const operation of ['userQueryAll', 'queryAllByApp'] as const)
    app.server.injectFault(operation, undefined)
  await page.close()
})

test.for(['user-list', 'add-person'])(
  '%s shows an error while the user’s profile is missing, and a tap loads it again',
  async (list) => {
    const page = await app.phone({ user: '1001', page: 'components/main/unopen' })
    const me = await page.evaluate(() => {
      const record = localStorage['page.userInfo'] as string
      localStorage.removeItem('page.userInfo')
      return record
    })
    await page.goto(`${app.server.address}/?page=components/travel/${list}?type=travel&me=1`)
    await waitForText(page, '加载失败，点击重试')
    await page.evaluate((record) => (localStorage['page.userInfo'] = record), me)
    await tap(page, '加载失败，点击重试')
    await waitForText(page, '李四')
  },
)

test('people chosen in one window aren’t chosen in another', async () => {
  const form = 'components/travel/travel-apply'
  const one = await app.phone({ user: '1001', page: form })
  const other = await one.context().newPage()
  await other.goto(`${app.server.address}/?page=${form}`)
  for (const [page, name] of [
    [one, '李四'],
    [other, '孙八'],
  ] as const) {
    await tap(page, '请添加人员')
    await tap(page, name)
  }
  // Each page of the picker reads the chosen people from the storage.
  await tap(one, '企业通讯录')
  await waitForText(one, '技术中心')
  await tap(one, '完成')
  await tap(other, '完成')
  for (const [page, name] of [
    [one, '李四'],
    [other, '孙八'],
  ] as const) {
    await waitForText(page, '出差申请')
    await expect.poll(() => chips(page)).toEqual([name])
  }
  const left = () =>
    one.evaluate(() => Object.keys(localStorage).filter((key) => key.includes('checkedUserList.')))
  await expect.poll(left).toEqual([])
  await one.context().close()
})

test('the records on the screen are handed over, whatever is chosen in another window meanwhile', async () => {
  const page = await app.phone({ user: '1001', page: 'components/main/unopen' })
  const list = `${app.server.address}/?page=components/consume/consume-list?page=xiaofei`
  // Firefox says that a page has loaded only when all its code has.
  await page.goto(list, { waitUntil: 'commit' })
  await top(page).locator('article', { hasText: '办公费用' }).locator('.check').click()
  app.server.world.tables.lines.find(({ lineId }) => lineId === 'X1008')!.reimAmount += 1000
  await tap(page, '找别人帮我报销')
  await toast(page, '消费记录已有变动，请核对')
  await tap(page, '找别人帮我报销')
  await page.waitForFunction(() => localStorage['page.consume']?.includes('X1008'))
  await page.evaluate(() => (localStorage['page.consume'] = '[{"lineId":"X1005"}]'))
  await waitForText(page, '最近')
  await tap(page, '搜索')
  await tap(page, '李四')
  app.server.injectFault('replaceReim', { body: '{"retCode":"400","retMsg":"请稍后再试"}', times: 1 })
  const request = page.waitForRequest('**/reimline/delegate')
  await tap(page, '发送')
  expect((await request).postDataJSON()).toEqual({ lineIds: ['X1008'], applyBy: 'u-1002' })
  await page.close()
})

test('no error is shown if the server refuses a page of people that loads by itself', async () => {
  const page = await app.phone({ user: '1001', page: 'components/main/unopen' })
  await page.route(`**${operations.queryAllByApp.path}`, (route) =>
    (route.request().postDataJSON() as { page: number }).page === 2
      ? route.fulfill({ body: '{"retCode":"400","retMsg":"没有更多数据"}' })
      : route.continue(),
  )
  await page.goto(`${app.server.address}/?page=components/personal/user-list?from=1`)
  // The list appears after the responses for both pages.
  await waitForText(page, '陈十三')
  await nextFrame(page)
  expect(await page.locator('.toasts p').allInnerTexts()).toEqual([])
  await page.close()
})

test.for(['travel/common-user?type=travel', 'personal/common-user?from=0'])(
  'recently chosen people can be loaded again after an error: %s',
  async (entry) => {
    const page = await app.phone({ user: '1001', page: 'components/main/unopen' })
    app.server.injectFault('queryFrequentContacts', { status: 503, times: 1 })
    await page.goto(`${app.server.address}/?page=components/${entry}`)
    await tap(page, '加载失败，点击重试')
    await waitForText(page, '最近')
    await page.close()
  },
)

test('after a search that fails or is cleared, the list shows everybody, and the choice is kept', async () => {
  const page = await app.phone({ user: '1001', page: 'components/travel/user-list?type=consume&from=1' })
  const row = top(page).locator('.row', { hasText: '李四' }).last()
  const tickImage = () => row.locator('img').last().getAttribute('src')
  const unticked = await tickImage()
  await tap(page, '李四')
  await expect.poll(tickImage).not.toBe(unticked)
  const search = async (text: string) => {
    await fill(page, '搜索', text)
    await page.keyboard.press('Enter')
  }

  app.server.injectFault('userQueryAll', { status: 503, times: 1 })
  await search('赵')
  await waitForText(page, '加载失败，点击重试')
  app.server.injectFault('userQueryAll', { status: 503 })
  await search('')
  await row.waitFor()

  app.server.injectFault('userQueryAll', { delay: 1000 })
  const late = page.waitForResponse('**/staff/queryall')
  await search('赵')
  await search('')
  await late
  await expect.poll(tickImage).not.toBe(unticked)
  app.server.injectFault('userQueryAll', undefined)
  await page.close()
})
