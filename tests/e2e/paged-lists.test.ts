// Lists that arrive page by page: what is asked for at their end, and what is said there.
import type { Page } from 'playwright-core'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { operations } from '../../src/shared/operations'
import { startApp, type App } from '../app'
import { delayResponse } from '../delay-response'
import { back, choose, decide, press, tap, toast, top, waitForIdle, waitForPage, waitForText } from '../user'

let app: App
let page: Page
/** the pages that the lists have asked for */
let asked: number[]
beforeAll(async () => {
  app = await startApp()
  page = await app.phone({ user: '1002', page: 'components/gallery' })
  page.on('request', (request) => {
    const number = /"page":(\d+)/.exec(request.postData() ?? '')?.[1]
    if (number) asked.push(Number(number))
  })
})
afterAll(() => app?.close())

const trips = {
  address: 'components/travel/travel-search?status=1&index=0',
  operation: 'travelList',
} as const
const decided = { address: 'components/approval/approval-done', operation: 'approvalDone' } as const

const cards = () => top(page).locator('.card')

const footer = () => top(page).locator('.pull-footer')

async function open(address: string): Promise<void> {
  asked = []
  await page.goto(`${app.server.address}/?page=${address}`)
  await cards().first().waitFor()
}

/** Pulls the list at its end. What its footer says from then on, however shortly, is to be read from the answer. */
async function pullUp(): Promise<() => Promise<string>> {
  await waitForIdle(page)
  await footer().and(page.locator('.seen')).waitFor({ state: 'detached' })
  const said = await footer().evaluateHandle((element) => {
    const texts: string[] = []
    new MutationObserver(() => {
      if (element.matches('.seen')) texts.push((element.textContent ?? '').trim())
    }).observe(element, { attributeFilter: ['class'] })
    return texts
  })
  await top(page).locator('.scroller').focus()
  await page.keyboard.press('End')
  await page.waitForTimeout(100)
  return async () => (await said.jsonValue()).join()
}

function answer(operation: 'travelList' | 'approvalDone', totalCount: number, rows: string[]) {
  const items = rows.map((no) => ({ matterNo: no, matterStatus: '20', taskId: no, applyType: '3' }))
  app.server.behave(operation, { body: JSON.stringify({ retCode: '200', data: { totalCount, items } }) })
}

const [more, end] = ['加载更多', '无更多数据']

/** Each page has as many rows as are asked for, or the `most` that this server gives at a time. */
const answerPages = (
  operation: 'travelList' | 'approvalDone',
  total: number,
  most = Infinity,
  rows = total,
) =>
  page.route(`**${operations[operation].path}`, (route) => {
    const { page, limit, pageSize = limit } = route.request().postDataJSON() as Record<string, number>
    const size = Math.min(pageSize!, most)
    const items = Array.from({ length: rows }, (_, no) => ({ matterNo: `T${no}`, taskId: `T${no}` }))
    const shown = items.slice((page! - 1) * size, page! * size)
    return route.fulfill({ json: { retCode: '200', data: { totalCount: total, items: shown } } })
  })

interface Pages {
  name: string
  address: string
  operation: 'travelList' | 'approvalDone'
  total: number
  rows?: number
  most?: number
  said: string[]
  pages: number
}
test.for<Pages>([
  { name: 'one page', ...trips, total: 9, said: ['', ''], pages: 1 },
  { name: 'just a page', ...trips, total: 10, said: [end], pages: 1 },
  { name: 'pages of 20, counted by 10', ...trips, total: 25, said: [more, end], pages: 2 },
  { name: 'more counted than there are', ...trips, total: 25, rows: 20, said: [more, more, end], pages: 3 },
  { name: 'one page whose end is told', ...decided, total: 15, said: [end], pages: 1 },
  { name: 'pages of 20', ...decided, total: 45, said: [more, more, end], pages: 3 },
  {
    name: 'pages of 10 where 20 are asked for',
    ...decided,
    total: 25,
    most: 10,
    said: [more, more, end],
    pages: 3,
  },
])('$name', async ({ address, operation, total, most, rows = total, said, pages }) => {
  await answerPages(operation, total, most, rows)
  await open(address)
  for (const text of said) await expect.poll(await pullUp()).toBe(text)
  const all = Array.from({ length: pages }, (_, at) => at + 1)
  await expect.poll(async () => ({ asked, rows: await cards().count() })).toEqual({ asked: all, rows })
  await page.unroute(`**${operations[operation].path}`)
})

test('what moves up takes the place of a withdrawn row', async () => {
  answer('travelList', 25, ['T1', 'T2'])
  app.server.behave('travelWithDraw', { body: '{"retCode":"200"}', times: 2 })
  const withdraw = async () => {
    await tap(page, '取消申请')
    await press(page, '确定')
  }
  const lists = (...rows: string[]) =>
    expect.poll(() => cards().allInnerTexts()).toEqual(rows.map((row) => expect.stringContaining(row)))
  await open(trips.address)
  answer('travelList', 24, ['T2', 'T3'])
  await withdraw()
  await lists('T2', 'T3')
  expect(asked).toEqual([1, 1])

  // What didn't come must arrive before a page after it is asked for.
  app.server.behave('travelList', { status: 503, times: 1 })
  await withdraw()
  await waitForText(page, '加载失败，点击重试')
  answer('travelList', 23, ['T3', 'T4'])
  await pullUp()
  await expect.poll(() => asked).toEqual([1, 1, 1, 1, 2])
  await lists('T3', 'T4')
  app.server.behave('travelList', undefined)
})

test('where more than a page is deleted at once, all that comes after it moves up', async () => {
  const { lines } = app.server.world.tables
  const line = lines.find(({ applyBy }) => applyBy === 'u-1001')!
  for (let no = 0; no < 33; no++) lines.push({ ...line, lineId: `X-many-${no}`, applyBy: 'u-1012' })
  const page = await app.phone({ user: '1012', page: 'components/consume/consume-list' })
  const rows = top(page).locator('article')
  const remove = async () => {
    await tap(page, '删除')
    await press(page, '确定')
  }
  /** Whoever is at the end already, or comes there while rows still arrive, goes there anew. */
  const atEnd = async () => {
    const before = await rows.count()
    await top(page).locator('.scroller').focus()
    await page.keyboard.press('Home')
    await page.waitForTimeout(200)
    await page.keyboard.press('End')
    // On a busy machine rows come late: who asked again by then would have the page after them, too.
    for (let wait = 0; wait < 20 && (await rows.count()) === before; wait++) await page.waitForTimeout(200)
    return rows.count()
  }
  await expect.poll(() => rows.count()).toBe(10)
  await expect.poll(atEnd).toBe(20)

  // What didn't come comes at a tap.
  app.server.behave('consumeQueryByMonth', { status: 503, times: 2 })
  await top(page).getByLabel('删除', { exact: true }).click()
  await tap(page, '全选')
  await remove()
  await tap(page, '加载失败，点击重试')
  await expect.poll(() => rows.count()).toBe(10)
  await expect.poll(atEnd).toBe(13)

  // Where all are listed nothing can be missing.
  app.server.behave('consumeQueryByMonth', { status: 503 })
  await rows.first().locator('.delete').click()
  await remove()
  await expect.poll(() => rows.count()).toBe(12)
  await waitForIdle(page)
  expect(await top(page).getByText('加载失败，点击重试').count()).toBe(0)
  app.server.behave('consumeQueryByMonth', undefined)
  await page.close()
})

test('an approver reaches everything that waits for him', async () => {
  const waits = () => app.server.world.flow.tasks('u-1002', 'open').length
  const before = waits()
  expect(before).toBeGreaterThan(20)
  await open('components/approval/approval-list')
  const loan = cards().filter({ hasText: '借款' }).first()
  const amount = await loan.getByText(/^￥/).innerText()
  await loan.getByText('驳回').click()
  await press(page, '确定')
  await expect.poll(waits).toBe(before - 1)
  await expect.poll(() => asked).toEqual([1, 1])
  await expect.poll(() => cards().count()).toBe(20)
  // Who can't pull has a button.
  await tap(page, '上拉加载更多')
  await expect.poll(() => cards().count()).toBe(Math.min(before - 1, 40))

  // He reads what he has decided by the day on which he did.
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

test('who has chosen passengers waits for the verdict on them, and sees that he does', async () => {
  const page = await app.phone({ user: '1002', page: 'components/personal/order/user-list?from=0' })
  await tap(page, '李四')
  const deliver = await delayResponse(page, 'costCheck')
  await tap(page, '确定')
  await page.locator('.busy').waitFor()
  await deliver()
  await page.close()
})

test('a page that failed is asked for again by a pull and by a tap', async () => {
  await open(decided.address)
  const again = '加载失败，点击重试'
  app.server.behave('approvalDone', { status: 503, times: 2 })
  for (const [ask, pages] of [
    [pullUp, [1, 2]],
    [pullUp, [1, 2, 2]],
    [() => tap(page, again), [1, 2, 2, 2]],
  ] as const) {
    await ask()
    await expect.poll(() => asked).toEqual(pages)
    await waitForIdle(page)
  }
  app.server.behave('approvalDone', { status: 503, times: 1 })
  await page.reload()
  await tap(page, again)
  await cards().first().waitFor()
})

test('a double tap in the sheet over a list reaches no row beneath it', async () => {
  await open('components/approval/approval-main')
  await waitForIdle(page)
  await top(page).getByLabel('筛选').click()
  await page.getByRole('dialog').getByText('确定', { exact: true }).dblclick()
  await page.getByRole('dialog').waitFor({ state: 'detached' })
  await waitForIdle(page)
  expect(await page.locator('.sheet').count()).toBe(1)
})

test('an approver finds all that waits for him again once he has looked at the other list', async () => {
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
    // Nobody there applies to him.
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

  // As far as he had come in either of them.
  const rows = cards().filter({ visible: true })
  const seen: number[] = []
  const look = async (tab: string) => {
    const answers = ['approvalQuery', 'approvalDone'] as const
    const renewed = answers.map((name) => page.waitForResponse(`**${operations[name].path}`))
    await tap(page, tab)
    await Promise.all(renewed)
    await waitForIdle(page)
    return rows.count()
  }
  for (const tab of ['待审批', '已审批']) {
    expect(await look(tab)).toBe(20)
    await tap(page, '上拉加载更多')
    await expect.poll(() => rows.count()).toBeGreaterThan(20)
    seen.push(await rows.count())
  }
  expect([await look('待审批'), await look('已审批')]).toEqual(seen)
})

test('what is decided on its page leaves every list of approvals, and nothing else does', async () => {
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
  // The first one is another one by now than in the list beside it.
  await openFirst()
  await decide(page, '驳回', '不同意')
  await waitForPage(page, 'caigou')
  await waitForIdle(page)
  const left = await listed()
  await tap(page, '主页')
  await expect.poll(listed).toEqual(left)
})

test('an answer that a newer question has overtaken is dropped', async () => {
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
