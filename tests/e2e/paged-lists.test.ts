// Lists that load page by page: which pages they request at their end, and what their footer shows.
import type { Page } from 'playwright-core'
import { beforeAll, expect, onTestFinished, test } from 'vitest'
import { operations } from '#domain/operations'
import { delayResponse } from '../delay-response'
import { useApp } from '../use-app'
import {
  back,
  choose,
  decide,
  fill,
  press,
  tap,
  toast,
  top,
  waitForIdle,
  waitForPage,
  waitForText,
} from '../user'

const app = useApp()
let page: Page
/** the pages that the lists have requested since `open` */
let requested: number[] = []
beforeAll(async () => {
  page = await app.phone({ user: '1002', page: 'components/gallery' })
  page.on('request', (request) => {
    const number = /"page":(\d+)/.exec(request.postData() ?? '')?.[1]
    if (number) requested.push(Number(number))
  })
})

const trips = {
  address: 'components/travel/travel-search?status=1&index=0',
  operation: 'travelList',
} as const
const decided = { address: 'components/approval/approval-done', operation: 'approvalDone' } as const

const cards = () => top(page).locator('.card')

const footer = () => top(page).locator('.pull-footer')

async function open(address: string): Promise<void> {
  requested = []
  await page.goto(`${app.server.address}/?page=${address}`)
  await cards().first().waitFor()
}

/**
 * Pulls up the list at its end. Returns a function that returns all that its footer has shown since, however briefly.
 */
async function pullUp(): Promise<() => Promise<string>> {
  await waitForIdle(page)
  await footer().and(page.locator('.seen')).waitFor({ state: 'detached' })
  const shown = await footer().evaluateHandle((element) => {
    const texts: string[] = []
    new MutationObserver(() => {
      if (element.matches('.seen')) texts.push((element.textContent ?? '').trim())
    }).observe(element, { attributeFilter: ['class'] })
    return texts
  })
  await top(page).locator('.scroller').focus()
  await page.keyboard.press('End')
  await page.waitForTimeout(100)
  return async () => (await shown.jsonValue()).join()
}

/** Sets the response to an operation: the length of the list, and the rows of the page. */
function setRows(operation: 'travelList' | 'approvalDone', totalCount: number, rows: string[]) {
  const items = rows.map((no) => ({ matterNo: no, matterStatus: '20', taskId: no, applyType: '3' }))
  app.server.injectFault(operation, { body: JSON.stringify({ retCode: '200', data: { totalCount, items } }) })
}

const [more, end] = ['加载更多', '无更多数据']

/**
 * Simulates a list that has `rows` rows, and `total` by its own count. A page has as many rows as the client requests,
 * but at most `max`.
 */
const simulatePages = (
  operation: 'travelList' | 'approvalDone',
  total: number,
  max = Infinity,
  rows = total,
) =>
  page.route(`**${operations[operation].path}`, (route) => {
    const { page, limit, pageSize = limit } = route.request().postDataJSON() as Record<string, number>
    const size = Math.min(pageSize!, max)
    const items = Array.from({ length: rows }, (_, no) => ({ matterNo: `T${no}`, taskId: `T${no}` }))
    const shown = items.slice((page! - 1) * size, page! * size)
    return route.fulfill({ json: { retCode: '200', data: { totalCount: total, items: shown } } })
  })

interface Pages {
  name: string
  address: string
  operation: 'travelList' | 'approvalDone'
  total: number
  /** the rows that really exist, if not `total` */
  rows?: number
  /** the most rows that the server sends at once */
  max?: number
  /** what the footer shows after each pull */
  footers: string[]
  /** how many pages are requested */
  pages: number
}
test.for<Pages>([
  { name: 'less than a page', ...trips, total: 9, footers: ['', ''], pages: 1 },
  { name: 'exactly one page', ...trips, total: 10, footers: [end], pages: 1 },
  {
    name: 'pages of 20, though it counts 10 per page',
    ...trips,
    total: 25,
    footers: [more, end],
    pages: 2,
  },
  {
    name: 'a total above the real number of rows',
    ...trips,
    total: 25,
    rows: 20,
    footers: [more, more, end],
    pages: 3,
  },
  { name: 'one page, and a footer that says so', ...decided, total: 15, footers: [end], pages: 1 },
  { name: 'pages of 20', ...decided, total: 45, footers: [more, more, end], pages: 3 },
  {
    name: 'pages of 10 although 20 rows are requested',
    ...decided,
    total: 25,
    max: 10,
    footers: [more, more, end],
    pages: 3,
  },
])(
  'a list loads to its end: $name',
  async ({ address, operation, total, max, rows = total, footers, pages }) => {
    await simulatePages(operation, total, max, rows)
    await open(address)
    for (const text of footers) await expect.poll(await pullUp()).toBe(text)
    const all = Array.from({ length: pages }, (_, index) => index + 1)
    await expect
      .poll(async () => ({ requested, rows: await cards().count() }))
      .toEqual({ requested: all, rows })
    await page.unroute(`**${operations[operation].path}`)
  },
)

test('the next row moves up when an application is withdrawn', async () => {
  setRows('travelList', 25, ['T1', 'T2'])
  app.server.injectFault('travelWithDraw', { body: '{"retCode":"200"}', times: 3 })
  const withdraw = async () => {
    await tap(page, '取消申请')
    await press(page, '确定')
  }
  const expectRows = (...rows: string[]) =>
    expect.poll(() => cards().allInnerTexts()).toEqual(rows.map((row) => expect.stringContaining(row)))
  await open(trips.address)
  setRows('travelList', 24, ['T2', 'T3'])
  await withdraw()
  await expectRows('T2', 'T3')
  expect(requested).toEqual([1, 1])

  // The failed page has to load before the next one is requested.
  app.server.injectFault('travelList', { status: 503, times: 1 })
  await withdraw()
  await waitForText(page, '加载失败，点击重试')
  setRows('travelList', 23, ['T3', 'T4'])
  await pullUp()
  await expect.poll(() => requested).toEqual([1, 1, 1, 1, 2])
  await expectRows('T3', 'T4')

  // T4 was withdrawn on another phone.
  setRows('travelList', 21, ['T5', 'T6'])
  await withdraw()
  await expectRows('T5', 'T6')
  app.server.injectFault('travelList', undefined)
})

test('a list says that it is empty if its last row is withdrawn here, and all others elsewhere', async () => {
  const trips20 = Array.from({ length: 20 }, (_, no) => `T${no}`)
  setRows('travelList', 25, trips20)
  await open(trips.address)
  await expect.poll(() => cards().count()).toBe(20)
  setRows('travelList', 0, [])
  app.server.injectFault('travelWithDraw', { body: '{"retCode":"200"}', times: 1 })
  await tap(page, '取消申请')
  await press(page, '确定')
  await waitForText(page, '暂无申请信息')
  app.server.injectFault('travelList', undefined)
})

test('deleting more than a page of rows at once moves up all rows after them', async () => {
  const { lines } = app.server.world.tables
  const line = lines.find(({ applyBy }) => applyBy === 'u-1001')!
  for (let no = 0; no < 33; no++) lines.push({ ...line, lineId: `X-many-${no}`, applyBy: 'u-1012' })
  const page = await app.phone({ user: '1012', page: 'components/consume/consume-list' })
  const rows = top(page).locator('article')
  const remove = async () => {
    await tap(page, '删除')
    await press(page, '确定')
  }
  /**
   * Scrolls to the end, and returns how many rows there are then. Starts from the top: a list that is already at its
   * end would load nothing.
   */
  const scrollToEnd = async () => {
    const before = await rows.count()
    await top(page).locator('.scroller').focus()
    await page.keyboard.press('Home')
    await page.waitForTimeout(200)
    await page.keyboard.press('End')
    // On a busy machine rows load late. Scrolling again before that would load the page after them, too.
    for (let wait = 0; wait < 20 && (await rows.count()) === before; wait++) await page.waitForTimeout(200)
    return rows.count()
  }
  await expect.poll(() => rows.count()).toBe(10)
  await expect.poll(scrollToEnd).toBe(20)

  // Rows that failed to load can be loaded with a tap.
  app.server.injectFault('consumeQueryByMonth', { status: 503, times: 2 })
  await top(page).getByLabel('删除', { exact: true }).click()
  await tap(page, '全选')
  await remove()
  await tap(page, '加载失败，点击重试')
  await expect.poll(() => rows.count()).toBe(10)
  await expect.poll(scrollToEnd).toBe(13)

  // If all rows have been loaded, none can be missing.
  app.server.injectFault('consumeQueryByMonth', { status: 503 })
  await rows.first().locator('.delete').click()
  await remove()
  await expect.poll(() => rows.count()).toBe(12)
  await waitForIdle(page)
  expect(await top(page).getByText('加载失败，点击重试').count()).toBe(0)
  app.server.injectFault('consumeQueryByMonth', undefined)
  await page.close()
})

test('an approver can load all tasks', async () => {
  const taskCount = () => app.server.world.flow.tasks('u-1002', 'open').length
  const before = taskCount()
  expect(before).toBeGreaterThan(20)
  await open('components/approval/approval-list')
  const loan = cards().filter({ hasText: '借款' }).first()
  const amount = await loan.getByText(/^￥/).innerText()
  await loan.getByText('驳回').click()
  await press(page, '确定')
  await expect.poll(taskCount).toBe(before - 1)
  await expect.poll(() => requested).toEqual([1, 1])
  await expect.poll(() => cards().count()).toBe(20)
  // There is a button for users who can't pull.
  await tap(page, '上拉加载更多')
  await expect.poll(() => cards().count()).toBe(Math.min(before - 1, 40))

  // The list of decided tasks shows the day of the decision.
  await open(decided.address)
  for (const text of ['借款', amount, app.server.world.clock.today(), '已拒绝'])
    await cards().first().getByText(text, { exact: true }).waitFor()
})

test.for(['travel/user-list?type=travel', 'personal/user-list?from=1', 'personal/order/user-list?from=1'])(
  'a staff list says that there are more people: %s',
  async (list) => {
    await page.goto(`${app.server.address}/?page=components/${list}`)
    const foot = top(page).getByText('上拉加载更多')
    await foot.waitFor()
    await expect
      .poll(async () => {
        await pullUp()
        return foot.count()
      })
      .toBe(0)
    const { staff } = app.server.world.tables
    const names = (await top(page).locator('.scroller .rows').textContent())!
    const company = staff.find(({ userId }) => userId === 'u-1002')!.orgId
    expect(staff.filter(({ orgId, userName }) => orgId === company && !names.includes(userName))).toEqual([])
  },
)

test('a busy indicator is shown while the travel standard of chosen passengers is checked', async () => {
  const page = await app.phone({ user: '1002', page: 'components/personal/order/user-list?from=0' })
  await tap(page, '李四')
  const deliver = await delayResponse(page, 'costCheck')
  await tap(page, '确定')
  await page.locator('.busy').waitFor()
  await deliver()
  await page.close()
})

test('a page that failed to load is requested again by a pull and by a tap', async () => {
  await open(decided.address)
  const again = '加载失败，点击重试'
  app.server.injectFault('approvalDone', { status: 503, times: 2 })
  for (const [retry, pages] of [
    [pullUp, [1, 2]],
    [pullUp, [1, 2, 2]],
    [() => tap(page, again), [1, 2, 2, 2]],
  ] as const) {
    await retry()
    await expect.poll(() => requested).toEqual(pages)
    await waitForIdle(page)
  }
  app.server.injectFault('approvalDone', { status: 503, times: 1 })
  await page.reload()
  await tap(page, again)
  await cards().first().waitFor()
})

test.for(['Enter', 'ArrowDown', 'End'])(
  'after %s loads more rows, the focus is at the first new row',
  async (key) => {
    await simulatePages('travelList', 25)
    await open(trips.address)
    await waitForIdle(page)
    const focusedText = () => page.evaluate(() => (document.activeElement as HTMLElement).innerText)
    const again = '加载失败，点击重试'
    await page.route(`**${operations.travelList.path}`, (route) => route.fulfill({ status: 503 }), {
      times: 1,
    })
    await top(page).getByText('上拉加载更多').press(key)
    await expect.poll(focusedText).toBe(again)
    await page.keyboard.press(key)
    await expect.poll(focusedText).toContain('T20')
    await page.unroute(`**${operations.travelList.path}`)
  },
)

const search = (text: string) => fill(page, '搜索', text)
test.for<[address: string, open: () => unknown, change: () => Promise<unknown>]>([
  [
    'meal/main',
    () => {},
    async () => {
      await tap(page, '排序')
      await choose(page, '人均从低到高')
      await choose(page, '确认')
    },
  ],
  [
    'meal/main?',
    () => {},
    async () => {
      await tap(page, '排序')
      await choose(page, '确认')
    },
  ],
  ['common/account-info-list?code=PROJECT', () => {}, () => search('第')],
  ['personal/open-bank-select', () => search('第'), () => search('行')],
  [
    'approval/approval-main',
    async () => {
      await waitForIdle(page)
      await top(page).getByLabel('筛选').click()
      await choose(page, '部门')
    },
    () => choose(page, '第16行'),
  ],
])(
  'after another sorting, search or department, a list starts at its top: %s',
  async ([address, open, change]) => {
    const rows = Array.from({ length: 60 }, (_, no) => {
      const [id, name] = [`${no}`, `第${no}行`]
      return { id, name, code: id, extattr3: '1', cnapsNo: id, openBankName: name }
    })
    const responses = {
      accountingCodeDetail: rows,
      cnapsQuery: rows,
      entOrgQueryByTree: { children: rows.map((row) => ({ ...row, children: rows })) },
    }
    const names = Object.keys(responses) as (keyof typeof responses)[]
    for (const name of names)
      app.server.injectFault(name, { body: JSON.stringify({ retCode: '200', data: responses[name] }) })
    onTestFinished(() => {
      for (const name of names) app.server.injectFault(name, undefined)
    })
    await page.goto(`${app.server.address}/?page=components/${address}`)
    await open()
    const list = page.locator('.scroller').last()
    const scrollTop = () => list.evaluate((element) => element.scrollTop)
    await list.hover()
    await waitForIdle(page)
    await page.mouse.wheel(0, 600)
    await expect.poll(scrollTop).toBeGreaterThan(0)
    await waitForIdle(page)
    await change()
    await expect.poll(scrollTop).toBe(0)
  },
)

test('a double tap in the sheet on top of a list reaches no row of the list', async () => {
  await open('components/approval/approval-main')
  await waitForIdle(page)
  await top(page).getByLabel('筛选').click()
  await page.getByRole('dialog').getByText('确定', { exact: true }).dblclick()
  await page.getByRole('dialog').waitFor({ state: 'detached' })
  await waitForIdle(page)
  expect(await page.locator('.sheet').count()).toBe(1)
})

test('changing the tab and back shows all tasks again, without the filter but with all loaded pages', async () => {
  await open('components/approval/approval-main')
  const row = cards().filter({ visible: true }).first()
  const sheet = page.getByRole('dialog')
  for (const narrow of [
    () => sheet.locator('input').first().fill('无此人'),
    async () => {
      await sheet.getByLabel('结束日期').click()
      await choose(page, '1999年')
      await press(page, '确定')
      await sheet.getByLabel('结束日期 1999').waitFor()
    },
    // Nobody in this company sends the approver applications.
    async () => {
      await choose(page, '部门')
      await choose(page, '示例商贸有限公司')
    },
    async () => {
      await choose(page, '示例科技有限公司')
      await choose(page, '财务部')
    },
  ]) {
    await top(page).getByLabel('筛选').click()
    await narrow()
    await choose(page, '确定')
    await waitForText(page, '按条件筛选时没查到数据~')
    await tap(page, '已审批')
    await row.waitFor()
    await tap(page, '待审批')
    await row.waitFor()
  }

  // Both tabs keep the pages that were loaded.
  const rows = cards().filter({ visible: true })
  const seen: number[] = []
  const rowsIn = async (tab: string) => {
    const names = ['approvalQuery', 'approvalDone'] as const
    const reloaded = names.map((name) => page.waitForResponse(`**${operations[name].path}`))
    await tap(page, tab)
    await Promise.all(reloaded)
    await waitForIdle(page)
    return rows.count()
  }
  for (const tab of ['待审批', '已审批']) {
    expect(await rowsIn(tab)).toBe(20)
    await tap(page, '上拉加载更多')
    await expect.poll(() => rows.count()).toBeGreaterThan(20)
    seen.push(await rows.count())
  }
  expect([await rowsIn('待审批'), await rowsIn('已审批')]).toEqual(seen)
})

test('a task that was decided on its page disappears from all lists of approvals, and no other does', async () => {
  await open('components/main/caigou')
  const rows = cards().filter({ visible: true })
  const listed = async () => (await rows.allInnerTexts()).slice(0, 5)
  const openFirst = async () => {
    await waitForIdle(page)
    await rows.first().click({ position: { x: 60, y: 20 } })
    await top(page).getByText('驳回', { exact: true }).first().waitFor()
  }
  await openFirst()
  await back(page)
  await tap(page, '我的')
  await waitForIdle(page)
  await rows.first().getByText('驳回').click()
  await press(page, '确定')
  await toast(page, '驳回')
  // The first row is now another one than in the other tab.
  await openFirst()
  await decide(page, '驳回', '不同意')
  await waitForPage(page, 'caigou')
  await waitForIdle(page)
  const left = await listed()
  await tap(page, '主页')
  await expect.poll(listed).toEqual(left)
})

test('a task that was decided on another device disappears once the approver has opened it', async () => {
  await open('components/approval/approval-list')
  const openFirst = async () => {
    await waitForIdle(page)
    const history = page.waitForResponse(`**${operations.approvalHistory.path}`)
    await cards()
      .first()
      .click({ position: { x: 60, y: 20 } })
    const request = (await history).request()
    await back(page)
    return request.postDataJSON().applyNo
  }
  const applyNo = await openFirst()
  const { flow, clock } = app.server.world
  flow.decideOpenTask(applyNo, { at: clock.time() })
  expect(await openFirst()).toBe(applyNo)
  expect(await openFirst()).not.toBe(applyNo)
})

test('a response that arrives after a newer one is ignored', async () => {
  await open('components/approval/approval-main')
  await waitForIdle(page)
  const newest = await cards().first().innerText()
  const sort = top(page).getByLabel('排序')
  const deliver = await delayResponse(page, 'approvalQuery')
  const newer = page.waitForResponse(`**${operations.approvalQuery.path}`)
  await sort.evaluate((button: HTMLElement) => {
    button.click()
    button.click()
  })
  await newer
  await deliver()
  await waitForIdle(page)
  expect(await cards().first().innerText()).toBe(newest)
  await sort.click()
  await expect.poll(() => cards().first().innerText()).not.toBe(newest)
})
