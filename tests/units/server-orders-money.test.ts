// Travel standards, payments by code, quotas for meals, contacts, and repeated requests.
import { expect, test } from 'vitest'
import type { OperationName } from '#domain/operations'
import { firstLetter } from '../../server/contacts'
import { idempotent, retryWindow } from '../../server/numbers'
import type { HandlerRequest } from '../../server/operations'
import { verdict, type BookingItem } from '../../server/standards'
import { startTestServer } from './test-server'

test('the travel standard depends on person, cabin, fare and hotel price', () => {
  const flight = (planeSpace: string, price?: number): BookingItem => ({ reimItem: '11', planeSpace, price })
  const night = (cityCode: string, price?: number): BookingItem => ({ reimItem: '30', cityCode, price })
  const cases: [string, BookingItem, 'within' | 'reason' | 'refused'][] = [
    ['u-1001', flight('8.5折经济舱'), 'within'],
    ['u-1001', flight('商务舱', 1500), 'within'],
    ['u-1001', flight('商务舱', 1501), 'reason'],
    ['u-1001', flight('头等舱'), 'reason'],
    ['u-1001', flight('', 2500), 'reason'],
    ['u-1001', flight('', 2501), 'refused'],
    ['u-1002', flight('头等舱', 9000), 'within'],
    ['u-1006', flight(''), 'reason'],
    ['u-1007', flight(''), 'refused'],
    ['u-1001', night('0101', 500), 'within'],
    ['u-1001', night('110100', 501), 'reason'],
    ['u-1001', night('0101', 750), 'reason'],
    ['u-1001', night('0101', 750.01), 'refused'],
    ['u-1001', night('1801', 401), 'reason'],
    ['u-1001', night('3205', 301), 'reason'],
    ['u-1001', night('0101'), 'within'],
    ['u-1002', night('0101', 900), 'within'],
    ['u-1002', night('0101', 5000), 'reason'],
    ['u-1007', night('0101', 100), 'refused'],
  ]
  for (const [userId, item, expected] of cases) {
    const { overProf, needReason } = verdict(userId, item)
    const result = overProf ? (needReason ? 'reason' : 'refused') : 'within'
    expect(result, `${userId} ${JSON.stringify(item)}`).toBe(expected)
  }
})

test('a bill is paid if all fields are right, once, and reduces the quota', async () => {
  const server = startTestServer()
  const user = 'u-1001'
  const pay = (fields: object = {}) =>
    server.request(user, 'qrcodePay', {
      qrCode: 'PAY-M001',
      billAmount: 10,
      payAmount: 8.5,
      payPassword: '246810',
      ...fields,
    })
  expect(await server.request(user, 'payQrcodeQuery', ' PAY-M001\n')).toMatchObject({
    data: { zwbmkPosDiscount: 0.85 },
  })
  expect(await server.request(user, 'payQrcodeQuery', '{"a":')).toMatchObject({ retMsg: '无效的收款码' })
  const { balance } = await server.requestData(user, 'costMy')
  expect(balance).toBe(1685.48)
  const refused: [object, string][] = [
    [{ qrCode: 'PAY-M009' }, '无效的收款码'],
    [{ billAmount: 0, payAmount: 0 }, '请输入正确的金额'],
    [{ billAmount: 10.001 }, '请输入正确的金额'],
    [{ payAmount: 8.4 }, '实付金额已变动，请核对后再支付'],
    [{ billAmount: 2000, payAmount: 1700 }, '可用额度不足'],
    [{ payPassword: '000000' }, '支付密码错误'],
  ]
  for (const [fields, retMsg] of refused) expect(await pay(fields)).toMatchObject({ retCode: '400', retMsg })
  // The network may repeat a payment, and a typed code may end with a space.
  const responses = await Promise.all(Array.from({ length: 12 }, () => pay({ qrCode: 'PAY-M001 ' })))
  const { data } = responses[0]!
  expect(new Set(responses.map((response) => response.data?.orderId))).toEqual(new Set([data.orderId]))
  expect((await server.requestData(user, 'mealOrderQuery')).items[0]).toMatchObject({
    orderNo: data.orderId,
    recordAmount: 8.5,
  })
  expect(await server.requestData(user, 'mealDetail', { orderNo: data.orderId })).toMatchObject({
    billAmount: 10,
  })
  expect((await server.requestData(user, 'quotaQuery')).items[0]).toMatchObject({
    detailAmount: 8.5,
    detailDir: 'D',
  })
  expect((await server.requestData(user, 'costMy')).balance).toBe(1676.98)

  // Five wrong passwords block payments for ten minutes, also if they come at the same time.
  const tries = await Promise.all(Array.from({ length: 8 }, (_, at) => pay({ payPassword: `00000${at}` })))
  expect(tries.filter(({ retMsg }) => retMsg === '支付密码错误')).toHaveLength(5)
  expect(await pay()).toMatchObject({ retMsg: '支付密码错误次数过多，请稍后再试' })
  server.wait(600)
  const again = await pay()
  server.wait(60)
  expect((await pay()).data.orderId, 'the same lunch for a colleague').not.toBe(again.data.orderId)
  server.wait(60)
  const change = { action: '2', oldPassword: '246810', newPassword: 'abc123' }
  expect(await server.request(user, 'payChange', change)).toMatchObject({ retMsg: '修改成功' })
  expect(await pay()).toMatchObject({ retMsg: '支付密码错误' })
  expect(await pay({ payPassword: 'abc123' })).toMatchObject({ retCode: '200' })

  // A repeated change isn't a wrong password. After the password was changed back, the same change is a new one.
  const back = { action: '2', oldPassword: 'abc123', newPassword: '246810' }
  for (const sent of [...Array.from({ length: 6 }, () => change), back, change, back])
    expect(await server.request(user, 'payChange', sent)).toMatchObject({ retMsg: '修改成功' })
  // With the discount the bill is exactly the rest of the quota.
  const payAmount = (await server.requestData(user, 'costMy')).balance
  const billAmount = Number((payAmount / 0.85).toFixed(2))
  expect(await pay({ billAmount, payAmount })).toMatchObject({ retCode: '200' })
})

test('an equal request is a retry until shortly after the first response, then a new one', async () => {
  const server = startTestServer()
  const user = 'u-1001'
  const payment = { qrCode: 'PAY-M001', billAmount: 10, payAmount: 8.5, payPassword: '246810' }
  const record = { reimItem: '20', reimAmount: 23, lineDate: '2024-05-18', retinues: [{ userId: user }] }
  const trip = [{ tripDir: '1', tripMethod: '1', startTime: '2024-05-28' }]
  const { tables } = server.world
  const requests: [OperationName, object, () => readonly unknown[]][] = [
    ['qrcodePay', payment, () => tables.meals],
    ['reimLineAdd', record, () => tables.lines],
    ['travelAddTrip', trip, () => tables.trips],
  ]
  for (const [name, form, rows] of requests) {
    const before = rows().length
    await Promise.all(Array.from({ length: 12 }, () => server.requestData(user, name, form)))
    expect(rows().length, `${name} twelve times at once`).toBe(before + 1)
    for (const count of [2, 3]) {
      server.wait(4)
      await server.requestData(user, name, form)
      expect(rows().length, `${name} four seconds later`).toBe(before + count)
    }
  }

  // The time counts from the first response, however late it comes.
  let time = 0
  let respond: (value: number) => void
  const handle = idempotent(() => new Promise<number>((resolve) => (respond = resolve)), retryWindow)
  const send = () => handle({ sessionUserId: user, token: '', text: '', now: () => time } as HandlerRequest)
  const first = send()
  time = 30_000
  const second = send()
  respond!(1)
  expect(await Promise.all([first, second])).toEqual([1, 1])
  time += 1999
  expect(await send()).toBe(1)
  time += 1
  const third = send()
  respond!(2)
  expect(await third).toBe(2)
})

test('a request that failed runs again, even if another one was sent before its response', async () => {
  const failures: ((reason: string) => void)[] = []
  const handle = idempotent(() => new Promise((_, reject) => failures.push(reject)))
  const send = (text: string) =>
    handle({ sessionUserId: 'u-1001', token: '', text, now: () => 0 } as HandlerRequest)
  const responses = [send('A'), send('B')]
  failures[0]!('A refused')
  await expect(responses[0]).rejects.toBe('A refused')
  failures[1]!('B refused')
  await expect(responses[1]).rejects.toBe('B refused')
  void send('A').catch(() => {})
  expect(failures).toHaveLength(3)
})

test('a quota is requested, granted by the chosen approver and then valid until its last day', async () => {
  const server = startTestServer()
  const user = 'u-1014'
  const approvers = await server.requestData(user, 'quotaApplyQuery')
  expect(approvers.map(({ userId }) => userId)).toEqual(['u-1001', 'u-1002'])
  const request = {
    applyNo: await server.requestData(user, 'serialnoGet'),
    targetQuota: '1500.50',
    approverId: 'u-1002',
    quotaEndDate: '2024-05-20',
    remark: '加班',
  }
  const wrong = [
    { targetQuota: '0' },
    { targetQuota: '1.234' },
    { quotaEndDate: '2024-05-19' },
    { approverId: 'u-1003' },
  ]
  for (const fields of wrong)
    expect(await server.request(user, 'quotaApply', { ...request, ...fields })).toMatchObject({
      retCode: '400',
    })
  await server.requestData(user, 'quotaApply', request)
  const detail = { applyNo: request.applyNo }
  expect(await server.requestData('u-1002', 'quotaApproval', detail)).toMatchObject({
    state: '1',
    applyQuota: 1500.5,
  })
  await server.requestData('u-1002', 'workflowApproval', { ...detail, attitude: 1, attitudeDesc: '' })
  expect(await server.requestData(user, 'quotaApproval', detail)).toMatchObject({ state: '2' })
  expect(await server.requestData(user, 'costMy')).toMatchObject({ quota: 1500.5, balance: 1000 })
  server.wait(24 * 3600)
  expect(await server.requestData(user, 'costMy')).toMatchObject({ quota: 1000 })

  // An application whose last day has passed can only be rejected.
  server.wait(30 * 24 * 3600)
  const decide = (attitude: 0 | 1) =>
    server.request('u-1002', 'workflowApproval', { applyNo: 'Q20240101', attitude, attitudeDesc: '' })
  expect(await decide(1)).toMatchObject({ retMsg: '额度有效期已过，不能同意' })
  expect(await decide(0)).toMatchObject({ retCode: '200' })
})

test('contacts are sorted by the first letter of their name', async () => {
  const letters = { 安: 'A', 赵: 'Z', 秦: 'Q', 杨: 'Y', 欧: 'O', bob: 'B', ' 李': 'L', '1': '#', '': '#' }
  for (const [name, letter] of Object.entries(letters)) expect(firstLetter(name), name).toBe(letter)

  const server = startTestServer()
  const user = 'u-1014'
  const add = (contacts: object[]) => server.request(user, 'personAdd', contacts)
  const wrong = [
    { contactName: '\u202A赵一', contactMobile: '138 0000-1111' },
    { contactName: '钱二', contactMobile: '1' },
  ]
  expect(await add(wrong)).toMatchObject({ retMsg: '手机号码格式不正确' })
  expect((await server.requestData(user, 'personQuery')).totalCount, 'all or nothing').toBe(0)
  await add([...wrong.slice(0, 1), { contactName: '7号', contactMobile: '13800001112' }])
  await add([{ contactName: 'Amy', contactMobile: '13800001113' }])
  const { items } = await server.requestData(user, 'personQuery')
  expect(items.map(({ contactName }) => contactName)).toEqual(['Amy', '赵一', '7号'])
  expect(items[1]!.contactMobile).toBe('13800001111')
  const many = (count: number) =>
    Array.from({ length: count }, (_, at) => ({
      contactName: `客${at}`,
      contactMobile: `${13800002000 + at}`,
    }))
  expect([await add(many(201)), await add(many(200))]).toMatchObject([{ retCode: '400' }, { retCode: '200' }])
})

test('forms without an application number are stored once, even if they are sent again', async () => {
  const server = startTestServer()
  const user = 'u-1014'
  const { tables, org } = server.world
  const forms: [OperationName, object, () => readonly unknown[]][] = [
    ['personAdd', [{ contactName: '安雨桐', contactMobile: '13800003999' }], () => tables.contacts],
    ['compnayAdd', { entName: '示例公司', taxNo: '91999999MA0001' }, () => tables.titles],
    [
      'flyAddPerson',
      { name: '安雨桐', type: 0, identityType: '12', identityNo: 'E12345678', phone: '13800003998' },
      () => tables.travellers,
    ],
    [
      'certificateAdd',
      { certificateNo: '', certificateType: '12', certificateId: 'E12345678', isReserved: '1' },
      () => org.staff(user)!.entUserCertificates,
    ],
  ]
  for (const [name, form, rows] of forms) {
    const before = rows().length
    for (const time of ['first', 'again'])
      expect(await server.request(user, name, form), `${name}, ${time}`).toMatchObject({ retCode: '200' })
    expect(rows().length, name).toBe(before + 1)
  }
  const other = { certificateType: '12', certificateId: 'E87654321' }
  expect(await server.request(user, 'certificateAdd', other)).toMatchObject({ retMsg: '该证件类型已存在' })
})
