// Rules of behaviour that pages share: what is chosen in a sheet, whose answer counts, which stay can be.
import { expect, test } from 'vitest'
import { useLatestRequest, useNewestResponse } from '../../src/composables/data/use-latest-request'
import { settleStay } from '../../src/composables/forms/stay'
import { useChoices } from '../../src/composables/forms/use-choices'
import { findRecentRow } from '../../src/composables/lists/find-rows'
import type { Paged, ResponseRecord } from '../../src/shared/records/response'

const rows = ['', 'a', 'b', 'c', 'z'].map((code) => ({ code }))

test.for<[string, Parameters<typeof useChoices<string>>[0], string, string, boolean]>([
  [
    'several give way to 不限, which comes back with the last one',
    { anyCode: '', defaultCodes: [''], multiple: true },
    'baab',
    ' ',
    false,
  ],
  [
    'several hold in the order of their rows',
    { anyCode: '', defaultCodes: [''], multiple: true },
    'ca',
    'a c',
    true,
  ],
  ['one takes the place of another and stays at a second tap', { anyCode: '' }, 'abb', 'b', true],
  ['one that is free goes at a second tap', { canDeselect: true }, 'aabb', '', false],
  ['what holds alone drops the others', { exclusive: ['z'], multiple: true }, 'abz', 'z', true],
  ['and gives way to them', { exclusive: ['z'], multiple: true }, 'zab', 'a b', true],
  ['there is no room for a third of two', { multiple: 2 }, 'abca', 'b', true],
])('%s', ([, rules, taps, chosen, inForce]) => {
  const choices = useChoices<string>(rules)
  for (const code of taps) choices.choose(code)
  const marked = rows.filter(({ code }) => choices.isChosen(code)).map(({ code }) => code || ' ')
  expect([marked.join(' '), choices.isFiltering.value]).toEqual([chosen, inForce])
  expect(choices.selectedOf(rows).map(({ code }) => code)).not.toContain('')
})

test.for([
  ['za', 'z'],
  ['abz', 'a b'],
  ['', ''],
])('of %s, taken over from a page, only what can hold together is chosen', ([codes, chosen]) => {
  const choices = useChoices<string>({ anyCode: '', exclusive: ['z'], multiple: true })
  choices.choose('c')
  choices.set([...codes!])
  expect(
    choices
      .selectedOf(rows)
      .map(({ code }) => code)
      .join(' '),
  ).toBe(chosen)
})

test.for<[string, typeof useLatestRequest | typeof useNewestResponse, string[], string[]]>([
  [
    'an answer that a newer question has overtaken is not heard',
    useLatestRequest,
    ['2 new', '1 old'],
    ['new'],
  ],
  [
    'nor is one that a newer answer to the same question has overtaken',
    useNewestResponse,
    ['2 new', '1 old'],
    ['new'],
  ],
  ['but a question that was lost overtakes none', useNewestResponse, ['2', '1 old'], ['old']],
])('%s', async ([, use, answers, told]) => {
  const hear = use()
  const heard: string[] = []
  const settle: ((answer?: string) => void)[] = []
  const ask = () =>
    hear(new Promise<string | undefined>((resolve) => settle.push(resolve)), (answer) => heard.push(answer!))
  const asked = [ask(), ask()]
  for (const answer of answers) {
    const [question, text] = answer.split(' ')
    settle[Number(question) - 1]!(text)
  }
  await Promise.all(asked)
  expect(heard).toEqual(told)
})

test.for<[what: string, key: string, lost: number | undefined, found: unknown]>([
  ['stands on a later page', '24', undefined, '24'],
  ["isn't there", 'none', undefined, false],
  ['may stand on a page that nobody can have', '24', 2, undefined],
])(
  'a server gives ten rows at a time, whatever it is asked for, and the one looked for %s',
  async (given) => {
    const [, key, lost, found] = given
    const rows = Array.from({ length: 25 }, (_, at) => String(at))
    const ask = async (page: number): Promise<ResponseRecord<Paged<string>>> =>
      page === lost
        ? { retCode: '' }
        : { retCode: '200', data: { totalCount: rows.length, items: rows.slice((page - 1) * 10, page * 10) } }
    expect(await findRecentRow(ask, (row) => row, key)).toBe(found)
  },
)

const former = { start: '2024-02-26', end: '2024-02-28' }
test.for([
  [former, { start: '2024-02-28', end: '2024-03-02' }, '2024-02-28 2024-03-02', undefined],
  [former, { start: '2024-02-27', end: '2024-02-27' }, '2024-02-27 2024-02-28', '离店时间不能和入住时间相同'],
  [former, { start: '2024-02-29', end: '2024-02-29' }, '2024-02-29 2024-03-01', '离店时间不能和入住时间相同'],
  [former, { start: '2024-02-29', end: '2024-02-20' }, '2024-02-29 2024-03-01', '离店时间不能早于入住时间'],
] as const)('a stay after a choice: %j', ([before, picked, days, reason]) => {
  const { stay, error } = settleStay(before, picked)
  expect([`${stay.start} ${stay.end}`, error]).toEqual([days, reason])
})
