// Composables that need no page: choices in a sheet, the order of responses, finding a row, and the dates of a stay.
import { expect, test, vi } from 'vitest'
import type { Paged, ResponseRecord } from '#domain/records/response'
import { useLatestRequest } from '../../src/composables/data/use-latest-request'
import { useReloadOnAppear } from '../../src/composables/data/use-reload-on-appear'
import { settleStay } from '../../src/composables/forms/stay'
import { useChoices } from '../../src/composables/forms/use-choices'
import { findRecentRow } from '../../src/composables/lists/find-rows'

const phone = vi.hoisted(() => ({ appear: (): unknown => undefined }))
vi.mock('@/phone', () => ({
  usePhone: () => ({
    onAppear: (handler: () => unknown) => void (phone.appear = handler),
    onDisappear() {},
    every() {},
  }),
}))
vi.mock('@/shared', () => ({ useShared: () => ({}) }))

const rows = ['', 'a', 'b', 'c', 'z'].map((code) => ({ code }))

test.for<[string, Parameters<typeof useChoices<string>>[0], string, string, boolean]>([
  [
    '不限 is deselected by another choice, and selected again when none is left',
    { defaultCodes: [''], multiple: true },
    'baab',
    ' ',
    false,
  ],
  [
    'several chosen rows keep the order of the list',
    { defaultCodes: [''], multiple: true },
    'ca',
    'a c',
    true,
  ],
  ['a choice replaces the one before, and stays at a second tap', {}, 'abb', 'b', true],
  ['with `canDeselect` a second tap removes the choice', { canDeselect: true }, 'aabb', '', false],
  ['an exclusive choice removes the others', { exclusive: ['z'], multiple: true }, 'abz', 'z', true],
  ['another choice removes the exclusive one', { exclusive: ['z'], multiple: true }, 'zab', 'a b', true],
  ['at most two rows can be chosen', { multiple: 2 }, 'abca', 'b', true],
])('%s', ([, rules, taps, chosen, isFiltering]) => {
  const choices = useChoices<string>(rules)
  for (const code of taps) choices.choose(code)
  const marked = rows.filter(({ code }) => choices.isChosen(code)).map(({ code }) => code || ' ')
  expect([marked.join(' '), choices.isFiltering.value]).toEqual([chosen, isFiltering])
  expect(choices.selectedOf(rows).map(({ code }) => code)).not.toContain('')
})

test.for([
  ['za', 'z'],
  ['abz', 'a b'],
  ['', ''],
])('of the codes "%s" from a page only those that go together are chosen', ([codes, chosen]) => {
  const choices = useChoices<string>({ exclusive: ['z'], multiple: true })
  choices.choose('c')
  choices.set([...codes!])
  expect(
    choices
      .selectedOf(rows)
      .map(({ code }) => code)
      .join(' '),
  ).toBe(chosen)
})

type Receive = (text: string | undefined) => void
type Response = Promise<string | undefined>
function latestRequest(receive: Receive) {
  const latest = useLatestRequest()
  return (response: Response) => latest(response, receive)
}
function reloadOnAppear(receive: Receive) {
  let loaded: Response
  useReloadOnAppear(() => loaded, receive)
  return (response: Response) => {
    loaded = response
    return phone.appear()
  }
}
test.for<[string, (receive: Receive) => (response: Response) => unknown, string[], string[]]>([
  ['`useLatestRequest` drops a response after a newer request', latestRequest, ['2 new', '1 old'], ['new']],
  [
    '`useReloadOnAppear` drops a response after a newer response',
    reloadOnAppear,
    ['2 new', '1 old'],
    ['new'],
  ],
  [
    '`useReloadOnAppear` keeps a response if the newer request was lost',
    reloadOnAppear,
    ['2', '1 old'],
    ['old'],
  ],
])('%s', async ([, use, responses, expected]) => {
  const received: (string | undefined)[] = []
  const send = use((text) => received.push(text))
  const respond: ((response?: string) => void)[] = []
  const request = () => send(new Promise((resolve) => respond.push(resolve)))
  const requests = [request(), request()]
  for (const response of responses) {
    const [number, text] = response.split(' ')
    respond[Number(number) - 1]!(text)
  }
  await Promise.all(requests)
  expect(received).toEqual(expected)
})

test.for<[title: string, key: string, lostPage: number | undefined, found: unknown]>([
  ['is found on a later page', '24', undefined, '24'],
  ["isn't found", 'none', undefined, false],
  ['is unknown if a page fails to load', '24', 2, undefined],
])(
  'with a server that sends only ten rows at a time, the wanted row %s',
  async ([, key, lostPage, found]) => {
    const rows = Array.from({ length: 25 }, (_, index) => String(index))
    const requestPage = async (page: number): Promise<ResponseRecord<Paged<string>>> =>
      page === lostPage
        ? { retCode: '' }
        : { retCode: '200', data: { totalCount: rows.length, items: rows.slice((page - 1) * 10, page * 10) } }
    expect(await findRecentRow(requestPage, (row) => row, key)).toBe(found)
  },
)

const before = { start: '2024-02-26', end: '2024-02-28' }
test.for([
  [before, { start: '2024-02-28', end: '2024-03-02' }, '2024-02-28 2024-03-02', undefined],
  [before, { start: '2024-02-27', end: '2024-02-27' }, '2024-02-27 2024-02-28', '离店时间不能和入住时间相同'],
  [before, { start: '2024-02-29', end: '2024-02-29' }, '2024-02-29 2024-03-01', '离店时间不能和入住时间相同'],
  [before, { start: '2024-02-29', end: '2024-02-20' }, '2024-02-29 2024-03-01', '离店时间不能早于入住时间'],
] as const)('a stay after a choice: %j', ([current, picked, days, reason]) => {
  const { stay, error } = settleStay(current, picked)
  expect([`${stay.start} ${stay.end}`, error]).toEqual([days, reason])
})
