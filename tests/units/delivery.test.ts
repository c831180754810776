// What becomes of a form whose answers get lost: it goes out once, and nothing else before that is clear.
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { useDelivery, type Note } from '../../src/composables/sending/use-delivery'
import type { ResponseRecord } from '../../src/shared/records/response'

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
  ['an answer is an answer', [{ answer: yes }], '200', false],
  ['a refusal is one', [{ answer: no }], '400 有误', false],
  ['one without a word too', [{ answer: none }], '400 系统错误', false],
  ['what never left the phone is gone', [{ answer: unsent }], ' 无法连接服务器，请稍后重试', false],
  ['a lost answer whose form is there', [{ answer: lost, found: true }], '200', false],
  ['a lost answer whose form may still come', [{ answer: lost, found: false }], '', true],
  ['a lost answer, and nobody can tell', [{ answer: lost }], '', true],
  ['a failure that left nothing is over', [{ answer: broken, found: false }], ' 系统错误', false],
  ['in the words of the server', [{ answer: told, found: false }], ' 维护中', false],
  ['a failure, and nobody can tell', [{ answer: broken }], '', true],
  [
    'refused, since the first try has arrived',
    [
      { answer: lost, found: false },
      { answer: no, found: true },
    ],
    '200',
    false,
  ],
  [
    'refused, and told so, while the first try may still arrive',
    [
      { answer: lost, found: false },
      { answer: no, found: false, after: 50 },
    ],
    '400 有误',
    true,
  ],
  [
    'refused, and the first try can no longer arrive',
    [
      { answer: lost, found: false },
      { answer: no, found: false, after: 61 },
    ],
    '400 有误',
    false,
  ],
  [
    'a second try that never left says nothing of the first',
    [{ answer: lost, found: false }, { answer: unsent }],
    ' 无法连接服务器，请稍后重试',
    true,
  ],
])('%s', async ([, tries, outcome, mayStillArrive]) => {
  let found: boolean | undefined
  const delivery = useDelivery(() => Promise.resolve(found))
  let last: ResponseRecord<unknown> = lost
  for (const { answer, after = 0, ...then } of tries) {
    vi.advanceTimersByTime(after * 1000)
    last = await delivery.deliver({ text: 'a form' }, async () => {
      found = then.found
      return answer
    })
  }
  expect([last.retCode, last.retMsg].filter((part) => part !== undefined).join(' ')).toBe(outcome)
  expect(!!(await delivery.unheard())).toBe(mayStillArrive)
  // Whoever is told why hears of the earlier try, too.
  expect(!!last.mayStand).toBe(!!last.retMsg && mayStillArrive)
})

test('what went out from a window is asked about there first, and what another one has noted since stays', async () => {
  type Form = { no: string; text: string }
  let noted: Awaited<ReturnType<Note<Form>['read']>>
  const isOwn = ({ no }: Form) => !noted || noted.no === no
  const note: Note<Form> = {
    read: async () => noted,
    write: async (sent) => isOwn(sent) && (noted = sent),
    remove: async (sent) => isOwn(sent) && (noted = undefined),
  }
  const arrived: string[] = []
  const open = () => useDelivery<Form>(async ({ no }) => arrived.includes(no) || undefined, note)
  const send = (window: ReturnType<typeof open>, no: string) =>
    window.deliver({ no, text: `form ${no}` }, async () => lost)

  const [first, second] = [open(), open()]
  await send(first, '1')
  // Home has told the outcome in another window, where the next one goes out.
  noted = undefined
  await send(second, '2')
  arrived.push('1', '2')
  const { sent, hasArrived } = await first.look()
  expect([sent?.no, hasArrived]).toEqual(['1', true])
  await first.forget(sent!)
  expect(noted).toMatchObject({ no: '2' })
  // While a third one was being checked that one went out: only one does.
  const third = vi.fn(async () => yes)
  expect(await open().deliver({ no: '3', text: 'form 3' }, third)).toEqual(lost)
  expect(third).not.toHaveBeenCalled()
})
