// Sessions, passwords, SMS codes and mobile numbers.
import { expect, test } from 'vitest'
import { startTestServer, type TestServer } from './test-server'

const phone = '13800001001'
const login = (server: TestServer, loginNo: string, password: string) =>
  server.send('', 'login', { loginNo, password, entry: 'ENT', loginWay: 'app' })

test('a session lasts from the sign-in to the sign-out', async () => {
  const server = startTestServer({ password: 'secret-1' })
  const errors = await Promise.all([login(server, phone, 'wrong'), login(server, '13900000000', 'secret-1')])
  // A wrong password and an unknown number get the same error.
  expect(errors[0]).toEqual(errors[1])
  const { data: token } = await login(server, phone, 'secret-1')
  expect((await server.send(token, 'userGet')).data).toMatchObject({
    userId: 'u-1001',
    temAccountNo: '6200****1001',
  })
  expect(await server.send(token, 'logout')).toMatchObject({ status: 401 })
  expect(await server.send(token, 'userGet')).toMatchObject({ status: 401 })
})

test('a forgotten password is reset with a code for this number and action, once and within five minutes', async () => {
  const server = startTestServer()
  const send = async (loginNo = phone) => {
    server.wait(60)
    const { data: msgKey } = await server.send('', 'sendCode', { action: '2', loginNo })
    return { loginNo, msgKey, msgCode: server.world.outbox.at(-1)!.text }
  }
  const reset = (proof: object) =>
    server.send('', 'modifyPwd', { action: '1', newPassword: 'new-pw', ...proof })
  const error = { retMsg: '验证码错误或已过期' }

  const proof = await send()
  const [same, another] = [
    { action: '2', loginNo: phone },
    { action: '2', loginNo: phone, msgKey: 'x' },
  ]
  expect(await server.send('', 'sendCode', same), 'its response was lost').toMatchObject({
    data: proof.msgKey,
  })
  expect(await server.send('', 'sendCode', another), 'from a page that was opened again').toMatchObject({
    data: proof.msgKey,
  })
  expect(server.world.outbox).toHaveLength(1)
  expect(await reset({ ...proof, loginNo: '13800001002' }), 'another number').toMatchObject(error)
  expect(await reset({ ...proof, msgCode: '' })).toMatchObject(error)
  const change = { newMobile: phone.replace('1001', '9001'), msgKey: proof.msgKey, msgCode: proof.msgCode }
  expect(await server.request('u-1001', 'mobileModify', change), 'another action').toMatchObject(error)
  expect(await reset({ ...proof, newPassword: 'short' })).toMatchObject({ retMsg: '密码长度应为6-20位' })

  const session = (await login(server, phone, 'sample-2024')).data
  expect(await reset(proof)).toMatchObject({ retMsg: '密码修改成功' })
  expect(await server.send(session, 'userGet'), 'earlier sessions').toMatchObject({ status: 401 })
  expect(await login(server, phone, 'sample-2024')).toMatchObject({ retCode: '400' })
  expect(await login(server, phone, 'new-pw')).toMatchObject({ retCode: '200' })
  expect(await reset(proof), 'its response was lost').toMatchObject({ retMsg: '密码修改成功' })
  expect(await reset({ ...proof, newPassword: 'another' }), 'used').toMatchObject(error)
  const resend = { ...another, msgKey: proof.msgKey }
  expect(await server.send('', 'sendCode', resend)).toMatchObject({ retMsg: '请在1分钟之后重试' })

  const last = await send()
  server.wait(300)
  expect(await reset({ ...last, newPassword: 'p'.repeat(20) })).toMatchObject({ retMsg: '密码修改成功' })
  const late = await send()
  server.wait(301)
  expect(await reset(late), 'too late').toMatchObject(error)
  const old = await send()
  await send()
  expect(await reset(old), 'replaced').toMatchObject(error)
  const guessed = await send()
  for (let tries = 0; tries < 5; tries++) await reset({ ...guessed, msgCode: 'x' })
  expect(await reset(guessed), 'guessed at too often').toMatchObject(error)
})

test('a new mobile number must be unused, and needs a code that was sent to it', async () => {
  const server = startTestServer()
  expect(await server.request('u-1001', 'sendCode', { action: '5', loginNo: '13800001002' })).toMatchObject({
    retMsg: '该手机号已被使用',
  })
  const newMobile = '13800009001'
  const msgKey = await server.requestData('u-1001', 'sendCode', { action: '5', loginNo: newMobile })
  const msgCode = server.world.outbox.at(-1)!.text
  // The change ends the session, but a retry gets the same response.
  for (const time of ['first', 'again'])
    expect(
      await server.request('u-1001', 'mobileModify', { newMobile, msgKey, msgCode }),
      time,
    ).toMatchObject({
      retCode: '200',
    })
  expect(await server.request('u-1001', 'mobileModify', { newMobile }), 'signed out').toMatchObject({
    status: 401,
  })
  expect(await login(server, newMobile, 'sample-2024')).toMatchObject({ retCode: '200' })
  expect(await login(server, phone, 'sample-2024')).toMatchObject({ retCode: '400' })
})

test('a bank card number can be saved as it was masked, or in full', async () => {
  const server = startTestServer()
  const card = () => server.world.org.staff('u-1001')?.temAccountNo
  const cardNumber = card()
  const profile = await server.requestData('u-1001', 'userGet')
  const { temAccountNo: masked } = profile
  const save = async (temAccountNo: string) =>
    (await server.request('u-1001', 'userUpdate', { ...profile, temAccountNo })).retCode
  expect([await save(masked), card()]).toEqual(['200', cardNumber])
  expect([await save(masked.replace(/.$/, '9')), card()]).toEqual(['400', cardNumber])
  expect([await save('6200999999991001'), card()]).toEqual(['200', '6200999999991001'])
})
