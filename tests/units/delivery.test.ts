// Sending a form when responses are lost: it arrives only once, and no other is sent while its outcome is unknown.
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { ResponseRecord } from '#domain/records/response'
import type { SentForm } from '@/between-pages/sending'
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
}

test.for<[title: string, tries: Try[], outcome: string, mayStillArrive: boolean]>([
  ['a success', [{ response: success }], 'confirmed', false],
  ['a refusal', [{ response: refusal }], 'refused 有误', false],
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
    'refused 有误',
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
    'a retry that was never sent, while the first try may still arrive',
    [{ response: lost, found: false }, { response: unsent }],
    'unsent 无法连接服务器，请稍后重试',
    true,
  ],
])('%s', async ([, tries, outcome, mayStillArrive]) => {
  let found: boolean | undefined
  const delivery = useDelivery(() => Promise.resolve(found))
  let last: Result = { state: 'unknown' }
  for (const { response, after = 0, ...then } of tries) {
    vi.advanceTimersByTime(after * 1000)
    last = await delivery.deliver({ no: '', text: 'a form' }, async () => {
      found = then.found
      return response
    })
  }
  const reason = last.state === 'unknown' ? undefined : last.reason
  expect([last.state, reason].filter(Boolean).join(' ')).toBe(outcome)
  expect(!!(await delivery.pending())).toBe(mayStillArrive)
  // A result with a reason also says whether an earlier try may have arrived.
  expect(!!reason && !!last.mayHaveArrived).toBe(!!reason && mayStillArrive)
})

test('a window checks its own pending form first, and keeps the one that another window has stored since', async () => {
  let stored: SentForm | undefined
  const isOwn = ({ no }: SentForm) => !stored || stored.no === no
  const store: PendingStore = {
    read: async () => stored,
    write: async (sent) => isOwn(sent) && (stored = sent),
    remove: async (sent) => isOwn(sent) && (stored = undefined),
  }
  const arrived: string[] = []
  const open = () => useDelivery(async ({ no }) => arrived.includes(no) || undefined, store)
  const send = (window: ReturnType<typeof open>, no: string) =>
    window.deliver({ no, text: `form ${no}` }, async () => lost)

  const [first, second] = [open(), open()]
  await send(first, '1')
  // The home page has shown the outcome in another window, which then sends the next form.
  stored = undefined
  await send(second, '2')
  // While both are pending, neither is sent again.
  expect((await first.findPending('form 1')).state).toBe('blocked')
  const retry = vi.fn(async () => success)
  expect(await first.deliver({ no: '1', text: 'form 1' }, retry)).toEqual({ state: 'unknown' })
  expect(retry).not.toHaveBeenCalled()
  // Forgetting another form keeps the window's own.
  await first.forget({ no: '3', text: 'form 3', time: 0 })
  arrived.push('1', '2')
  const { sent, state } = await first.findPending('form 1')
  expect([sent?.no, state]).toEqual(['1', 'arrived'])
  await first.forget(sent!)
  expect(stored).toMatchObject({ no: '2' })
  // The second form is still pending, so a third one isn't sent.
  const third = vi.fn(async () => success)
  expect(await open().deliver({ no: '3', text: 'form 3' }, third)).toEqual({ state: 'unknown' })
  expect(third).not.toHaveBeenCalled()
  // A confirmed form is no longer the page's own, even if another window stores it again.
  await second.deliver({ no: '2', text: 'form 2' }, async () => success)
  expect(second.isOwn({ no: '2', text: 'form 2', time: 0 })).toBe(false)
})

test('a retry that was never sent doesn’t hide that the first try may have arrived', async () => {
  const responses = [lost, unsent]
  expect(await retryOnce(async () => responses.shift()!)).toBe(lost)
})
