// The rules of the claim form: validation errors, amounts, companions and allowances.
import { expect, test } from 'vitest'
import type { Allowance } from '#domain/records/claim'
import type { PassedLine } from '#domain/records/line'
import { payableAmount } from '#domain/rules/claims/allowances'
import { isMoney, validateAllowance } from '../../src/components/expense/allowance-form'
import {
  changeType,
  claimSnapshot,
  dropLines,
  newDraft,
  paidByCompany,
  paidByPerson,
  payoutAmount,
  peopleOf,
  setCompanions,
  setLines,
  updateLine,
  validateClaim,
  type ClaimDraft,
} from '../../src/components/expense/claim-form'
import { withChange } from '../../src/widgets/claims/allowances'
import { lineTexts } from '../../src/widgets/claims/line-texts'

const person = (name: string) => ({ userId: name, userName: name })
const line = (lineId: string, change: object = {}) =>
  ({
    lineId,
    reimItem: '19',
    lineType: '1',
    reimAmount: 100,
    lineDate: '2024-05-06 08:30:00',
    acntDeptId: 'd-1',
    retinues: [],
    ...change,
  }) as unknown as PassedLine
const draftOf = (change: Partial<ClaimDraft>): ClaimDraft => ({
  ...newDraft(),
  reimType: '10',
  businessNature: 'n-1',
  lines: [line('a')],
  ...change,
})

const guests = { reimType: '20', customer: '示例公司' } as const
const wrongKind = '消费记录费用类别填写有误，请检查'
const differentDepartments = '消费记录存在不相同的费用部门，请检查'
test.for<[Partial<ClaimDraft>, string | undefined]>([
  [{ lines: [], reimType: '', businessNature: '' }, '请添加消费明细'],
  [{ reimType: '', businessNature: '' }, '请选择报销类型'],
  [{ businessNature: '' }, '请选择报销性质'],
  [{}, undefined],
  [{ reimType: '20', customer: ' ' }, '请输入相关公司名称或团队名称'],
  ...['', '0', '两人'].map((attendNumber): [object, string] => [
    { ...guests, attendNumber },
    '请输入招待人数',
  ]),
  ...['-2', '2.5'].map((attendNumber): [object, string] => [
    { ...guests, attendNumber },
    '请输入正确的参与人数(不能小于1)',
  ]),
  [{ ...guests, attendNumber: '1000' }, '参与人数不能大于999'],
  [{ ...guests, attendNumber: ' 999 ' }, undefined],
  [{ reimType: '30', lines: [line('a'), line('b', { reimItem: '12', acntDeptId: 'd-2' })] }, wrongKind],
  [{ reimType: '30', wrongTypeLines: [line('a', { reimItem: '12' })] }, wrongKind],
  [{ lines: [line('a'), line('b', { acntDeptId: 'd-2' })] }, differentDepartments],
  [{ lines: [line('a'), line('b', { acntDeptId: undefined })] }, differentDepartments],
  [{ lines: [line('a', { acntDeptId: '' }), line('b', { acntDeptId: undefined })] }, undefined],
])('a claim with %o', ([change, error]) => {
  expect(validateClaim(draftOf(change))).toBe(error)
})

const company = { lineType: '0' as const, reimAmount: 500 }
test.for<[name: string, lines: PassedLine[], allowance: number, loans: string[], claimed: number]>([
  ['leaves out what the company has paid', [line('a', company)], 0, [], 0],
  [
    'is exact to the cent',
    [line('a', { reimAmount: 120.1 }), line('b', { reimAmount: 80.2 }), line('c', company)],
    0,
    [],
    200.3,
  ],
  ['contains the allowance', [line('a')], 200.55, ['0.10', '0.20'], 300.25],
  ['is never below 0', [line('a', { reimAmount: 300 })], 200, ['600.00'], 0],
])('the claimed amount %s', ([, lines, allowance, amounts, claimed]) => {
  const loans = amounts.map((loanAmount) => ({ loanNo: loanAmount, loanAmount }))
  expect(payoutAmount({ lines, loans }, allowance)).toBe(claimed)
})
test('the totals of what the applicant and the company have paid', () => {
  const lines = [line('a', { reimAmount: 120.1 }), line('b', { reimAmount: 80.2 }), line('c', company)]
  expect([paidByPerson(lines), paidByCompany(lines)]).toEqual([200.3, 500])
})

test('companions are the consumers of the records, then the people who were added', () => {
  const draft = draftOf({ lines: [] })
  const names = () => peopleOf(draft).map(({ userId }) => userId)
  setCompanions(draft, [person('Wu')])
  setLines(draft, [
    line('a', { retinues: [person('me'), person('Li')] }),
    line('b', { retinues: [person('Li'), person('Sun')] }),
  ])
  expect(names()).toEqual(['me', 'Li', 'Sun', 'Wu'])
  // The picker returns the consumers too. They still leave the claim with their records.
  setCompanions(draft, [person('Li'), person('Sun'), person('Zhao')])
  expect(names()).toEqual(['me', 'Li', 'Sun', 'Zhao'])
  // Added companions belong to travel claims only.
  draft.reimType = '20'
  expect(names()).toEqual(['me', 'Li', 'Sun'])
  draft.reimType = '10'
  dropLines(draft, ['b'])
  expect(names()).toEqual(['me', 'Li', 'Zhao'])
  dropLines(draft, ['a'])
  expect(names()).toEqual(['Zhao'])
  // A person who was added before they became a consumer stays in the claim without the record.
  setLines(draft, [line('c', { retinues: [person('Zhao')] })])
  setCompanions(draft, [person('Wu')])
  expect(names()).toEqual(['Zhao', 'Wu'])
  dropLines(draft, ['c'])
  expect(names()).toEqual(['Zhao', 'Wu'])
})

test('a claim for local travel accepts no other record, and keeps the old version of a changed one', () => {
  const draft = draftOf({ reimType: '30', lines: [] })
  expect(setLines(draft, [line('x', { reimItem: '12' }), line('a'), line('b'), line('a')])).toBe(false)
  expect(
    draft.lines.map(({ lineId }) => lineId),
    'each once',
  ).toEqual(['a', 'b'])

  expect(updateLine(draft, line('elsewhere'))).toBeUndefined()
  expect(updateLine(draft, line('a', { reimItem: '12', reimAmount: 553 }))).toBe(false)
  expect(draft.lines[0]).toMatchObject({ reimItem: '19', reimAmount: 100 })
  expect(validateClaim(draft)).toBe(wrongKind)
  // A travel claim shows the record as it was saved.
  changeType(draft, '10', true)
  expect(draft.lines[0]).toMatchObject({ reimItem: '12', reimAmount: 553 })
  expect(validateClaim(draft)).toBeUndefined()
  changeType(draft, '30', true)
  expect(draft.lines.map(({ lineId }) => lineId)).toEqual(['b'])
  changeType(draft, '20', false)
  expect(draft.lines).toEqual([])
})

test.for<[change: object, order: string[]]>([
  [{ reimItem: '30', startDate: '2024-05-08', lineDate: '' }, ['b', 'a']],
  // After a cancelled time picker, the hour has no leading zero.
  [{ lineDate: '2024-05-07 9:05:00' }, ['a', 'b']],
])('an edited record with %o moves to the place of its date in the list', ([change, order]) => {
  const draft = draftOf({ lines: [line('a'), line('b', { lineDate: '2024-05-07 10:30:00' })] })
  expect(updateLine(draft, line('a', change))).toBe(true)
  expect(draft.lines.map(({ lineId }) => lineId)).toEqual(order)
})

const route = { startPoint: '北京', endPoint: '上海' }
const day = '2024-05-06 周一'
test.for<[object, object]>([
  [
    { reimItem: '11', tripDir: '2', ...route },
    { trip: 'assets:back_s.png', place: '北京-上海', date: day },
  ],
  [
    { reimItem: '13', tripDir: '', ...route },
    { trip: undefined, place: '北京-上海', date: day },
  ],
  [
    { reimItem: '13', tripDir: '', ...route, endPoint: undefined },
    { trip: undefined, place: '北京', date: day },
  ],
  [
    { reimItem: '19', tripDir: '1', ...route },
    { trip: undefined, place: '北京-上海', date: day },
  ],
  [
    { reimItem: '19', startPoint: '北京', endPoint: '' },
    { place: undefined, date: day },
  ],
  [
    { reimItem: '20', ...route },
    { place: undefined, date: day },
  ],
  [
    { reimItem: '30', travelCity: '上海', startDate: '2024-05-01', endDate: '2024-05-04 00:00:00' },
    { trip: 'assets:live_s.png', place: '上海', date: '2024-05-01 共3晚' },
  ],
])('the texts of a record with %o', ([change, texts]) => {
  expect(lineTexts(line('a', change))).toMatchObject(texts)
})

const allowance = (change: Partial<Allowance> = {}) =>
  ({
    userId: 'Li',
    userName: 'Li',
    travelAllewanAmount: 200,
    realTravelAllewanAmount: '',
    ...change,
  }) as Allowance
test('a granted allowance of 0 is not the same as one that is not granted yet', () => {
  const granted = ['', 150, '0', '--'].map((amount) =>
    payableAmount(allowance({ realTravelAllewanAmount: amount })),
  )
  expect(granted).toEqual([200, 150, 0, 200])
  expect(
    payableAmount({ ...allowance(), travelAllewanAmount: undefined! }),
    'neither requested nor granted',
  ).toBe(undefined)

  const rows = [allowance(), allowance({ userName: 'Wu' })]
  const changed = allowance({ userName: 'Sun' })
  const names = (change: Parameters<typeof withChange>[1]) =>
    withChange(rows, change).map(({ userName }) => userName)
  expect(names({ type: 'insert', editIndex: '', updateParams: changed })).toEqual(['Li', 'Wu', 'Sun'])
  expect(names({ type: 'update', editIndex: '0', updateParams: changed })).toEqual(['Sun', 'Wu'])
  expect(names({ type: 'delete', editIndex: '1' })).toEqual(['Li'])
})

test('an allowance needs a person, an amount, and a return after the departure', () => {
  expect(['0', '0.5', '0.05', '12', '12.3', '12.34'].filter((text) => !isMoney(text))).toEqual([])
  expect(['', '01', '12.', '.5', '1.234', '-3'].filter(isMoney)).toEqual([])
  const times = { travelStartTime: '2024-05-06 08:00:00', travelBackTime: '2024-05-06 08:00:00' }
  expect(validateAllowance({ ...times }, '12')).toBe('请选择同行人')
  expect(validateAllowance(allowance(times), '12.345')).toBe('输入补贴金额不正确')
  expect(validateAllowance(allowance(times), '12')).toBeUndefined()
  expect(validateAllowance(allowance({ ...times, travelBackTime: '2024-05-05 18:00:00' }), '12')).toBe(
    '去程时间不能大于返程时间',
  )
})

test.for<[isSame: boolean, change: object]>([
  [true, { remarks: '已补充', merchantName: '示例餐厅', fileIds: [] }],
  // The record editor writes hours without a leading zero, and empty texts for fields that it doesn't show.
  [true, { lineDate: '2024-05-06 8:30:00', reimAmount: '100.00', acntDeptId: '' }],
  [false, { lineType: '0' }],
  [false, { reimItem: '20' }],
  [false, { lineDate: '2024-05-07 08:30:00' }],
  [false, { retinues: [person('Li')] }],
  [false, { acntDeptId: 'd-2' }],
])('the claimed records are those that were shown: %s with %o', ([isSame, change]) => {
  const others = [line('b', { acntDeptId: '' })]
  const shown = claimSnapshot([line('a', { acntDeptId: '' }), ...others])
  expect(claimSnapshot([line('a', { acntDeptId: '', ...change }), ...others]) === shown).toBe(isSame)
})

test.for<[string, (draft: ClaimDraft) => unknown]>([
  ['correcting', (draft) => updateLine(draft, line('a'))],
  ['removing', (draft) => dropLines(draft, ['a'])],
])('after %s a record of the wrong type, the claim can be submitted', ([, mend]) => {
  const draft = draftOf({ reimType: '30', lines: [line('a'), line('b')] })
  updateLine(draft, line('a', { reimItem: '12' }))
  expect(validateClaim(draft)).toBe(wrongKind)
  mend(draft)
  expect(validateClaim(draft)).toBeUndefined()
})
