// Requests to the server, the types of its responses, expired sessions, and the stored code tables.
import { afterAll, beforeEach, describe, expect, test } from 'vitest'
import type { Phone } from '@/phone'
import type { OperationName } from '#domain/operations'
import { createApi, type Api } from '@/shared/api'
import { createBusiness } from '@/shared/business'
import { createUtils } from '@/shared/utils'
import { createPhone, startServer, type ReceivedRequest } from './fake-phone'

let requests: ReceivedRequest[] = []
let reply: (
  request: ReceivedRequest,
) => { status?: number; body?: string } | Promise<{ status?: number; body?: string }>

const server = await startServer((request) => {
  requests.push(request)
  return reply(request)
})
afterAll(server.stop)
beforeEach(() => {
  requests = []
  reply = () => ({ body: '{"retCode":"200"}' })
})

const apiOf = (phone: Phone, timeout?: number, address = server.address): Api =>
  createApi(phone, { ...createUtils(phone), getBaseServerUrl: () => address }, timeout)

/** Long enough for a busy machine. */
const patient = { timeout: 20_000 }

/** Waits long enough for a second callback, a toast or a page that must not come. */
const waitForMore = () => new Promise((resolve) => setTimeout(resolve, 30))

describe('the caller gets exactly one response', () => {
  const failure = '{"retCode":"400","retMsg":"余额不足","data":{"left":"1"}}'
  const error = { retCode: '400', retMsg: '余额不足', data: { left: '1' } }
  const cases: [string, 'reimAdd' | 'costCheck', number, string, object, string[]][] = [
    [
      'a success, with all its data',
      'reimAdd',
      200,
      '{"retCode":"200","more":"5"}',
      { retCode: '200', more: '5' },
      [],
    ],
    ['the message of an error is shown', 'reimAdd', 200, failure, error, ['余额不足']],
    ['or left to the caller', 'costCheck', 200, failure, error, []],
    [
      'a code may be a number',
      'reimAdd',
      200,
      '{"retCode":500,"retMsg":"忙"}',
      { retCode: '500', retMsg: '忙' },
      ['忙'],
    ],
    [
      'the code 401 within a response does not end the session',
      'reimAdd',
      200,
      '{"retCode":"401"}',
      { retCode: '401' },
      [],
    ],
    ['an empty response', 'reimAdd', 200, '', { retCode: '' }, []],
    ['an unreadable response', 'reimAdd', 200, '<html>', { retCode: '' }, []],
    ['a response that is no object', 'reimAdd', 200, 'null', { retCode: '' }, []],
    [
      'null is the same as missing',
      'reimAdd',
      200,
      '{"retCode":"200","data":null,"more":{"a":null,"b":[null,"1"]}}',
      { retCode: '200', more: { b: [null, '1'] } },
      [],
    ],
    [
      'so is an empty text as the data',
      'reimAdd',
      200,
      '{"retCode":"200","data":""}',
      { retCode: '200' },
      [],
    ],
    ['the server fails', 'costCheck', 500, failure, { retCode: '500' }, ['系统错误']],
    ['created', 'reimAdd', 201, failure, { retCode: '' }, []],
    ['not found', 'reimAdd', 404, failure, { retCode: '' }, []],
    ['bad gateway', 'reimAdd', 502, '', { retCode: '' }, []],
  ]
  test.each(cases)('%s', async (_, operation, status, body, expected, toasts) => {
    reply = () => ({ status, body })
    const phone = createPhone()
    const api = apiOf(phone.open('components/expense/expense'))
    const responses: object[] = []
    await new Promise((resolve) => api[operation]('{}', (response) => resolve(responses.push(response))))
    await waitForMore()
    expect(responses).toEqual([expected])
    expect(phone.toasts).toEqual(toasts)
    expect(phone.stack()).toEqual(['components/expense/expense'])
  })

  test('there is no connection, or the server never responds', async () => {
    const phone = createPhone()
    const page = phone.open('components/main/loan')
    expect(await apiOf(page, 1000, 'http://127.0.0.1:1').request('loanCount')).toEqual({ retCode: '' })
    reply = () => new Promise(() => {})
    expect(await apiOf(page, 50).request('loanCount')).toEqual({ retCode: '' })
    expect(phone.toasts).toEqual([])
  })
})

describe('data gets the types of its records, in whatever format the server sends it', () => {
  const cases: [string, OperationName, unknown, unknown][] = [
    [
      'codes and application numbers are texts, amounts are numbers',
      'reimGet',
      {
        reimNo: 20240501,
        reimType: 10,
        totalAmount: '388.00',
        reimLines: [{ lineType: 1, modifyState: '1' }],
      },
      {
        reimNo: '20240501',
        reimType: '10',
        totalAmount: 388,
        reimLines: [{ lineType: '1', modifyState: 1 }],
      },
    ],
    [
      'an invalid amount is missing',
      'reimGet',
      { totalAmount: '--', repayAmount: '', actualAmount: ' ', lineCount: '0' },
      { lineCount: 0 },
    ],
    [
      'an amount may have a currency sign, and separators for thousands',
      'approvalQuery',
      {
        items: [
          '1,340.00',
          '￥1340',
          '-¥1,234,567.5',
          '￥-5',
          '1,34',
          '12,345,6',
          '￥',
          '1340元',
          '0E-8',
        ].map((payAmount) => ({ payAmount })),
      },
      {
        items: [1340, 1340, -1234567.5, -5, undefined, undefined, undefined, undefined, 0].map((payAmount) =>
          payAmount === undefined ? {} : { payAmount },
        ),
      },
    ],
    [
      'a granted allowance stays a text',
      'reimGet',
      { userTravelRecords: ['0', 0, '1,340.00', ''].map((amount) => ({ realTravelAllewanAmount: amount })) },
      { userTravelRecords: ['0', 0, '1340', ''].map((amount) => ({ realTravelAllewanAmount: amount })) },
    ],
    [
      'a text in place of a number is kept',
      'hotelDetail',
      [{ rooms: [{ area: '25-30' }, { area: '25.00' }, { area: 25 }] }],
      [{ rooms: [{ area: '25-30' }, { area: '25' }, { area: 25 }] }],
    ],
    [
      'a field may have different types in two records',
      'billCheck',
      { category: '10', data: { category: 4, amount: '12.5' } },
      { category: 10, data: { category: '4', amount: 12.5 } },
    ],
    [
      'a flag may be a number or a text',
      'flightCabinSearch',
      { meal: '0', codeShare: 'True' },
      { meal: false, codeShare: true },
    ],
    [
      'some flags are texts',
      'reimGet',
      {
        reimLines: [
          { lineType: false, fillState: true },
          { lineType: 'True', fillState: 0 },
        ],
      },
      {
        reimLines: [
          { lineType: '0', fillState: '1' },
          { lineType: '1', fillState: '0' },
        ],
      },
    ],
    [
      'false in place of a record or a text is the same as missing',
      'hotelOrderDetailX',
      { guaranteeRule: false, overProfDesc: false, showCancelBtn: false },
      { showCancelBtn: false },
    ],
    [
      'a code may have the name of a field',
      'codeQueryAll',
      { BIZ_TYPE: { SYS: '系统消息', SYS_ERR: '系统消息' } },
      { BIZ_TYPE: { SYS: '系统消息', SYS_ERR: '系统消息' } },
    ],
    [
      'codes may be in a list',
      'accountConfig',
      { ORG_ACCOUNTING_CONFIG: [1, 2] },
      { ORG_ACCOUNTING_CONFIG: ['1', '2'] },
    ],
    [
      'times get one format, and other texts stay as they are',
      'reimGet',
      {
        applyTime: '2026-12-24T09:30:00.000+08:00',
        checkTime: '2026-12-24T09:30',
        checkAt: '2026-12-24T20:30:00.000+0000',
        planRepayDate: '2026-12-24T16:00:00.000+0000',
        applyDesc: 'bis 2026-12-24T09:30:00',
      },
      {
        applyTime: '2026-12-24 09:30:00',
        checkTime: '2026-12-24 09:30',
        checkAt: '2026-12-25 04:30:00',
        planRepayDate: '2026-12-25',
        applyDesc: 'bis 2026-12-24T09:30:00',
      },
    ],
    ['the data may be a number alone', 'serialnoGet', 20240501001, '20240501001'],
    [
      'a day may be sent as its midnight, in any time zone',
      'userGet',
      {
        birthday: '1990-05-01T00:00:00.000+08:00',
        depDate: '1990-05-01 00:00:00',
        createAt: '1990-05-01T00:00',
      },
      { birthday: '1990-05-01', depDate: '1990-05-01', createAt: '1990-05-01 00:00' },
    ],
    [
      'a field may be a day in journeys and a time in other records',
      'travelDetail',
      {
        temTravelTrip: [{ startTime: '2026-12-24 00:00:00.0' }],
        history: [{ startTime: '2026-12-24 00:00:00.0' }],
      },
      { temTravelTrip: [{ startTime: '2026-12-24' }], history: [{ startTime: '2026-12-24 00:00:00' }] },
    ],
    [
      'data that the client only sends back is unchanged',
      'userGet',
      { userId: 7, orgIds: [3], sysUserRoles: [{ roleId: 12, enabled: true }] },
      { userId: '7', orgIds: [3], sysUserRoles: [{ roleId: 12, enabled: true }] },
    ],
    ['the data may be a flag alone', 'hotelOrderCheck', 0, false],
    ['an invalid flag is missing', 'hotelOrderCheck', 'H20260001', undefined],
    [
      'fields may have the names of built-in properties',
      'reimGet',
      JSON.parse('{"constructor":1,"__proto__":{"type":2}}'),
      JSON.parse('{"constructor":"1","__proto__":{"type":"2"}}'),
    ],
  ]
  test.each(cases)('%s', async (_, operation, data, expected) => {
    reply = () => ({ body: JSON.stringify({ retCode: 200, data }) })
    const { data: received } = await apiOf(createPhone().open('components/expense/expense')).request(
      operation,
      undefined as never,
    )
    expect(received).toEqual(expected)
  })
})

test('a number with more digits than JavaScript can store keeps all of them', async () => {
  const data =
    '{"matterNo":1234567890123456789,"applyDesc":"\\"1234567890123456789\\\\","totalAmount":1234567.5}'
  reply = () => ({ body: `{"retCode":200,"data":${data}}` })
  const { data: received } = await apiOf(createPhone().open('components/expense/expense')).request(
    'travelDetail',
    undefined as never,
  )
  expect(received).toEqual({
    matterNo: '1234567890123456789',
    applyDesc: '"1234567890123456789\\',
    totalAmount: 1234567.5,
  })
})

describe('requests', () => {
  test('name the session and the client in their headers', async () => {
    const phone = createPhone()
    const api = apiOf(phone.open('components/main/loan'))
    await api.request('loanCount')
    phone.stored.set('token', 'fresh')
    await api.request('loanGet', { loanNo: 'L1' })
    expect(requests.map(({ headers }) => headers['x-auth-token'])).toEqual(['0', 'fresh'])
    expect(requests[1]).toMatchObject({
      method: 'POST',
      url: '/kvt-tem/tem/loan/get',
      body: '{"loanNo":"L1"}',
      headers: {
        'content-type': 'application/json;charset=UTF-8',
        'kvt-api-version': '1.0',
        'kvt-client-version': '2.3.0',
        'kvt-client-os': 'android 14',
      },
    })
  })

  test('send each kind of argument in its place', async () => {
    const api = apiOf(createPhone().open('components/main/loan'))
    const call = (
      name: 'msgRead' | 'companyDelete' | 'msgUnRead' | 'hotelTheme' | 'payQrcodeQuery',
      text: string | null,
    ) => new Promise((resolve) => api[name](text, resolve))
    await call('msgRead', 'msgId=5')
    await call('companyDelete', 'infoId=1&userId=2')
    await call('msgUnRead', '')
    await call('hotelTheme', '{"a":1}')
    await call('payQrcodeQuery', null)
    await api.request('payQrcodeQuery', 'as scanned')
    await api.request('quotaApproval', { applyNo: 'A 1' })
    expect(requests.map(({ url, body }) => [url, body])).toEqual([
      ['/kvt-msg/msg/user/mark/read?msgId=5', ''],
      ['/kvt-ent/ent/invoice/delete?infoId=1%26userId%3D2', ''],
      ['/kvt-msg/msg/user/query/unreadcount', ''],
      ['/kvt-hotel/hotel/domestic/brand.json', ''],
      ['/kvt-merchant/merchant/collect_code_manage/collect_code/query', ''],
      ['/kvt-merchant/merchant/collect_code_manage/collect_code/query', 'as scanned'],
      ['/kvt-tem/tem/quota/official/approve/detail?applyNo=A%201', ''],
    ])
  })

  test('are written to the debug log without token and bodies', async () => {
    const phone = createPhone({ debug: true })
    phone.stored.set('token', 'secret-token')
    reply = () => ({ body: '{"retCode":"200","data":"secret-answer"}' })
    await apiOf(phone.open('login-mv')).request('login', {
      loginNo: '',
      password: 'secret-word',
      entry: 'ENT',
      loginWay: 'app',
    })
    expect(phone.lines.join()).toContain('/kvt-sys/sys/passport/login')
    expect(phone.lines.join()).not.toContain('secret')
  })
})

describe('an expired session', () => {
  const expired = { status: 401 }
  const signInAgain = '请重新登录！'

  test.each([
    ['with the old token', 'old'],
    ['without any', undefined],
  ])(
    'that three tabs and the page below notice, %s, opens one sign-in page with one toast',
    async (_, token) => {
      reply = () => expired
      const phone = createPhone()
      if (token) phone.stored.set('token', token)
      phone.stored.set('expense', 'a draft')
      const pageBelow = phone.open('components/main/main-mv')
      const host = phone.open('components/approval/approval-main')
      const tabs = ['1', '2', '3'].map((kind) =>
        phone.open(`components/approval/list?kind=${kind}`, host.page),
      )
      const responses = await Promise.all(
        [...tabs, pageBelow].map((page) => apiOf(page).request('loanCount')),
      )
      await waitForMore()
      expect(responses).toEqual([...tabs, pageBelow].map(() => ({ retCode: '401' })))
      expect(phone.stack()).toEqual(['login-mv'])
      expect(phone.toasts).toEqual([signInAgain])
      expect([...phone.stored]).toEqual([['expense', 'a draft']])
    },
  )

  test('opens the sign-in page also if the page closes itself after the error', async () => {
    reply = () => expired
    const phone = createPhone()
    phone.open('components/main/main-mv')
    const page = phone.open('components/main/loan-detail')
    apiOf(page).loanGet('{}', () => page.navigator.pop())
    await expect.poll(phone.stack, patient).toEqual(['login-mv'])
  })

  test('is ignored if the user has signed in again since the request', async () => {
    let respond: ((reply: { status: number }) => void) | undefined
    reply = () => new Promise((resolve) => (respond = resolve))
    const phone = createPhone()
    phone.stored.set('token', 'old')
    const response = apiOf(phone.open('components/main/main-mv')).request('loanCount')
    await expect.poll(() => requests.length, patient).toBe(1)
    phone.stored.set('token', 'new')
    respond!(expired)
    expect(await response).toEqual({ retCode: '401' })
    await waitForMore()
    expect(phone.stack()).toEqual(['components/main/main-mv'])
    expect(phone.stored.get('token')).toBe('new')
  })

  test('gives a closed page no more data, and sends no more requests of it', async () => {
    const phone = createPhone()
    phone.stored.set('token', 'old')
    const page = phone.open('components/main/main-mv')
    reply = () => {
      phone.stored.delete('token')
      page.navigator.pop()
      return { body: '{"retCode":"400","retMsg":"余额不足","data":{"userId":"u-1"}}' }
    }
    const api = apiOf(page)
    expect(await api.request('userGet')).toEqual({ retCode: '401' })
    expect(phone.toasts).toEqual([])

    phone.stored.set('token', 'of another user')
    expect(await api.requestSilently('userGet')).toEqual({ retCode: '401' })
    expect(requests, 'nothing is sent as the next user').toHaveLength(1)
  })

  test.each([
    ['components/personal/my-settings', []],
    ['login-mv', ['请重新登录！']],
  ])('keeps the page %s open, with the toasts %j', async (path, toasts) => {
    reply = () => expired
    const phone = createPhone()
    expect(await apiOf(phone.open(path)).request('logout')).toEqual({ retCode: '401' })
    await waitForMore()
    expect(phone.stack()).toEqual([path])
    expect(phone.toasts).toEqual(toasts)
  })
})

describe('the stored code tables', () => {
  const tables = {
    LOAN_USE: { '10': '出差', '2': '备用', A1: '其他', '01': '零星' },
    REIM_ITEM: { '9': '旧' },
  }
  const costKinds = [
    { code: '20', name: '餐饮' },
    { code: '20', name: '餐费' },
  ]
  const before = { '20': '餐饮费' }
  const success = { retCode: '200', data: tables }
  const cases: [string, object, object, names: object, isUpdated: boolean][] = [
    ['both requests succeed', success, { retCode: '200', data: costKinds }, { '20': '餐费' }, true],
    ['the company has an empty list', success, { retCode: '200', data: [] }, {}, true],
    ['the company has no list', success, { retCode: '600' }, {}, true],
    ['the cost kinds are refused', success, { retCode: '400', retMsg: '未开通' }, before, true],
    ['the cost kinds fail', success, { retCode: '500', data: costKinds }, before, true],
    [
      'the other tables fail',
      { retCode: '400', data: tables },
      { retCode: '200', data: costKinds },
      before,
      false,
    ],
  ]
  test.each(cases)(
    'are updated, and keep the old cost kinds if new ones fail to load: %s',
    async (_, tablesResponse, costKindsResponse, names, isUpdated) => {
      reply = ({ url }) => ({
        body: JSON.stringify(url?.endsWith('/cost/query') ? costKindsResponse : tablesResponse),
      })
      const phone = createPhone()
      phone.stored.set('code', JSON.stringify({ REIM_ITEM: before }))
      const page = phone.open('components/main/business')
      await createBusiness(page, apiOf(page), createUtils(page)).codeAll()
      const code = JSON.parse(phone.stored.get('code')!) as typeof tables
      expect(code.REIM_ITEM).toEqual(names)
      expect(Object.keys(code.LOAN_USE ?? {})).toEqual(isUpdated ? ['2', '10', 'A1', '01'] : [])
    },
  )
})
