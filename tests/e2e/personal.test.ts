// The user's profile, contacts and invoice titles, and signing out, which deletes the user's data.
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { IdentityType, Sex } from '#domain/codes/people'
import { QuotaState } from '#domain/codes/quotas'
import { pageErrors } from '../browser'
import { useApp } from '../use-app'
import {
  back,
  choose,
  fill,
  nextFrame,
  pick,
  press,
  simulate,
  tap,
  toast,
  top,
  valuesOf,
  waitForIdle,
  waitForPage,
  waitForText,
} from '../user'

const app = useApp()

const stored = (page: Page) =>
  page.evaluate(() => Object.keys(localStorage).filter((key) => key.startsWith('page.')))
/** Presses a row until its menu opens. */
async function longPress(page: Page, text: string) {
  await waitForIdle(page)
  await top(page).getByText(text).click({ delay: 700 })
}

test('a profile is completed, and its completeness rises', async () => {
  const page = await app.phone({ user: '1009', page: 'components/main/main-mv' })
  const errors = pageErrors(page)
  await tap(page, '我的')
  await waitForText(page, '已认证50%')
  await tap(page, '请完善个人信息，以便使用预订报销等功能！')

  await pick(page, '便于预订机票及保险')
  await fill(page, '证件号码', '110101199003071224')
  await fill(page, '便于收取报销款', '6200000000001009')
  await tap(page, '请选择')
  // The results of one search must not appear as those of the next one.
  await fill(page, '搜索', '示例银行')
  await waitForText(page, '示例银行上海分行营业部')
  app.server.injectFault('cnapsQuery', { status: 502, times: 1 })
  await fill(page, '搜索', '样板银行')
  await waitForText(page, '加载失败，点击重试')
  errors.length = 0
  await fill(page, '搜索', '样板银行上海')
  await tap(page, '样板银行上海分行营业部')
  await tap(page, '保存')
  await toast(page, '请输入正确的邮箱！')
  await fill(page, '便于收取报销单据', 'he＠example.com ')

  // Neither an error nor a lost response clears the form.
  app.server.injectFault('userUpdate', { status: 502, times: 2 })
  await tap(page, '保存')
  await toast(page, '结果未知，请再保存一次')
  await expect.poll(() => top(page).getByPlaceholder('便于收取报销单据').inputValue()).toBe('he@example.com')
  errors.length = 0
  await tap(page, '保存')
  await toast(page, '修改成功')
  await waitForText(page, '已认证100%')
  expect(app.server.world.org.staff('u-1009')).toMatchObject({
    documentType: IdentityType.card,
    idCard: '110101199003071224',
    sex: Sex.female,
    birthday: '1990-03-07',
    temAccountNo: '6200000000001009',
    temAccountOpenBank: '样板银行上海分行营业部',
    temCnapsNo: '900000000008',
    email: 'he@example.com',
  })
  await page.close()
  expect(errors).toEqual([])
})

test('the profile can be saved after the bank card was changed in another window', async () => {
  const page = await app.phone({ user: '1001', page: 'components/personal/my-info' })
  const staff = app.server.world.org.staff('u-1001')!
  const card = top(page).getByPlaceholder('便于收取报销款')
  await expect.poll(() => card.inputValue()).toBe('6200****1001')
  staff.temAccountNo = '6200000000007777'
  await fill(page, '便于收取报销单据', 'zhang@example.com')
  await pick(page, '身份证', '护照')
  await fill(page, '证件号码', 'e 0000-1001')
  await pick(page, '男', '女')
  // A picker starts at the chosen value, and closing it changes nothing.
  await pick(page, '女')
  const { birthday } = staff
  await tap(page, birthday)
  await choose(page, '1980年')
  await back(page)
  await tap(page, '保存')
  await toast(page, '银行卡号已变动，请核对后再保存')
  await expect.poll(() => card.inputValue()).toBe('6200****7777')
  await tap(page, '保存')
  await toast(page, '修改成功')
  expect(staff).toMatchObject({
    temAccountNo: '6200000000007777',
    email: 'zhang@example.com',
    documentType: IdentityType.passport,
    idCard: 'E00001001',
    sex: Sex.female,
    birthday,
  })
  await page.close()
})

test('contacts can be searched, found by their letter, added, changed and deleted', async () => {
  const page = await app.phone({ user: '1001', page: 'components/personal/contact' })
  const errors = pageErrors(page)
  await waitForText(page, '安雨桐')
  await fill(page, '搜索', '张')
  await waitForText(page, '张文静')
  await fill(page, '搜索', '无此人')
  await waitForText(page, '按条件筛选时没查到数据~')
  await top(page).getByLabel('清除').click()
  await waitForText(page, '安雨桐')

  await top(page).getByRole('navigation').getByText('F', { exact: true }).click()
  const blue = 'rgb(19, 178, 255)'
  await expect
    .poll(() =>
      top(page)
        .getByText('范思远')
        .evaluate((name) => getComputedStyle(name).color),
    )
    .toBe(blue)

  await page.evaluate(
    (data) =>
      (window as unknown as { phone: { sim: { answer(...args: unknown[]): void } } }).phone.sim.answer(
        'contact.get',
        { result: 'success', data },
      ),
    [
      { id: '1', contactName: '阿姨', contactMobile: '+8613900000001', note: 'mine' },
      { id: '2', contactName: '前台', contactMobile: '010-12345678', note: '' },
    ],
  )
  await top(page).locator('header .action').click()
  await tap(page, '通讯录逐一导入')
  await toast(page, '添加成功')
  await page.getByText('前台没有手机号码，未添加').waitFor()
  await press(page, '确定')
  for (const [prompt, text] of [
    ['请输入手机号码', '139 0000 0002'],
    ['与乘客证件保持一致', '阿姑'],
  ] as const) {
    await tap(page, '阿姨')
    await fill(page, prompt, text)
    await back(page)
    await page.getByText('是否要保存联系人信息?').waitFor()
    await press(page, '确定')
    await waitForText(page, '安雨桐')
  }
  const saved = () => app.server.world.tables.contacts.filter(({ contactName }) => contactName === '阿姑')
  expect(saved()).toMatchObject([{ contactMobile: '13900000002' }])

  await longPress(page, '阿姑')
  await tap(page, '删除')
  await press(page, '取消')
  expect(saved()).toHaveLength(1)
  await longPress(page, '阿姑')
  await tap(page, '删除')
  await press(page, '确定')
  await toast(page, '删除成功')
  expect(saved()).toHaveLength(0)
  await expect.poll(() => top(page).getByText('阿姑').count()).toBe(0)

  await page.goto(`${app.server.address}/?page=components/personal/contact?from=1`)
  await tap(page, '白子涵')
  await waitForPage(page, 'main-mv')
  await page.close()
  expect(errors).toEqual([])
})

test('an invoice title keeps the fields that its form doesn’t show', async () => {
  const titles = app.server.world.tables.titles
  Object.assign(
    titles.find(({ infoId }) => infoId === 'IT1003')!,
    { entLogo: 'logo', taxRemarks: 'first floor' },
  )
  titles.find(({ entName }) => entName === '示例科技有限公司')!.taxBankName = ''
  const page = await app.phone({ user: '1001', page: 'components/personal/my-card' })
  await page.context().grantPermissions(['clipboard-read', 'clipboard-write'])
  const errors = pageErrors(page)

  await top(page).getByText('示例科技有限公司').click()
  await tap(page, '010-00001001')
  await toast(page, '已复制到剪切板')
  await tap(page, '开户银行')
  await nextFrame(page)
  const copied = await page.evaluate('navigator.clipboard.readText()')
  expect(copied, 'a tap on an empty field copies nothing').toBe('010-00001001')
  expect(await top(page).getByText('保存').count(), 'the user’s own company can only be copied').toBe(0)
  await back(page)

  await top(page).getByText('样板会展有限公司').click()
  await fill(page, '公司名称', '长'.repeat(41))
  await toast(page, '公司名称不能超过40个字')
  await fill(page, '公司名称', '样板展览有限公司')
  await fill(page, '请输入公司纳税人识别号', '９１９９ 9999ｍａ')
  await fill(page, '请输入公司税务登记电话', '138 0000 0000')
  await tap(page, '保存')
  await toast(page, '修改成功')
  await top(page).getByText('样板展览有限公司').waitFor()
  expect(titles.find(({ infoId }) => infoId === 'IT1003')).toMatchObject({
    entLogo: 'logo',
    taxRemarks: 'first floor',
    taxNo: '91999999MA',
    taxTel: '13800000000',
  })

  await longPress(page, '样板展览有限公司')
  await tap(page, '删除')
  await press(page, '确定')
  await toast(page, '删除成功')
  await top(page).getByText('样板传媒有限公司').waitFor()
  await expect.poll(() => top(page).getByText('样板展览有限公司').count()).toBe(0)
  await page.close()
  expect(errors).toEqual([])
})

test('a failed copy is not shown as copied', async () => {
  const page = await app.phone({ user: '1001', page: 'components/personal/my-card' })
  await page.context().grantPermissions(['clipboard-read'])
  await page.evaluate(`navigator.clipboard.writeText = async () => { throw new Error('closed') }`)
  await top(page).getByText('示例科技有限公司').click()
  await tap(page, '010-00001001')
  await toast(page, '已复制到剪切板')
  expect(await page.evaluate('navigator.clipboard.readText()')).toBe('010-00001001')

  await page.evaluate('document.execCommand = () => false')
  await tap(page, '010-00001001')
  await toast(page, '无法复制到剪切板')
  await page.close()
})

test.for(['android', 'iOS'] as const)(
  'signing out leaves no data for the next user, on %s',
  async (platform) => {
    const page = await app.phone({ platform })
    const signIn = async (user: string) => {
      await fill(page, '请输入您的手机号', user)
      await fill(page, '请输入密码', 'sample-2024')
      await tap(page, '登录')
      await tap(page, '我的')
    }
    await signIn('13800001001')
    await waitForText(page, '张三')
    await page.waitForFunction(() => localStorage['page.code'] && localStorage['page.userAllInfo'])
    await tap(page, '设置')
    await tap(page, '退出登录')
    await press(page, '取消')

    await simulate(page, { online: false })
    await tap(page, '退出登录')
    await press(page, '确定')
    await toast(page, '无法连接服务器，请稍后重试')
    await simulate(page, { online: true })
    await tap(page, '退出登录')
    await press(page, '确定')
    await waitForPage(page, 'login-mv')
    await expect.poll(() => page.locator('.sheet').count()).toBe(1)
    await expect
      .poll(async () => (await stored(page)).sort())
      .toEqual(['page.code', 'page.loginNo', 'page.loginParams'])
    expect(
      await page.evaluate(`phone.sim.calls.findLast(({ name }) => name === 'tagalias.setTagAndAlias').args`),
    ).toEqual([[], ''])
    await expect
      .poll(() => page.title(), { message: 'the title has no count of messages' })
      .toBe('登录 - 商旅费控')

    await signIn('13800001002')
    await waitForText(page, '李四')
    expect(await page.getByText('张三').count()).toBe(0)
    await page.close()
  },
)

test('after rejecting a quota request its page stays open, without the buttons', async () => {
  // A server may not send the applicant.
  const request = { applyNo: 'Q20240201', applyQuota: 80, remark: '客户现场支持', state: QuotaState.open }
  const body = JSON.stringify({ retCode: '200', data: request })
  app.server.injectFault('quotaApproval', { body, times: 1 })
  const page = await app.phone({
    user: '1001',
    page: 'components/personal/quota-approval?no=Q20240201&role=0&from=1&index=0&taskId=KQ20240201-1',
  })
  await expect.poll(valuesOf(page, '目标额度')).toEqual([80])
  await tap(page, '驳回')
  await press(page, '确定')
  await expect.poll(() => top(page).getByText('同意', { exact: true }).count()).toBe(0)
  await waitForText(page, '客户现场支持')
  expect(app.server.world.tables.quotaRequests.find(({ applyNo }) => applyNo === 'Q20240201')?.state).toBe(
    '3',
  )
  // The buttons stay hidden if the steps of the approval can't be loaded.
  app.server.injectFault('approvalHistory', { status: 502, times: 1 })
  await page.reload()
  await waitForText(page, '客户现场支持')
  await page.waitForLoadState('networkidle')
  expect(await top(page).getByText('同意', { exact: true }).count()).toBe(0)
  await page.close()
})

test('a page that scrolls while it is covered doesn’t change the colour of an iPhone’s status bar', async () => {
  const page = await app.phone({ user: '1001', platform: 'iOS' })
  // Low enough for the page 我的 to scroll.
  await page.setViewportSize({ width: 375, height: 500 })
  await tap(page, '我的')
  const light = page.locator('.strip.light')
  await light.waitFor()
  const list = page.locator('[data-page$="personal/main"] .scroller').first()
  await list.evaluate((scroller) => (scroller.scrollTop = 100))
  await light.waitFor({ state: 'detached' })
  await tap(page, '设置')
  await waitForPage(page, 'my-settings')
  await list.evaluate((scroller) => (scroller.scrollTop = 0))
  await nextFrame(page)
  expect(await light.count()).toBe(0)
  await page.close()
})

test('radio buttons can be reached with Tab, and chosen with the keyboard', async () => {
  const page = await app.phone({ user: '1001', page: 'components/personal/edit' })
  const chosen = () => top(page).getByRole('radio', { checked: true }).innerText()
  await top(page).getByPlaceholder('用户昵称').focus()
  for (const [keys, sex] of [
    [['Tab', 'Tab', ' '], '女'],
    [['Shift+Tab', 'Enter'], '男'],
  ] as const) {
    for (const key of keys) await page.keyboard.press(key)
    await expect.poll(chosen).toBe(sex)
  }
  await page.close()
})
