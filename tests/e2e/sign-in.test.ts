// Signing in, the home page, and sessions that end.
import type { Page } from 'playwright-core'
import { expect, onTestFinished, test } from 'vitest'
import { pageErrors, phoneSize } from '../browser'
import { delayResponse } from '../delay-response'
import { useApp } from '../use-app'
import { back, fill, nextFrame, simulate, tap, toast, top, waitForPage, waitForText, wakeAt } from '../user'

const app = useApp()

const pages = (page: Page) =>
  page
    .locator('.sheet > .page')
    .evaluateAll((all) => all.map((one) => (one as HTMLElement).dataset.page!.split('/').at(-1)))
const stored = (page: Page, key: string) => page.evaluate((name) => localStorage[`page.${name}`], key)
const newApprovals = (page: Page) => page.evaluate('phone.sim.counters.msg_approval')

async function signIn(page: Page, user = '1001', password = 'sample-2024') {
  await fill(page, '请输入您的手机号', `1380000${user}`)
  await fill(page, '请输入密码', password)
  await tap(page, '登录')
}

test.for([
  { platform: 'android' as const, stack: ['main-mv'] },
  { platform: 'iOS' as const, stack: ['login-mv', 'main-mv'] },
])('a new user signs in on $platform and sees the home page', async ({ platform, stack }) => {
  const page = await app.phone({ platform })
  const errors = pageErrors(page)
  await tap(page, '登录')
  await page.getByText('请输入您的手机号', { exact: true }).waitFor()
  await signIn(page, '1001', 'x')
  await page.getByText('手机号或密码错误').waitFor()
  await expect
    .poll(() => page.getByPlaceholder('请输入密码').inputValue(), { message: 'what was typed stays' })
    .toBe('x')

  await simulate(page, { online: false })
  await signIn(page)
  await page.getByText('手机网络不可用').waitFor()
  await simulate(page, { online: true, location: { city: '上海市', lat: 31, lon: 121 } })

  app.server.injectFault('login', { status: 502, times: 1 })
  await signIn(page)
  await page.getByText('无法连接服务器，请稍后重试').waitFor()
  app.server.injectFault('login', { status: 401, times: 1 })
  await signIn(page)
  await toast(page, '请重新登录！')
  await expect.poll(() => page.getByPlaceholder('请输入密码').inputValue()).not.toBe('')
  // The browser itself has logged the two failed responses. These are no errors of the page.
  expect(errors.splice(0)).toHaveLength(2)

  await signIn(page)
  const workbench = page.locator('[data-page$=business]')
  await workbench.getByText('上海市').waitFor()
  // The company's own banner, and a future order, whose card may be hidden by another one at the moment.
  await workbench.locator('img[src^=blob]').first().waitFor()
  await workbench.getByText('高级大床房').first().waitFor({ state: 'attached' })
  await expect.poll(() => pages(page)).toEqual(stack)
  expect(JSON.parse(await stored(page, 'loginParams'))).toMatchObject({
    loginNo: '13800001001',
    password: '',
  })
  await expect
    .poll(async () => JSON.parse(await stored(page, 'localarea')))
    .toEqual({ cityName: '上海市', cityCode: '310100' })

  const tags = `phone.sim.calls.find(({ name }) => name === 'tagalias.setTagAndAlias').args`
  await expect
    .poll(() => page.evaluate(tags))
    .toEqual([['KVT', 'ADL_l3', 'DEPT_d21', 'ORG_o1', 'RL_rl1', 'RL_rl2'], 'u1001'])

  await back(page)
  expect(await pages(page), 'Back doesn’t leave the home page').toEqual(stack)
  expect(errors).toEqual([])
  await page.close()
})

test('an expired session opens the sign-in page once, and drafts and notifications are kept for their owner only', async () => {
  const page = await app.phone()
  await signIn(page, '1004')
  await page.getByText('管 理').waitFor()
  await page.evaluate(() => localStorage.setItem('page.draft', 'mine'))

  const { org, sessions } = app.server.world
  const [owner, other] = [org.staff('u-1004')!, org.staff('u-1009')!]
  for (const { what, person, number, draft } of [
    { what: 'the same number with a blank after it', person: owner, number: '1004 ', draft: 'mine' },
    { what: 'another number of the same user', person: owner, number: '9004', draft: 'mine' },
    {
      what: 'the old number, which now belongs to another user',
      person: other,
      number: '1004',
      draft: undefined,
    },
  ]) {
    await page.waitForFunction(() => localStorage['page.userID'])
    person.mobile = `1380000${number.trim()}`
    // Close all pages first. The home page and its three tabs then all notice at the same time that the session has
    // ended.
    await page.goto('about:blank')
    sessions.closeAll(owner.userId)
    const messageShown = page.getByText('请重新登录！').waitFor()
    await page.goto(app.server.address)
    await messageShown
    await expect.poll(() => pages(page)).toEqual(['login-mv'])
    expect(await stored(page, 'token')).toBeUndefined()
    await page.evaluate(`phone.sim.raise('approval')`)

    // While it is unknown who signs in, the sign-in fails, and the drafts are kept.
    app.server.injectFault('userGet', { status: 502 })
    await signIn(page, number)
    await toast(page, '无法连接服务器，请稍后重试')
    expect([await stored(page, 'token'), await stored(page, 'draft')]).toEqual([undefined, 'mine'])
    app.server.injectFault('userGet', undefined)
    await tap(page, '登录')
    await page.getByText('管 理').waitFor()
    expect([await stored(page, 'draft'), await newApprovals(page)], what).toEqual([draft, draft ? 1 : 0])
  }
  // This user has no department, and must not get the other user's.
  await page.waitForFunction(() => localStorage['page.userID'] === 'u-1009')
  expect(await stored(page, 'deptInfo')).toBeUndefined()
  await page.close()
})

test.for(['android', 'iOS'] as const)(
  'the windows of one browser share a session, and close their pages when another user signs in, on %s',
  async (platform) => {
    const page = await app.phone({ platform })
    const other = await page.context().newPage()
    const signInAgain = async (user: string) => {
      await other.goto(`${app.server.address}/?page=login-mv`)
      await signIn(other, user)
      await waitForPage(other, 'main-mv')
    }
    await other.goto(app.server.address)
    await waitForPage(other, 'login-mv')
    await signIn(page, '1001')
    for (const window of [page, other]) await waitForPage(window, 'main-mv')
    await page.waitForFunction(() => localStorage['page.code'] && localStorage['page.userID'])

    // Open pages can still be used after the same user has signed in again, even if the server refuses the old session
    // late.
    await page.goto(`${app.server.address}/?page=components/personal/add-contact`)
    await fill(page, '与乘客证件保持一致', platform)
    await fill(page, '请输入手机号码', '13900000000')
    app.server.injectFault('personAdd', { status: 401, times: 1 })
    const deliver = await delayResponse(page, 'personAdd')
    await tap(page, '保存')
    await page.evaluate(`phone.sim.raise('approval')`)
    await signInAgain('1001')
    await deliver()
    await tap(page, '保存')
    const { contacts } = app.server.world.tables
    await expect.poll(() => contacts.filter(({ contactName }) => contactName === platform).length).toBe(1)
    expect(await newApprovals(page)).toBe(1)

    // A password manager fills in a number before the page fills in the last one.
    await other.addInitScript(() =>
      new MutationObserver((_, observer) => {
        const field = document.querySelector<HTMLInputElement>('[autocomplete=username]')
        if (!field) return
        observer.disconnect()
        field.value = '13800001002'
        field.dispatchEvent(new Event('input'))
      }).observe(document, { childList: true, subtree: true }),
    )
    await other.goto(`${app.server.address}/?page=login-mv`)
    await fill(other, '请输入密码', 'sample-2024')
    await tap(other, '登录')
    await waitForPage(other, 'main-mv')
    await waitForText(page, '其他窗口已登录另一个账号，请重新登录')
    await expect.poll(() => pages(page)).toEqual(['login-mv'])
    expect(await newApprovals(page)).toBe(0)
    await page.context().close()
  },
)

test.for(['android', 'iOS'] as const)(
  'a page that was opened by its address is on top of the home page on %s, also after a sign-in',
  async (platform) => {
    const [address, home] = ['components/personal/contact', 'components/main/main-mv']
    const page = await app.phone({ page: address, platform })
    await waitForPage(page, 'login-mv')
    // The user reloads the page while home is still loading their data.
    app.server.injectFault('userGet', { delay: 2000, times: 1 })
    await signIn(page, '1005')
    await waitForPage(page, home)
    await page.reload()
    await waitForPage(page, address)
    expect(await stored(page, 'userID')).toBe('u-1005')
    await back(page)
    await waitForPage(page, home)
    // The page is closed now, so a reload doesn't open it.
    await page.reload()
    await waitForPage(page, home)

    // The session has expired, and a new release has deleted the user's data: home loads it before the page opens.
    await page.evaluate(() =>
      Object.assign(localStorage, { 'page.token': 'expired', 'phone.records': 'older' }),
    )
    // The link has been forwarded by a messenger, which adds a parameter.
    await page.goto(`${app.server.address}/?page=${address}&from=singlemessage`)
    await waitForPage(page, 'login-mv')
    await signIn(page, '1005')
    await waitForPage(page, address)
    await top(page).getByLabel('返回').click()
    await waitForPage(page, home)
    // The previous entry of the browser's history doesn't name the closed page any more.
    await page.goBack()
    await expect.poll(() => page.evaluate(() => location.search)).toBe('')

    // After signing out, the page doesn't open again.
    await page.goto(`${app.server.address}/?page=${address}`)
    await waitForPage(page, address)
    await back(page)
    await tap(page, '我的')
    await tap(page, '设置')
    await tap(page, '退出登录')
    await page.getByRole('button', { name: '确定' }).click()
    await waitForPage(page, 'login-mv')
    await signIn(page, '1005')
    await page.getByText('管 理').waitFor()
    await page.waitForFunction(() => localStorage['page.code'] && localStorage['page.userID'])
    await waitForPage(page, home)
    await page.close()
  },
)

test('a page that was opened by its address opens only for the same user after a sign-in', async () => {
  const address = 'components/personal/contact'
  const page = await app.phone({ user: '1001', page: address })
  // Let the user's data arrive last, because the page would open then.
  app.server.injectFault('userGet', { delay: 1000 })
  /** Signs a user in, and expects that only home opens, also after it has loaded the user's data. */
  const expectHome = async (user: string) => {
    await waitForPage(page, 'login-mv')
    await signIn(page, user)
    const tagged = `phone.sim.calls.some(({ args }) => args[1] === 'u${user}')`
    await expect.poll(() => page.evaluate(tagged)).toBe(true)
    await nextFrame(page)
    await waitForPage(page, 'main-mv')
    expect(await pages(page)).toEqual(['main-mv'])
  }
  await waitForPage(page, address)
  app.server.world.sessions.closeAll('u-1001')
  await page.reload()
  await expectHome('1005')

  // After a reload, the page doesn't open either. The next user has signed in through another window before.
  await page.reload()
  await waitForPage(page, 'main-mv')
  await page.goto(`${app.server.address}/?page=${address}`)
  await waitForPage(page, address)
  const other = await page.context().newPage()
  await other.goto(`${app.server.address}/?page=login-mv`)
  await signIn(other, '1006')
  await waitForPage(other, 'main-mv')
  await expectHome('1006')
  app.server.injectFault('userGet', undefined)
  await page.context().close()
})

test.for([
  ['forbidden', `Object.defineProperty(window, 'localStorage', { get() { throw new Error('no') } })`],
  ['full', `Storage.prototype.setItem = () => { throw new Error('no') }`],
])('users can sign in even if the browser’s storage is %s', async ([, script]) => {
  const context = await app.browser.newContext(phoneSize)
  await context.addInitScript(script!)
  const page = await context.newPage()
  await page.goto(app.server.address)
  await signIn(page)
  await page.locator('[data-page$=business]').getByText('高级大床房').first().waitFor({ state: 'attached' })
  await context.close()
})

test('the workbench skips orders of an unknown kind, and shows the others', async () => {
  const page = await app.phone({ user: '1002', page: 'components/main/unopen' })
  const items = [{ recordType: '9' }, { recordType: '5', oriCity: '北京', dstCity: '上海' }]
  app.server.injectFault('busineeRecordMy', {
    body: JSON.stringify({ retCode: '200', data: { totalCount: 2, items } }),
  })
  await page.goto(`${app.server.address}/?page=components/main/business`)
  await page.getByText('北京-上海').first().waitFor({ state: 'attached' })
  app.server.injectFault('busineeRecordMy', undefined)
  await page.close()
})

test('the tabs of the home page share a city, and other pages don’t change it', async () => {
  const page = await app.phone({ user: '1002', page: 'components/main/main-mv' })
  const city = (name: string) => page.locator(`[data-page$=${name}]`).getByLabel('选择城市')
  const cities = () => Promise.all(['business', 'manager'].map((name) => city(name).textContent()))
  const pick = async (opener: string, name: string) => {
    await city(opener).click()
    await top(page).getByText(name, { exact: true }).first().click()
    await city(opener).getByText(name).waitFor()
  }
  await pick('business', '广州')
  await expect.poll(cities).toEqual(['广州', '广州'])
  await tap(page, '管 理')
  await pick('manager', '成都')
  await expect.poll(cities).toEqual(['成都', '成都'])

  await tap(page, '公务')
  await tap(page, '餐 饮')
  await waitForPage(page, 'meal/main')
  expect(JSON.parse(await stored(page, 'mealCity'))).toEqual({ name: '成都', code: '510100' })
  // Choosing another city for a meal doesn't change that of the home page.
  await top(page).getByLabel('选择城市').click()
  await tap(page, '上海')
  await top(page).getByLabel('选择城市 上海').waitFor()
  await back(page)
  expect(await cities()).toEqual(['成都', '成都'])
  await page.close()
})

test('the management page shows the numbers of records and tasks, and updates them when it appears', async () => {
  const success = (data: object) => ({ body: JSON.stringify({ retCode: '200', data }) })
  const page = await app.phone({ user: '1001', page: 'components/main/main-mv' })
  const entry = (caption: string) => top(page).locator('.entry', { hasText: caption })
  const clock = top(page).getByRole('timer')

  app.server.injectFault('managerQueryCount', success({ totalCount: 100 }))
  app.server.injectFault('managerAssignCount', success({ totalCount: 99, timeCount: 10_000 }))
  await page.evaluate(`phone.sim.raise('approval')`)
  const mark = top(page).locator('nav .dot')
  await mark.waitFor()
  // The countdown disappears after its ten seconds, so start waiting for it before all others.
  const clockShown = clock.waitFor()
  await tap(page, '管 理')
  await clockShown
  await entry('消费记录').getByText('99+').waitFor()
  await entry('审批授权').getByText('99', { exact: true }).waitFor()
  await clock.waitFor({ state: 'detached' })
  await top(page).getByText('酒店 ￥480').waitFor()

  await tap(page, '管理')
  await mark.waitFor({ state: 'detached' })

  app.server.injectFault('managerQueryCount', undefined)
  app.server.injectFault('managerAssignCount', success({ totalCount: 7, timeCount: 65_000 }))
  await tap(page, '审批授权')
  const now = Date.now()
  await page.clock.setFixedTime(now)
  await top(page).getByLabel('返回').click()
  await entry('审批授权').getByText('7', { exact: true }).waitFor()
  await clock.waitFor()
  // The page reloads the numbers each time the phone wakes up. If that fails, the countdown goes on while the phone
  // sleeps, and doesn't get longer if the phone's clock is set back.
  app.server.injectFault('managerAssignCount', { status: 503 })
  for (const [seconds, text] of [
    [0, '剩余01分04秒'],
    [40, '剩余00分24秒'],
    [-3600, '剩余00分24秒'],
    [-3590, '剩余00分14秒'],
  ] as const) {
    await wakeAt(page, now + seconds * 1000)
    await expect.poll(() => clock.getAttribute('aria-label')).toBe(text)
  }
  app.server.injectFault('managerAssignCount', success({ totalCount: 8, timeCount: 0 }))
  await wakeAt(page, now)
  await entry('审批授权').getByText('8', { exact: true }).waitFor()
  app.server.injectFault('managerAssignCount', undefined)
  await page.close()
})

test('new messages show a dot on both pages, which stays until they are read', async () => {
  const page = await app.phone({ user: '1001', page: 'components/main/main-mv' })
  const dots = (name: string) => page.locator(`[data-page$=${name}]`).getByLabel('消息').locator('img + img')
  await Promise.all(['管 理', '审批授权'].map((text) => page.getByText(text).waitFor({ state: 'attached' })))
  await page.evaluate(`phone.sim.raise('msg')`)
  await Promise.all(['business', 'manager'].map((name) => dots(name).waitFor({ state: 'attached' })))
  await top(page).getByLabel('消息').first().click()
  await page.locator('[data-page$=msg-approval]').waitFor()
  expect([await dots('business').count(), await dots('manager').count()]).toEqual([1, 1])
  await page.close()
})

test('a forgotten password can be reset with an SMS code', async () => {
  const page = await app.phone()
  const expectError = async (message: string) => {
    await tap(page, '提交')
    await page.getByRole('status').getByText(message, { exact: true }).waitFor()
  }
  await fill(page, '请输入密码', 'forgotten')
  await tap(page, '忘记密码 ?')
  await expectError('请输入手机号')
  await fill(page, '请输入您的手机号', '138-0000-1012 ')
  await expectError('请输入短信验证码')
  await fill(page, '请输入短信验证码', '000000')
  // Nothing is left of a pasted password that is too long.
  await fill(page, '请设置登录密码', 'n'.repeat(24))
  await toast(page, '密码长度不能超过20位')
  await expectError('请输入新密码')
  await fill(page, '请设置登录密码', 'short')
  await expectError('请输入6-20位新密码')
  await fill(page, '请设置登录密码', 'a-new-secret')
  await expectError('请先获取短信验证码')

  app.server.injectFault('sendCode', { status: 502, runFirst: true, times: 2 })
  await tap(page, '验证码')
  await toast(page, '结果未知，请稍后重新获取验证码')
  const now = Date.now()
  await page.clock.setFixedTime(now)
  await tap(page, '验证码')
  // The countdown goes on while the phone sleeps.
  for (const [seconds, text] of [
    [0, '验证码(60)'],
    [50, '验证码(10)'],
    [61, '验证码'],
  ] as const) {
    await wakeAt(page, now + seconds * 1000)
    await waitForText(page, text)
  }
  await fill(page, '请输入短信验证码', app.server.world.outbox.at(-1)!.text)
  app.server.injectFault('modifyPwd', { status: 502, runFirst: true, times: 1 })
  await tap(page, '提交')
  await page.getByText('密码修改成功').waitFor()
  await page.getByRole('button', { name: '确定' }).click()
  await page.locator('[data-page$=forget]').waitFor({ state: 'detached' })
  expect(await page.getByPlaceholder('请输入密码').inputValue()).toBe('')
  await signIn(page, '1012', 'a-new-secret')
  await page.getByText('管 理').waitFor()
  await page.close()
})

test('the announcement is shown only if there is no message about a new version', async () => {
  const page = await app.phone({ user: '1002', page: 'components/main/unopen' })
  const { settings } = app.server.world
  onTestFinished(() => void Object.assign(settings, { update: 0, notice: false }))
  const open = () => page.goto(`${app.server.address}/?page=components/main/main-mv`)

  for (const close of [() => page.getByLabel('关闭').click(), () => back(page)]) {
    Object.assign(settings, { update: 1, notice: true })
    await open()
    await page.getByText('新版本2.3.0').waitFor()
    await page.getByText('支持批量审批').waitFor()
    expect(await page.getByText('修复已知问题').count()).toBe(0)
    await close()
    await page.getByText('新版本2.3.0').waitFor({ state: 'detached' })

    Object.assign(settings, { update: 0 })
    // Each request is repeated after a lost response.
    for (const operation of ['getVersion', 'noticeQuery'] as const)
      app.server.injectFault(operation, { status: 502, times: 1 })
    await open()
    await page.frameLocator('iframe').getByText('系统公告').waitFor()
    await page.locator('[inert]', { hasText: '公务' }).waitFor()
    await close()
    await expect.poll(() => page.locator('iframe').count()).toBe(0)
  }
  await page.close()
})
