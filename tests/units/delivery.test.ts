// What becomes of a form whose answers get lost: it goes out once, and nothing else before that is clear.
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { Result } from '../../src/composables/sending/outcomes'
import { useDelivery, type PendingStore } from '../../src/composables/sending/use-delivery'
import type { ResponseRecord } from '../../src/shared/records/response'
import type { SentForm } from '../../src/shared/records/shared'

beforeEach(() => vi.useFakeTimers())
afterEach(() => vi.useRealTimers())

const yes = { retCode: '200' } as const
const no = { retCode: '400', retMsg: '有误' } as const
const none = { retCode: '600' } as const
const broken = { retCode: '500' } as const
const told = { retCode: '500', retMsg: '维护中' } as const
const lost = { retCode: '' } as const
const unsent = { retCode: '', isUnsent: true } as const

interface Try {
  answer: ResponseRecord<unknown>
  /** what the server is found to have afterwards; nothing when it can't be asked */
  found?: boolean
  /** seconds that pass before it */
  after?: number
}

test.for<[what: string, tries: Try[], outcome: string, mayStillArrive: boolean]>([
  ['an answer is an answer', [{ answer: yes }], 'confirmed', false],
  ['a refusal is one', [{ answer: no }], 'refused 有误', false],
  ['one without a word too', [{ answer: none }], 'refused 系统错误', false],
  ['what never left the phone is gone', [{ answer: unsent }], 'unsent 无法连接服务器，请稍后重试', false],
  ['a lost answer whose form is there', [{ answer: lost, found: true }], 'confirmed', false],
  ['a lost answer whose form may still come', [{ answer: lost, found: false }], 'unknown', true],
  ['a lost answer, and nobody can tell', [{ answer: lost }], 'unknown', true],
  ['a failure that left nothing is over', [{ answer: broken, found: false }], 'failed 系统错误', false],
  ['in the words of the server', [{ answer: told, found: false }], 'failed 维护中', false],
  ['a failure, and nobody can tell', [{ answer: broken }], 'unknown', true],
  [
    'refused, since the first try has arrived',
    [
      { answer: lost, found: false },
      { answer: no, found: true },
    ],
    'confirmed',
    false,
  ],
  [
    'refused, and told so, while the first try may still arrive',
    [
      { answer: lost, found: false },
      { answer: no, found: false, after: 50 },
    ],
    'refused 有误',
    true,
  ],
  [
    'refused, and the first try can no longer arrive',
    [
      { answer: lost, found: false },
      { answer: no, found: false, after: 61 },
    ],
    'refused 有误',
    false,
  ],
  [
    'a second try that never left says nothing of the first',
    [{ answer: lost, found: false }, { answer: unsent }],
    'unsent 无法连接服务器，请稍后重试',
    true,
  ],
])('%s', async ([, tries, outcome, mayStillArrive]) => {
  let found: boolean | undefined
  const delivery = useDelivery(() => Promise.resolve(found))
  let last: Result = { state: 'unknown' }
  for (const { answer, after = 0, ...then } of tries) {
    vi.advanceTimersByTime(after * 1000)
    last = await delivery.deliver({ no: '', text: 'a form' }, async () => {
      found = then.found
      return answer
    })
  }
  const reason = last.state === 'unknown' ? undefined : last.reason
  expect([last.state, reason].filter(Boolean).join(' ')).toBe(outcome)
  expect(!!(await delivery.pending())).toBe(mayStillArrive)
  // Whoever is told why hears of the earlier try, too.
  expect(!!reason && !!last.mayHaveArrived).toBe(!!reason && mayStillArrive)
})

test('what went out from a window is asked about there first, and what another one has noted since stays', async () => {
  let noted: SentForm | undefined
  const isOwn = ({ no }: SentForm) => !noted || noted.no === no
  const note: PendingStore = {
    read: async () => noted,
    write: async (sent) => isOwn(sent) && (noted = sent),
    remove: async (sent) => isOwn(sent) && (noted = undefined),
  }
  const arrived: string[] = []
  const open = () => useDelivery(async ({ no }) => arrived.includes(no) || undefined, note)
  const send = (window: ReturnType<typeof open>, no: string) =>
    window.deliver({ no, text: `form ${no}` }, async () => lost)

  const [first, second] = [open(), open()]
  await send(first, '1')
  // The home page has shown the outcome in another window, which then sends the next form.
  noted = undefined
  await send(second, '2')
  // While both are pending, neither is sent again.
  expect((await first.look('form 1')).state).toBe('blocked')
  const again = vi.fn(async () => yes)
  expect(await first.deliver({ no: '1', text: 'form 1' }, again)).toEqual({ state: 'unknown' })
  expect(again).not.toHaveBeenCalled()
  arrived.push('1', '2')
  const { sent, state } = await first.look('form 1')
  expect([sent?.no, state]).toEqual(['1', 'arrived'])
  await first.forget(sent!)
  expect(noted).toMatchObject({ no: '2' })
  // While a third one was being checked that one went out: only one does.
  const third = vi.fn(async () => yes)
  expect(await open().deliver({ no: '3', text: 'form 3' }, third)).toEqual({ state: 'unknown' })
  expect(third).not.toHaveBeenCalled()
  // A confirmed form is no longer the page's own, even if another window stores it again.
  await second.deliver({ no: '2', text: 'form 2' }, async () => yes)
  expect(second.isOwn({ no: '2', text: 'form 2', time: 0 })).toBe(false)
})
