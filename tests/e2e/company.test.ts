// Forms whose data about the company or the user loads late, fails to load, or has changed since the last form.
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { operations, type OperationName } from '#domain/operations'
import { useApp } from '../use-app'
import {
  choose,
  chooseProject,
  chooseTravellers,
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

const app = useApp({ settings: { delay: 0 } })

/** Stores records, as an earlier form would have. */
const store = (page: Page, records: object) =>
  page.evaluate((all) => {
    for (const [key, record] of Object.entries(all)) localStorage[`page.${key}`] = JSON.stringify(record)
  }, records)

/** Delays the page's requests for these operations. Returns a function that sends them. */
async function delayRequests(page: Page, ...names: OperationName[]): Promise<() => void> {
  let release = () => {}
  const released = new Promise<void>((resolve) => (release = resolve))
  for (const name of names)
    await page.route(`**${operations[name].path}`, async (route) => {
      await released
      await route.continue()
    })
  return release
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

test('an accounting value stays in its row when the company’s current rows replace those of the last form', async () => {
  const page = await app.phone({ user: '1001', page: 'components/main/unopen' })
  await store(page, lastForm)
  const release = await delayRequests(page, 'accountingCodeList')
  await page.goto(`${app.server.address}/?page=components/travel/travel-apply`)
  await tap(page, '旧项目')
  await waitForText(page, '项目二')
  const types = page.waitForResponse('**/query_type')
  release()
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
  await chooseTravellers(page, '请选择乘机人员', '张三')
}
async function fillRoom(page: Page) {
  await tap(page, '查找酒店')
  await tap(page, '青禾酒店（中关村店）')
  await top(page).locator('.room').first().click()
  await waitForPage(page, 'hotel/room-hotel')
  await top(page).locator('.offer').nth(1).click()
  // The travel standard of this guest allows the room at weekend prices, too.
  await chooseTravellers(page, '请添加入住人', '李四')
  await tap(page, '最晚到店')
  await top(page).locator('.time', { hasText: '次日06:00' }).click()
}

test.for([
  { page: 'components/order/fly-order', fillIn: fillFlight, button: '下一步' },
  { page: 'components/hotel/hotel-index', fillIn: fillRoom, button: '下一步' },
])(
  'a booking is sent only after the user has seen its project: $page',
  async ({ page: address, fillIn, button }) => {
    const page = await app.phone({ user: '1001', page: address, platform: 'iOS' })
    await store(page, {
      accountArrList: [{ ...rowOf('PROJECT', '项目', '项目八'), accountingCode: 'PJ08' }],
      feepartInfo: { id: 'd-31', name: '财务部' },
    })
    const release = await delayRequests(page, 'accountConfig')
    await fillIn(page)
    await top(page).getByText(button, { exact: true }).click()
    release()
    await toast(page, '表单内容已更新，请核对后提交')
    // Values that the user hasn't chosen in this form have the colour of a proposal.
    for (const proposal of ['财务部', '项目八'])
      await expect
        .poll(() =>
          top(page)
            .getByText(proposal)
            .evaluate((value) => getComputedStyle(value).color),
        )
        .toBe('rgb(26, 83, 92)')
    // The project was optional in the last form, and is required in this one.
    await tap(page, '项目')
    await tap(page, '清除')
    await tap(page, button)
    await toast(page, '请选择核算信息')
    await chooseProject(page)
    await tap(page, button)
    await waitForText(page, '确认信息')
    await waitForText(page, '项目八')
    await page.close()
  },
)

test.for([
  { name: 'no accounting information', config: '{"retCode":"200"}', types: '{"retCode":"200","data":null}' },
  {
    name: 'accounting values without types',
    config:
      '{"retCode":"200","data":{"ORG_ACCOUNTING_CONFIG":[2],"ORG_COST_ATTRIBUTION_DEPARTMENT_CONFIG":null}}',
    types: '{"retCode":"200","data":null}',
  },
  {
    name: 'an optional value that was required before',
    config: '{"retCode":"200","data":{"ORG_ACCOUNTING_CONFIG":[2]}}',
    types: '{"retCode":"200","data":[{"code":"PROJECT","name":"项目","remarks":1,"extattr1":null}]}',
  },
])('flights can be booked if the company has configured $name', async ({ config, types }) => {
  const page = await app.phone({ user: '1001', page: 'components/order/fly-order' })
  await store(page, { accountArrList: [{ ...rowOf('PROJECT', '项目'), extattr1: '1' }] })
  app.server.injectFault('accountConfig', { body: config })
  app.server.injectFault('accountingCodeList', { body: types })
  await fillFlight(page)
  await tap(page, '下一步')
  await waitForText(page, '确认信息')
  app.server.injectFault('accountConfig', undefined)
  app.server.injectFault('accountingCodeList', undefined)
  await page.close()
})

test('a form that opens right after the first sign-in shows names and options as soon as they load', async () => {
  const page = await app.phone()
  const release = await delayRequests(page, 'codeQueryAll', 'userGet')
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
  release()
  await choose(page, '备用金')
  await press(page, '确定')
  await waitForText(page, '备用金')
  await waitForText(page, '张三')
  await page.close()

  // If the options can't be loaded, the form says so, and the next tap loads them again.
  const other = await app.phone({ user: '1001', page: 'components/main/loan-apply' })
  app.server.injectFault('codeQueryAll', { status: 503 })
  await other.evaluate(() => localStorage.removeItem('page.code'))
  await other.reload()
  await tap(other, '请选择借款类型')
  await toast(other, '未能获取选项，请稍后重试')
  app.server.injectFault('codeQueryAll', undefined)
  await pick(other, '请选择借款类型', '备用金')
  await waitForText(other, '备用金')
  await other.close()
})

test('a loan form that is open at midnight moves the repayment date to the new day', async () => {
  const page = await app.phone({ user: '1001', page: 'components/main/unopen' })
  app.server.injectFault('configQuery', { body: '{"retCode":"200"}' })
  await page.clock.install({ time: '2030-05-20T23:58+08:00' })
  await page.goto(`${app.server.address}/?page=components/main/loan-apply`)
  await waitForText(page, '2030-05-20')
  await page.clock.fastForward('05:00')
  await waitForText(page, '2030-05-21')
  app.server.injectFault('configQuery', undefined)
  await page.close()
})

test('recently chosen accounting values are shown even if the list can’t be loaded', async () => {
  const page = await app.phone({ user: '1001', page: 'components/main/unopen' })
  const value = (code: string, name: string) => ({ code, name, extattr3: '1' })
  await store(page, { 'accounting.PROJECT': [value('PJ02', '项目二'), value('PJ99', '旧项目')] })
  app.server.injectFault('accountingCodeDetail', { status: 503, times: 1 })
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
] as const)('a list that the server refuses shows the reason: %s, %s', async ([operation, list]) => {
  const page = await app.phone({ user: '1001', page: 'components/main/unopen' })
  app.server.injectFault(operation, { body: '{"retCode":"400","retMsg":"系统维护中"}' })
  await page.goto(`${app.server.address}/?page=components/${list}`)
  await waitForText(page, '系统维护中')
  app.server.injectFault(operation, undefined)
  await page.close()
})
