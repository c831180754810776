/*
 * Sends requests through the shared API to a real local server and checks what leaves the client,
 * what reaches the caller and what the user sees. One server serves the whole run: it records each
 * request in `sent` and answers with whatever `reply` holds at that moment. Both are reset before
 * each test, and a test sets `reply` before it makes its requests. Pages, toasts and storage come
 * from a simulated phone, usually a new one per test, so sessions and stored code tables can be
 * followed without a device.
 */
import { afterAll, beforeEach, describe, expect, test } from 'vitest'
import type { Phone } from '@/phone'
import { createApi, type Api } from '@/shared/api'
import { createBusiness } from '@/shared/business'
import type { OperationName } from '@/shared/operations'
import { createUtils } from '@/shared/utils'
import { createPhone, startServer, type Sent } from './shared-phone'

let sent: Sent[] = []
let reply: (request: Sent) => { status?: number; body?: string } | Promise<{ status?: number; body?: string }>

/**
 * Awaited at the top level because `apiOf` takes the server's address as a default. The callback
 * looks up `reply` at each request, so a test can replace it at any time.
 */
const server = await startServer((request) => {
  sent.push(request)
  return reply(request)
})
afterAll(server.stop)
beforeEach(() => {
  sent = []
  reply = () => ({ body: '{"retCode":"200"}' })
})

/**
 * Real utils with only the base address replaced, so requests take the normal road but end at the
 * local server. A different address or a short timeout lets a test bring about a failed
 * connection.
 */
const apiOf = (phone: Phone, timeout?: number, address = server.address): Api =>
  createApi(phone, { ...createUtils(phone), getBaseServerUrl: () => address }, timeout)

/** A busy machine may take its time. */
const patient = { timeout: 20_000 }

/** Long enough for a second callback, a toast or a page that must not come. */
const quiet = () => new Promise((resolve) => setTimeout(resolve, 30))

describe('every answer of the server reaches the caller once', () => {
  const failure = '{"retCode":"400","retMsg":"余额不足","data":{"left":"1"}}'
  const whole = { retCode: '400', retMsg: '余额不足', data: { left: '1' } }
  // Each row holds a name, the operation, the HTTP status, the body, the expected answer and the
  // expected toasts. `reimAdd` shows a failure's message itself, while `costCheck` leaves it to
  // its caller; a status of 500 is shown even there. With any status but 200 in these rows the
  // body is ignored: 201 with a readable body still gives an empty retCode. Null and empty fields
  // are dropped from records, but a null inside a list stays, because removing it would shift the
  // entries after it.
  const cases: [string, 'reimAdd' | 'costCheck', number, string, object, string[]][] = [
    ['success, whole', 'reimAdd', 200, '{"retCode":"200","more":"5"}', { retCode: '200', more: '5' }, []],
    ['a failure is shown', 'reimAdd', 200, failure, whole, ['余额不足']],
    ['or left to the caller', 'costCheck', 200, failure, whole, []],
    [
      'codes may be numbers',
      'reimAdd',
      200,
      '{"retCode":500,"retMsg":"忙"}',
      { retCode: '500', retMsg: '忙' },
      ['忙'],
    ],
    ['401 within an answer ends no session', 'reimAdd', 200, '{"retCode":"401"}', { retCode: '401' }, []],
    ['an empty answer', 'reimAdd', 200, '', { retCode: '' }, []],
    ['an unreadable answer', 'reimAdd', 200, '<html>', { retCode: '' }, []],
    ['an answer that is no record', 'reimAdd', 200, 'null', { retCode: '' }, []],
    [
      'nothing is as good as missing',
      'reimAdd',
      200,
      '{"retCode":"200","data":null,"more":{"a":null,"b":[null,"1"]}}',
      { retCode: '200', more: { b: [null, '1'] } },
      [],
    ],
    ['so is an empty text', 'reimAdd', 200, '{"retCode":"200","data":""}', { retCode: '200' }, []],
    ['the server fails', 'costCheck', 500, failure, { retCode: '500' }, ['系统错误']],
    ['created', 'reimAdd', 201, failure, { retCode: '' }, []],
    ['not found', 'reimAdd', 404, failure, { retCode: '' }, []],
    ['bad gateway', 'reimAdd', 502, '', { retCode: '' }, []],
  ]
  test.each(cases)('%s', async (_, operation, status, body, expected, toasts) => {
    reply = () => ({ status, body })
    const phone = createPhone()
    const api = apiOf(phone.open('components/expense/expense'))
    const answers: object[] = []
    // Resolves at the first callback, but every callback is pushed. A second one within the quiet
    // time would make the list too long.
    await new Promise((resolve) => api[operation]('{}', (answer) => resolve(answers.push(answer))))
    await quiet()
    expect(answers).toEqual([expected])
    expect(phone.toasts).toEqual(toasts)
    // An unchanged stack shows that no answer here led to the sign-in page, not even retCode 401
    // in a body with status 200.
    expect(phone.stack()).toEqual(['components/expense/expense'])
  })

  test('no connection, and a server that never answers', async () => {
    const phone = createPhone()
    const page = phone.open('components/main/loan')
    // Nothing is expected to listen on port 1, so the connection fails at once. Below, the server
    // holds its reply back until the 50 ms run out. To the caller both look the same: an empty
    // retCode and no toast.
    expect(await apiOf(page, 1000, 'http://127.0.0.1:1').request('loanCount')).toEqual({ retCode: '' })
    reply = () => new Promise(() => {})
    expect(await apiOf(page, 50).request('loanCount')).toEqual({ retCode: '' })
    expect(phone.toasts).toEqual([])
  })
})

// The type of a field depends on the operation and on the record around it, not on its name alone.
// In `billCheck`, `category` becomes a number at the top and a text within `data`; in
// `travelDetail`, `startTime` is a day within a trip and a time within the history. A change to
// one field's type therefore has to keep such pairs apart.
describe('an answer has the types of its records, however its server writes them', () => {
  // Each row holds a name, the operation, the data as sent and the data as told. Amounts may have
  // a currency sign and commas in groups of three: '1,340.00' becomes 1340, while '1,34' is
  // dropped. Times with a zone are told at +08:00, so 20:30 at +0000 becomes 04:30 on the next
  // day, and a date field at 16:00 +0000 becomes the next day alone. The row with `__proto__` uses
  // JSON.parse because an object literal would set the prototype instead of creating a field.
  const cases: [string, OperationName, unknown, unknown][] = [
    [
      'codes and numbers of papers are texts, amounts are numbers',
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
      'an amount that is none is missing',
      'reimGet',
      { totalAmount: '--', repayAmount: '', actualAmount: ' ', lineCount: '0' },
      { lineCount: 0 },
    ],
    [
      'amounts may be written as people write them, and in no other way',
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
      'what was granted says something else as a text',
      'reimGet',
      { userTravelRecords: ['0', 0, '1,340.00', ''].map((amount) => ({ realTravelAllewanAmount: amount })) },
      { userTravelRecords: ['0', 0, '1340', ''].map((amount) => ({ realTravelAllewanAmount: amount })) },
    ],
    [
      "what is told in words isn't lost",
      'hotelDetail',
      [{ rooms: [{ area: '25-30' }, { area: '25.00' }, { area: 25 }] }],
      [{ rooms: [{ area: '25-30' }, { area: '25' }, { area: 25 }] }],
    ],
    [
      'one name in two records',
      'billCheck',
      { category: '10', data: { category: 4, amount: '12.5' } },
      { category: 10, data: { category: '4', amount: 12.5 } },
    ],
    [
      'answers to questions',
      'flightCabinSearch',
      { meal: '0', codeShare: 'True' },
      { meal: false, codeShare: true },
    ],
    [
      'answers that are kept as texts',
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
      'where there is nothing',
      'hotelOrderDetailX',
      { guaranteeRule: false, overProfDesc: false, showCancelBtn: false },
      { showCancelBtn: false },
    ],
    [
      'a code that is called like a field',
      'codeQueryAll',
      { BIZ_TYPE: { SYS: '系统消息', SYS_ERR: '系统消息' } },
      { BIZ_TYPE: { SYS: '系统消息', SYS_ERR: '系统消息' } },
    ],
    [
      'a list of codes',
      'accountConfig',
      { ORG_ACCOUNTING_CONFIG: [1, 2] },
      { ORG_ACCOUNTING_CONFIG: ['1', '2'] },
    ],
    [
      'times are written as all others are, and no other text is touched',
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
    ['a number alone', 'serialnoGet', 20240501001, '20240501001'],
    [
      'a day may be told by its midnight, in any zone',
      'userGet',
      {
        birthday: '1990-05-01T00:00:00.000+08:00',
        depDate: '1990-05-01 00:00:00',
        createAt: '1990-05-01T00:00',
      },
      { birthday: '1990-05-01', depDate: '1990-05-01', createAt: '1990-05-01 00:00' },
    ],
    [
      'the day of a journey, where others tell a time',
      'travelDetail',
      {
        temTravelTrip: [{ startTime: '2026-12-24 00:00:00.0' }],
        history: [{ startTime: '2026-12-24 00:00:00.0' }],
      },
      { temTravelTrip: [{ startTime: '2026-12-24' }], history: [{ startTime: '2026-12-24 00:00:00' }] },
    ],
    [
      'what only goes back stays as it came',
      'userGet',
      { userId: 7, orgIds: [3], sysUserRoles: [{ roleId: 12, enabled: true }] },
      { userId: '7', orgIds: [3], sysUserRoles: [{ roleId: 12, enabled: true }] },
    ],
    ['an answer to a question alone', 'hotelOrderCheck', 0, false],
    ['what is neither yes nor no', 'hotelOrderCheck', 'H20260001', undefined],
    [
      'names that every record has',
      'reimGet',
      JSON.parse('{"constructor":1,"__proto__":{"type":2}}'),
      JSON.parse('{"constructor":"1","__proto__":{"type":"2"}}'),
    ],
  ]
  test.each(cases)('%s', async (_, operation, data, expected) => {
    // The retCode is sent as a number on purpose, and the data goes through real JSON, as it would
    // from a server.
    reply = () => ({ body: JSON.stringify({ retCode: 200, data }) })
    // The operation is a union of names here, so no single argument type fits them all; the cast
    // lets the call go without an argument.
    const { data: told } = await apiOf(createPhone().open('components/expense/expense')).request(
      operation,
      undefined as never,
    )
    // toEqual treats a field that is undefined like one that is missing, so dropped amounts may
    // appear in either form.
    expect(told).toEqual(expected)
  })
})

test('a number with more digits than the client can count with stays what it is', async () => {
  // Written as text, because a JavaScript number is exact only up to 2^53, about 9.0e15, and this
  // one would lose its last digits before being sent. The same digits inside a string, between an
  // escaped quote and an escaped backslash, check that only real numbers are turned into texts. An
  // amount that fits stays a number.
  const data =
    '{"matterNo":1234567890123456789,"applyDesc":"\\"1234567890123456789\\\\","totalAmount":1234567.5}'
  reply = () => ({ body: `{"retCode":200,"data":${data}}` })
  const { data: told } = await apiOf(createPhone().open('components/expense/expense')).request(
    'travelDetail',
    undefined as never,
  )
  expect(told).toEqual({
    matterNo: '1234567890123456789',
    applyDesc: '"1234567890123456789\\',
    totalAmount: 1234567.5,
  })
})

describe('what goes to the server', () => {
  test('the session and the client are told in headers', async () => {
    const phone = createPhone()
    const api = apiOf(phone.open('components/main/loan'))
    await api.request('loanCount')
    // The token is stored between two requests of the same api, so it has to be read anew for each
    // of them. Without a stored token the header says '0'.
    phone.stored.set('token', 'fresh')
    await api.request('loanGet', { loanNo: 'L1' })
    expect(sent.map(({ headers }) => headers['x-auth-token'])).toEqual(['0', 'fresh'])
    // toMatchObject allows for the further headers that the HTTP client adds by itself.
    expect(sent[1]).toMatchObject({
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

  test('each kind of argument', async () => {
    const api = apiOf(createPhone().open('components/main/loan'))
    // The methods take a callback rather than returning a promise. Waiting for each one in turn
    // keeps `sent` in the order of the calls.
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
    // Depending on the operation, the argument goes into the query, into the body or nowhere. A
    // query text is split at its first equals sign and the rest is encoded as one value, so
    // '1&userId=2' becomes '1%26userId%3D2'. An empty text adds no question mark, and null sends
    // an empty body. A record given to a query operation is encoded as well: 'A 1' becomes
    // 'A%201'.
    expect(sent.map(({ url, body }) => [url, body])).toEqual([
      ['/kvt-msg/msg/user/mark/read?msgId=5', ''],
      ['/kvt-ent/ent/invoice/delete?infoId=1%26userId%3D2', ''],
      ['/kvt-msg/msg/user/query/unreadcount', ''],
      ['/kvt-hotel/hotel/domestic/brand.json', ''],
      ['/kvt-merchant/merchant/collect_code_manage/collect_code/query', ''],
      ['/kvt-merchant/merchant/collect_code_manage/collect_code/query', 'as scanned'],
      ['/kvt-tem/tem/quota/official/approve/detail?applyNo=A%201', ''],
    ])
  })

  test('the debug log holds neither token nor bodies', async () => {
    const phone = createPhone({ debug: true })
    // Token, password and answer share the word 'secret', so a single check covers all three.
    phone.stored.set('token', 'secret-token')
    reply = () => ({ body: '{"retCode":"200","data":"secret-answer"}' })
    await apiOf(phone.open('login-mv')).request('login', {
      loginNo: '',
      password: 'secret-word',
      entry: 'ENT',
      loginWay: 'app',
    })
    // Shows that something was logged at all; with an empty log the next check would pass without
    // proving anything.
    expect(phone.lines.join()).toContain('/kvt-sys/sys/passport/login')
    expect(phone.lines.join()).not.toContain('secret')
  })
})

describe('the end of a session', () => {
  const ended = { status: 401 }
  const again = '请重新登录！'

  // Four pages learn of the end at about the same time. Each caller gets its 401, but only the
  // first notice may open the sign-in page and show the toast. The token is removed, while the
  // draft under 'expense' must survive.
  test.each([
    ['with the old token', 'old'],
    ['without any', undefined],
  ])('noticed by three tabs and the page beneath them, %s: one sign-in page, one toast', async (_, token) => {
    reply = () => ended
    const phone = createPhone()
    if (token) phone.stored.set('token', token)
    phone.stored.set('expense', 'a draft')
    const beneath = phone.open('components/main/main-mv')
    const host = phone.open('components/approval/approval-main')
    // The tabs are embedded in the approval page, so they are not on the stack themselves and
    // close together with their host.
    const tabs = ['1', '2', '3'].map((kind) => phone.open(`components/approval/list?kind=${kind}`, host.page))
    // All requests are started before any answer is awaited; one after another, the later pages
    // would already be closed when they asked.
    const answers = await Promise.all([...tabs, beneath].map((page) => apiOf(page).request('loanCount')))
    await quiet()
    expect(answers).toEqual([...tabs, beneath].map(() => ({ retCode: '401' })))
    expect(phone.stack()).toEqual(['login-mv'])
    expect(phone.toasts).toEqual([again])
    expect([...phone.stored]).toEqual([['expense', 'a draft']])
  })

  test('a page that closes itself on a failure leads to the sign-in page all the same', async () => {
    reply = () => ended
    const phone = createPhone()
    phone.open('components/main/main-mv')
    const page = phone.open('components/main/loan-detail')
    // The callback closes the page during the same failure that should lead to the sign-in page.
    // The new page must be pushed while the old one is still closing, since a closed page can't
    // push any more.
    apiOf(page).loanGet('{}', () => page.navigator.pop())
    // The callback form returns nothing to wait for, so the stack is polled until the sign-in page
    // is there.
    await expect.poll(phone.stack, patient).toEqual(['login-mv'])
  })

  test('an old answer does not sign out who has signed in since', async () => {
    let answer: ((reply: { status: number }) => void) | undefined
    // Keeps the server's answer back and hands its resolver to the test, which decides when the
    // 401 arrives.
    reply = () => new Promise((resolve) => (answer = resolve))
    const phone = createPhone()
    phone.stored.set('token', 'old')
    const waiting = apiOf(phone.open('components/main/main-mv')).request('loanCount')
    // The new token may be stored only after the request with the old one has reached the server;
    // otherwise the request could carry the new token, and the 401 would rightly end that session.
    await expect.poll(() => sent.length, patient).toBe(1)
    phone.stored.set('token', 'new')
    answer!(ended)
    // The caller still learns that its request failed. The stack and the token below show that the
    // newer session goes on.
    expect(await waiting).toEqual({ retCode: '401' })
    await quiet()
    expect(phone.stack()).toEqual(['components/main/main-mv'])
    expect(phone.stored.get('token')).toBe('new')
  })

  test('a page that has gone with its user hears nothing of his any more', async () => {
    const phone = createPhone()
    phone.stored.set('token', 'old')
    const page = phone.open('components/main/main-mv')
    // Runs on the server's side, after the request has left and before its answer returns: the
    // user signs out and the page closes in between. The body carries a message and user data,
    // neither of which may come through.
    reply = () => {
      phone.stored.delete('token')
      page.navigator.pop()
      return { body: '{"retCode":"400","retMsg":"余额不足","data":{"userId":"u-1"}}' }
    }
    const api = apiOf(page)
    expect(await api.request('userGet')).toEqual({ retCode: '401' })
    expect(phone.toasts).toEqual([])

    phone.stored.set('token', 'of somebody else')
    // The page is gone for good, so even with a token in storage it gets a 401 without a request.
    // The count of one below is the request made before.
    expect(await api.requestSilently('userGet')).toEqual({ retCode: '401' })
    expect(sent, 'nor does it send anything as the next one').toHaveLength(1)
  })

  // Signing out with a session that has already ended is no news, so the settings page stays
  // silent. The sign-in page does show the toast, but isn't opened a second time on top of itself.
  test.each([
    ['components/personal/my-settings', []],
    ['login-mv', ['请重新登录！']],
  ])('%s stays, and tells %j', async (path, told) => {
    reply = () => ended
    const phone = createPhone()
    expect(await apiOf(phone.open(path)).request('logout')).toEqual({ retCode: '401' })
    await quiet()
    expect(phone.stack()).toEqual([path])
    expect(phone.toasts).toEqual(told)
  })
})

// `codeAll` combines two queries, one for all tables and one for the expense items, and stores the
// result under 'code'. The items decide what REIM_ITEM holds; the entry that comes with the
// tables, '9', is not kept in any case here.
describe('the stored code tables', () => {
  const tables = {
    LOAN_USE: { '10': '出差', '2': '备用', A1: '其他', '01': '零星' },
    REIM_ITEM: { '9': '旧' },
  }
  // One code with two names: the later entry wins, so '20' ends up as the second name.
  const items = [
    { code: '20', name: '餐饮' },
    { code: '20', name: '餐费' },
  ]
  const before = { '20': '餐饮费' }
  const told = { retCode: '200', data: tables }
  // Each row holds a name, the answer with the tables, the answer with the items, the expected
  // item names and whether the tables are renewed. An empty list or retCode 600 means that there
  // are no items, and the old names go. With 400 or 500 nothing is known about them, so the old
  // names stay, even if the 500 carries a list. If the tables fail, nothing is replaced, however
  // good the items are.
  const cases: [string, object, object, names: object, isRenewed: boolean][] = [
    ['both queries answer', told, { retCode: '200', data: items }, { '20': '餐费' }, true],
    ['there are no items', told, { retCode: '200', data: [] }, {}, true],
    ['the company has none', told, { retCode: '600' }, {}, true],
    ['the items are refused', told, { retCode: '400', retMsg: '未开通' }, before, true],
    ['the items fail', told, { retCode: '500', data: items }, before, true],
    ['the tables fail', { retCode: '400', data: tables }, { retCode: '200', data: items }, before, false],
  ]
  test.each(cases)(
    'are renewed, and keep old names where none can be had: %s',
    async (_, all, ofItems, names, isRenewed) => {
      // Both queries reach the same server, so the end of the path tells which answer to give.
      reply = ({ url }) => ({ body: JSON.stringify(url?.endsWith('/cost/query') ? ofItems : all) })
      const phone = createPhone()
      phone.stored.set('code', JSON.stringify({ REIM_ITEM: before }))
      const page = phone.open('components/main/business')
      // Storage is read right after this, so the promise may settle only once the new tables have
      // been written.
      await createBusiness(page, apiOf(page), createUtils(page)).codeAll()
      const code = JSON.parse(phone.stored.get('code')!) as typeof tables
      expect(code.REIM_ITEM).toEqual(names)
      // Object keys that are whole numbers come first, in ascending order, then the others as they
      // were added: '10', '2', A1, '01' becomes 2, 10, A1, 01. The leading zero makes '01' an
      // ordinary text key. Where nothing is renewed, LOAN_USE is missing, because only REIM_ITEM
      // was stored beforehand.
      expect(Object.keys(code.LOAN_USE ?? {})).toEqual(isRenewed ? ['2', '10', 'A1', '01'] : [])
    },
  )
})
