// What a form has to know of the company and of its user comes late, fails, or has changed since the last form.
import type { Page } from 'playwright-core'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { operations, type OperationName } from '../../src/shared/operations'
import { startApp, type App } from '../app'
import {
  bookFor,
  choose,
  chooseProject,
  fill,
  pick,
  press,
  tap,
  toast,
  top,
  waitForIdle,
  waitForPage,
  waitForText,
} from '../user'

let app: App
beforeAll(async () => {
  app = await startApp({ settings: { delay: 0 } })
})
afterAll(() => app?.close())

/** What another form has left, as the next one finds it. */
const store = (page: Page, records: object) =>
  page.evaluate((given) => {
    for (const [key, record] of Object.entries(given)) localStorage[`page.${key}`] = JSON.stringify(record)
  }, records)

/** Keeps the page's questions for these from the server until they are let go. */
async function hold(page: Page, ...asked: OperationName[]): Promise<() => void> {
  let letGo = () => {}
  const held = new Promise<void>((resolve) => (letGo = resolve))
  for (const operation of asked)
    await page.route(`**${operations[operation].path}`, async (route) => {
      await held
      await route.continue()
    })
  return letGo
}

const rowOf = (code: string, name: string, value = '') => ({
  code,
  name,
  remarks: '1',
  extattr1: '0',
  accountname: value || '请选择',
  accountcolor: '#291a1c',
  fontstyle: 'normal',
  accountingCode: value,
})
const lastForm = {
  accountArrList: [
    rowOf('OLDITEM', '旧科目', '旧值'),
    rowOf('PROJECT', '旧项目'),
    rowOf('CONTRACT', '合同', '合同一'),
  ],
}

/** The values beside the labels of the accounting rows. */
const values = (page: Page) => async () => {
  const rows = await top(page)
    .locator('.label:text-matches("^(旧科目|旧项目|项目|合同)$") + .value')
    .allInnerTexts()
  return rows.map((text) => text.trim())
}

test('a value stands where it was picked, and a type is what the company makes of it now', async () => {
  const page = await app.phone({ user: '1001', page: 'components/main/unopen' })
  await store(page, lastForm)
  const answer = await hold(page, 'accountingCodeList')
  await page.goto(`${app.server.address}/?page=components/travel/travel-apply`)
  await tap(page, '旧项目')
  await waitForText(page, '项目二')
  const types = page.waitForResponse('**/query_type')
  answer()
  await types
  await tap(page, '项目二')
  await expect.poll(values(page)).toEqual(['项目二', '合同一'])
  await page.close()
})

async function fillFlight(page: Page) {
  await tap(page, '搜索')
  await waitForIdle(page)
  await top(page).locator('.flight').nth(2).click()
  await tap(page, '预订')
  await bookFor(page, '请选择乘机人员', '张三')
}
async function fillRoom(page: Page) {
  await tap(page, '查找酒店')
  await tap(page, '青禾酒店（中关村店）')
  await top(page).locator('.room').first().click()
  await waitForPage(page, 'hotel/room-hotel')
  await top(page).locator('.offer').nth(1).click()
  // Within his standard also on the dear nights of a weekend.
  await bookFor(page, '请添加入住人', '李四')
  await tap(page, '最晚到店')
  await top(page).locator('.time', { hasText: '次日06:00' }).click()
}

test.for([
  { page: 'components/order/fly-order', fillIn: fillFlight, go: '下一步' },
  { page: 'components/hotel/hotel-index', fillIn: fillRoom, go: '下一步' },
])('nobody books for a project that he has not seen: $page', async ({ page: address, fillIn, go }) => {
  const page = await app.phone({ user: '1001', page: address, platform: 'iOS' })
  await store(page, {
    accountArrList: [{ ...rowOf('PROJECT', '项目', '项目八'), accountingCode: 'PJ08' }],
    feepartInfo: { id: 'd-31', name: '财务部' },
  })
  const answer = await hold(page, 'accountConfig')
  await fillIn(page)
  await top(page).getByText(go, { exact: true }).click()
  answer()
  await toast(page, '请核对核算信息后提交')
  // What nobody has chosen here is drawn as a proposal.
  for (const proposal of ['财务部', '项目八'])
    await expect
      .poll(() =>
        top(page)
          .getByText(proposal)
          .evaluate((value) => getComputedStyle(value).color),
      )
      .toBe('rgb(26, 83, 92)')
  // The last form could do without a project; this one can't.
  await tap(page, '项目')
  await tap(page, '清除')
  await tap(page, go)
  await toast(page, '请选择核算信息')
  await chooseProject(page)
  await tap(page, go)
  await waitForText(page, '确认信息')
  await waitForText(page, '项目八')
  await page.close()
})

test.for([
  { name: 'nothing', config: '{"retCode":"200"}', types: '{"retCode":"200","data":null}' },
  {
    name: 'values, but no type of them',
    config:
      '{"retCode":"200","data":{"ORG_ACCOUNTING_CONFIG":[2],"ORG_COST_ATTRIBUTION_DEPARTMENT_CONFIG":null}}',
    types: '{"retCode":"200","data":null}',
  },
])('a company that has set $name gets its flights', async ({ config, types }) => {
  const page = await app.phone({ user: '1001', page: 'components/order/fly-order' })
  app.server.behave('accountConfig', { body: config })
  app.server.behave('accountingCodeList', { body: types })
  await fillFlight(page)
  await tap(page, '下一步')
  await waitForText(page, '确认信息')
  app.server.behave('accountConfig', undefined)
  app.server.behave('accountingCodeList', undefined)
  await page.close()
})

test('right after the first sign-in a form gets names and choices when they come', async () => {
  const page = await app.phone()
  const answer = await hold(page, 'codeQueryAll', 'userGet')
  await fill(page, '请输入您的手机号', '13800001001')
  await fill(page, '请输入密码', 'sample-2024')
  await page.keyboard.press('Enter')
  await waitForPage(page, 'main-mv')
  await tap(page, '管理')
  await tap(page, '借款申请')
  expect(await page.evaluate(() => [localStorage['page.code'], localStorage['page.username']])).toEqual([
    undefined,
    undefined,
  ])
  await tap(page, '请选择借款类型')
  answer()
  await choose(page, '备用金')
  await press(page, '确定')
  await waitForText(page, '备用金')
  await waitForText(page, '张三')
  await page.close()

  // Who can't have them is told, and may try again.
  const other = await app.phone({ user: '1001', page: 'components/main/loan-apply' })
  app.server.behave('codeQueryAll', { status: 503 })
  await other.evaluate(() => localStorage.removeItem('page.code'))
  await other.reload()
  await tap(other, '请选择借款类型')
  await toast(other, '未能获取选项，请稍后重试')
  app.server.behave('codeQueryAll', undefined)
  await pick(other, '请选择借款类型', '备用金')
  await waitForText(other, '备用金')
  await other.close()
})

test('a loan of tomorrow is due tomorrow', async () => {
  const page = await app.phone({ user: '1001', page: 'components/main/unopen' })
  app.server.behave('configQuery', { body: '{"retCode":"200"}' })
  await page.clock.install({ time: new Date(2030, 4, 20, 23, 58) })
  await page.goto(`${app.server.address}/?page=components/main/loan-apply`)
  await waitForText(page, '2030-05-20')
  await page.clock.fastForward('05:00')
  await waitForText(page, '2030-05-21')
  app.server.behave('configQuery', undefined)
  await page.close()
})

test('the values picked lately wait for no list', async () => {
  const page = await app.phone({ user: '1001', page: 'components/main/unopen' })
  const value = (code: string, name: string) => ({ code, name, extattr3: '1' })
  await store(page, { 'accounting.PROJECT': [value('PJ02', '项目二'), value('PJ99', '旧项目')] })
  app.server.behave('accountingCodeDetail', { status: 503, times: 1 })
  await page.goto(`${app.server.address}/?page=components/common/account-info-list?code=PROJECT&index=0`)
  await waitForText(page, '加载失败，点击重试')
  const chips = () => top(page).locator('.chip').allInnerTexts()
  expect(await chips()).toEqual(['项目二', '旧项目'])
  await tap(page, '加载失败，点击重试')
  await expect.poll(chips).toEqual(['项目二'])
  await page.close()
})

test.for([
  ['userQueryAll', 'travel/user-list?type=travel'],
  ['userQueryAll', 'travel/add-person'],
  ['queryAllByApp', 'personal/user-list?from=0'],
  ['queryFrequentContacts', 'travel/common-user?type=travel'],
  ['entOrgQueryByTree', 'travel/org'],
  ['entDeptQuery', 'personal/department?orgId=1'],
  ['accountingCodeDetail', 'common/account-info-list?code=PROJECT&index=0'],
  ['hotelDistrict', 'hotel/business-zone?city=0101'],
  ['areaQuery', 'meal/meal-city'],
] as const)('a choice that is refused says why: %s, %s', async ([operation, list]) => {
  const page = await app.phone({ user: '1001', page: 'components/main/unopen' })
  app.server.behave(operation, { body: '{"retCode":"400","retMsg":"系统维护中"}' })
  await page.goto(`${app.server.address}/?page=components/${list}`)
  await waitForText(page, '系统维护中')
  app.server.behave(operation, undefined)
  await page.close()
})
