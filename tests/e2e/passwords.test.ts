// Changing passwords and the mobile number, for which users have to prove their identity.
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import type { OperationName } from '#domain/operations'
import { useApp } from '../use-app'
import { fill, press, tap, toast, top, waitForPage, waitForText } from '../user'

const app = useApp()

/** The server handles the next requests, but the responses are lost. */
const loseResponse = (operation: OperationName, times = 1) =>
  app.server.injectFault(operation, { status: 502, runFirst: true, times })
const lastCode = () => app.server.world.outbox.at(-1)!
async function signIn(page: Page, loginNo: string, password: string) {
  await fill(page, '请输入您的手机号', loginNo)
  await fill(page, '请输入密码', password)
  await tap(page, '登录')
}
/** Signs in on the sign-in page, then opens another page, which needs the mobile number that was typed. */
async function openAs(user: string, address: string) {
  const page = await app.phone()
  await signIn(page, `1380000${user}`, 'sample-2024')
  await page.getByText('管 理').waitFor()
  await page.goto(`${app.server.address}/?page=components/${address}`)
  return page
}

/** Returns the letters in the captcha's picture. */
const readCaptcha = async (page: Page) => {
  const address = (await top(page).getByLabel('换一张').getAttribute('src'))!
  const drawing = Buffer.from(address.split(',')[1]!, 'base64').toString()
  return [...drawing.matchAll(/<text[^>]*>(.)</g)].map(([, letter]) => letter).join('')
}

test('a forgotten payment password can be reset during a payment', async () => {
  const page = await openAs('1001', 'meal/main')
  await top(page).getByLabel('扫码支付').click()
  await page.getByLabel('二维码内容').fill('PAY-M001')
  await press(page, '确定')
  await fill(page, '0.00', '10')
  await tap(page, '确定支付')
  // The captcha's picture is lost at first. The button for the SMS code loads it again, but only once while it is slow,
  // and sends no letters without their picture.
  app.server.injectFault('captchaGet', { status: 502, times: 1 })
  const requests: string[] = []
  page.on('request', (request) => requests.push(...(/captcha.get|send_code/.exec(request.url()) ?? [])))
  const lost = page.waitForResponse('**/captcha/get')
  await press(page, '忘记密码')
  await lost
  app.server.injectFault('captchaGet', { delay: 2000 })
  for (let taps = 0; taps < 2; taps++) {
    await fill(page, '请输入图形验证码', 'abcd')
    await tap(page, '验证码')
  }
  await toast(page, '请输入图形验证码')
  await expect.poll(() => readCaptcha(page)).toHaveLength(4)
  expect(requests).toEqual(['captcha/get', 'captcha/get'])
  app.server.injectFault('captchaGet', undefined)
  await fill(page, '请输入图形验证码', ` ${await readCaptcha(page)} `)
  await tap(page, '提交')
  await toast(page, '请输入短信验证码')
  loseResponse('sendCode')
  await tap(page, '验证码')
  await toast(page, '验证码已发送')
  await top(page).getByText('验证码(').click()
  await toast(page, '请在1分钟之后重试')
  await fill(page, '请输入短信验证码', lastCode().text)
  await fill(page, '请设置新支付密码', '12345')
  await tap(page, '提交')
  await toast(page, '请输入6位新密码')
  await fill(page, '请设置新支付密码', 'pay-77')
  loseResponse('payChange')
  await tap(page, '提交')
  await toast(page, '设置成功')

  for (const [password, outcome] of [
    ['246810', '支付密码错误'],
    ['pay-77', '支付成功'],
  ] as const) {
    await tap(page, '确定支付')
    await page.getByLabel('支付密码', { exact: true }).fill(password)
    await page.getByText(outcome).first().waitFor()
  }
  await page.close()
})

test('changing the sign-in password ends the session, and the new one works', async () => {
  const page = await openAs('1012', 'personal/change')
  await fill(page, '请输入原始密码', 'wrong-one')
  await top(page).getByPlaceholder('请输入新的密码').pressSequentially('n'.repeat(21))
  await toast(page, '新密码长度不能超过20位')
  // The first 20 characters are left, so the password mustn't be saved.
  await fill(page, '请再次输入新密码', 'n'.repeat(21))
  await tap(page, '完成')
  await toast(page, '请再次确认重复密码')
  await fill(page, '请输入新的密码', 'brand-new')
  await fill(page, '请再次输入新密码', 'brand-new')
  await tap(page, '完成')
  await toast(page, '原密码错误')
  await fill(page, '请输入原始密码', 'sample-2024')
  loseResponse('modifyPwd', 2)
  await tap(page, '完成')
  await toast(page, '结果未知，请保持内容不变，再提交一次')
  await tap(page, '完成')
  await page.getByText('密码修改成功，请重新登录。').waitFor()
  await press(page, '确定')
  await waitForPage(page, 'login-mv')
  await signIn(page, '13800001012', 'brand-new')
  await page.getByText('管 理').waitFor()
  await page.close()
})

test('browsers can tell the sign-in password from the payment password and SMS codes', async () => {
  const page = await app.phone({ user: '1001' })
  const code = 'one-time-code'
  // Firefox doesn't know "one-time-code".
  const secret = expect.stringMatching(/^(one-time-code|new-password)$/) as string
  for (const [address, fields] of [
    ['login/forget', ['username', code, 'new-password']],
    ['personal/change', ['current-password', 'new-password', 'new-password']],
    ['personal/pay-change', [secret, secret, secret]],
    ['personal/pay-forget', ['off', 'off', code, secret]],
  ] as const) {
    await page.goto(`${app.server.address}/?page=components/${address}`)
    await waitForPage(page, address)
    const found = () =>
      top(page)
        .locator('input')
        .evaluateAll((inputs) => inputs.map((input) => input.getAttribute('autocomplete')))
    await expect.poll(found, { message: address }).toEqual(fields)
  }
  await page.close()
})

test('the captcha is replaced if the response to a request for an SMS code is lost', async () => {
  const page = await openAs('1011', 'personal/pay-forget')
  await expect.poll(() => readCaptcha(page)).toHaveLength(4)
  const first = await readCaptcha(page)
  await fill(page, '请输入图形验证码', first)
  loseResponse('sendCode', 2)
  await tap(page, '验证码')
  await toast(page, '结果未知，请稍后重新获取验证码')
  await expect.poll(() => readCaptcha(page)).not.toBe(first)
  await expect.poll(() => top(page).getByPlaceholder('请输入图形验证码').inputValue()).toBe('')
  await page.close()
})

test('a code stays valid if the page is reloaded and the code requested again within a minute', async () => {
  const page = await openAs('1014', 'personal/change-phone?phone=13800001014')
  const sent = () => app.server.world.outbox.length
  const before = sent()
  const requestCode = async () => {
    await fill(page, '新手机号', '13900000014')
    await tap(page, '获取短信验证码')
    await toast(page, '验证码已发送')
  }
  await requestCode()
  await page.reload()
  await requestCode()
  expect(sent()).toBe(before + 1)
  await fill(page, '验证码', lastCode().text)
  await tap(page, '完成')
  await waitForPage(page, 'login-mv')
  await page.close()
})

test('each window has a captcha and an SMS code of its own', async () => {
  const page = await openAs('1015', 'personal/pay-forget')
  await expect.poll(() => readCaptcha(page)).toHaveLength(4)
  const other = await page.context().newPage()
  await other.goto(page.url())
  await expect.poll(() => readCaptcha(other)).toHaveLength(4)

  await fill(page, '请输入图形验证码', await readCaptcha(page))
  await tap(page, '验证码')
  await toast(page, '验证码已发送')
  await fill(page, '请输入短信验证码', lastCode().text)
  await fill(page, '请设置新支付密码', 'pay-15')
  // The other window stores the key of another code.
  await other.evaluate(() => (localStorage['page.paymsgKey'] = 'of-another-code'))
  await tap(page, '提交')
  await toast(page, '设置成功')

  // With the old payment password no code is needed to set a new one.
  for (const [before, next] of [
    ['pay-15', 'pay-16'],
    ['pay-16', 'pay-17'],
  ] as const) {
    await page.goto(`${app.server.address}/?page=components/personal/pay-change`)
    await fill(page, '请输入原始密码', before)
    await fill(page, '请输入6位新密码', next)
    await fill(page, '请再次输入新密码', next)
    await tap(page, '完成')
    await toast(page, '修改成功')
  }
  await page.context().close()
})

test('a code is valid only for the number to which it was sent', async () => {
  const page = await openAs('1013', 'personal/change-phone?phone=13800001013')
  const owner = () => app.server.world.org.staff('u-1013')?.mobile
  await waitForText(page, '当前手机号:13800001013')
  await fill(page, '新手机号', '13900000077')
  await tap(page, '完成')
  await toast(page, '请先获取短信验证码')
  await tap(page, '获取短信验证码')
  await toast(page, '验证码已发送')
  await fill(page, '验证码', lastCode().text)

  await fill(page, '新手机号', '13900000078')
  await tap(page, '完成')
  await toast(page, '验证码错误或已过期')
  expect(owner()).toBe('13800001013')

  await fill(page, '新手机号', '13900000077')
  await page.evaluate(() => (localStorage['page.draft'] = 'mine'))
  loseResponse('mobileModify')
  await tap(page, '完成')
  await toast(page, '修改成功')
  await waitForPage(page, 'login-mv')
  expect(owner()).toBe('13900000077')
  await expect.poll(() => top(page).getByPlaceholder('请输入您的手机号').inputValue()).toBe('13900000077')
  await fill(page, '请输入密码', 'sample-2024')
  await tap(page, '登录')
  await page.getByText('管 理').waitFor()
  expect(
    await page.evaluate(() => localStorage['page.draft']),
    'the user is the same, so drafts are kept',
  ).toBe('mine')
  await page.close()
})
