// Sending a form when responses are lost: it arrives only once, and no other is sent while its outcome is unknown.
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { ResponseRecord } from '#domain/records/response'
import type { SentForm } from '../../src/between-pages/sending'
import { retryOnce, type Result } from '../../src/composables/sending/outcomes'
import { useDelivery, type PendingStore } from '../../src/composables/sending/use-delivery'

beforeEach(() => vi.useFakeTimers())
afterEach(() => vi.useRealTimers())

const success = { retCode: '200' } as const
const refusal = { retCode: '400', retMsg: '有误' } as const
const refusalWithoutReason = { retCode: '600' } as const
const serverError = { retCode: '500' } as const
const serverErrorWithReason = { retCode: '500', retMsg: '维护中' } as const
const lost = { retCode: '' } as const
const unsent = { retCode: '', isUnsent: true } as const

interface Try {
  response: ResponseRecord<unknown>
  /** whether the server has the form afterwards; undefined if that can't be checked */
  found?: boolean
  /** seconds since the try before */
  after?: number
  /** seconds until the response is lost: many if the phone sleeps meanwhile */
  takes?: number
}

test.for<[title: string, tries: Try[], outcome: string, mayStillArrive: boolean]>([
  ['a success', [{ response: success }], 'confirmed', false],
  ['a refusal', [{ response: refusal }], 'refused 有误', false],
  [
    'a refusal, although a row with the same content exists',
    [{ response: refusal, found: true }],
    'refused 有误',
    false,
  ],
  ['a refusal without a reason', [{ response: refusalWithoutReason }], 'refused 系统错误', false],
  ['a form that was never sent', [{ response: unsent }], 'unsent 无法连接服务器，请稍后重试', false],
  ['a lost response, and the form has arrived', [{ response: lost, found: true }], 'confirmed', false],
  ['a lost response, and the form may still arrive', [{ response: lost, found: false }], 'unknown', true],
  ['a lost response, and the check fails', [{ response: lost }], 'unknown', true],
  [
    'a server error, and the form has not arrived',
    [{ response: serverError, found: false }],
    'failed 系统错误',
    false,
  ],
  [
    'a server error with a reason',
    [{ response: serverErrorWithReason, found: false }],
    'failed 维护中',
    false,
  ],
  ['a server error, and the check fails', [{ response: serverError }], 'unknown', true],
  [
    'a refused retry, because the first try has arrived',
    [
      { response: lost, found: false },
      { response: refusal, found: true },
    ],
    'confirmed',
    false,
  ],
  [
    'a refused retry, while the first try may still arrive',
    [
      { response: lost, found: false },
      { response: refusal, found: false, after: 50 },
    ],
    'unknown 有误',
    true,
  ],
  [
    'a retry that fails, while the first try may still arrive',
    [
      { response: lost, found: false },
      { response: serverErrorWithReason, found: false },
    ],
    'unknown',
    true,
  ],
  [
    'a refused retry, when the first try can no longer arrive',
    [
      { response: lost, found: false },
      { response: refusal, found: false, after: 61 },
    ],
    'refused 有误',
    false,
  ],
  [
    'a refused retry, because the first try has arrived after more than a minute',
    [
      { response: lost, found: false },
      { response: refusal, found: true, after: 61 },
    ],
    'confirmed',
    false,
  ],
  [
    'a refused retry, because the first try has arrived while the phone slept',
    [
      { response: lost, found: false, takes: 61 },
      { response: refusal, found: true },
    ],
    'confirmed',
    false,
  ],
  [
    'a retry that was never sent, while the first try may still arrive',
    [{ response: lost, found: false }, { response: unsent }],
    'unsent 无法连接服务器，请稍后重试',
    true,
  ],
])('%s', async ([, tries, outcome, mayStillArrive]) => {
  let found: boolean | undefined
  const delivery = useDelivery(() => Promise.resolve(found))
  let last: Result = { state: 'unknown' }
  for (const { response, after = 0, takes = 0, ...then } of tries) {
    vi.advanceTimersByTime(after * 1000)
    await delivery.findPending('a form')
    last = await delivery.deliver({ no: '', text: 'a form' }, async () => {
      vi.advanceTimersByTime(takes * 1000)
      found = then.found
      return response
    })
  }
  const reason = last.state === 'unknown' ? last.refusal : last.reason
  expect([last.state, reason].filter(Boolean).join(' ')).toBe(outcome)
  expect((await delivery.findPending('a form')).state).toBe(mayStillArrive ? 'same' : 'new')
})

/** Returns the store of pending forms that all windows share, and a function with which another window changes it. */
function sharedStore(): [PendingStore, (form: SentForm | undefined) => void] {
  let stored: SentForm | undefined
  const store = {
    read: async () => stored,
    write: async (sent: SentForm) => (stored = sent),
    remove: async () => (stored = undefined),
  }
  return [store, (form) => (stored = form)]
}

test.for([
  ['the same form, after another window has shown the outcome', undefined, 'a form', 'arrived'],
  ['an edited form, after another window has shown the outcome', undefined, 'an edited form', 'otherArrived'],
  [
    'an edited form, after another window has lost a form of its own',
    { no: '2', text: 'another form', time: 0 },
    'an edited form',
    'otherArrived',
  ],
] as const)('the server has this page’s form, and the user submits %s', async ([, change, text, state]) => {
  const [store, setStored] = sharedStore()
  const arrived: string[] = []
  const delivery = useDelivery(async ({ no }) => arrived.includes(no), store)
  await delivery.deliver({ no: '1', text: 'a form' }, async () => lost)
  arrived.push('1')
  setStored(change)
  expect(await delivery.findPending(text)).toMatchObject({ state, sent: { no: '1' } })
  expect(await delivery.findPending(text)).toEqual({ state: 'new' })
})

test('a page that gives up its pending form doesn’t forget the form of another window', async () => {
  const [store, setStored] = sharedStore()
  const delivery = useDelivery(async () => undefined, store)
  await delivery.deliver({ no: '1', text: 'a form' }, async () => lost)
  const other = { no: '2', text: 'another form', time: Date.now() }
  setStored(other)
  await delivery.forgetPending('1')
  expect(await delivery.findPending('an edited form')).toEqual({ state: 'blocked', sent: other })
})

test('a retry that was never sent doesn’t hide that the first try may have arrived', async () => {
  const responses = [lost, unsent]
  expect(await retryOnce(async () => responses.shift()!)).toBe(lost)
})
