/*
 * Checks the shared helpers behind the lists on the pages: sorting contacts, finding a status,
 * choosing an expense item, tab badges, room features and the approval history. One page with its
 * utils and business serves the whole run, so a helper that kept a caller's change would affect
 * later tests. The status test looks for just that by changing a result and asking again.
 */
import { describe, expect, test } from 'vitest'
import type { StepResult, StepState } from '#domain/codes/approvals'
import { createApi } from '@/shared/api'
import { createBusiness, type TabBadge } from '@/shared/business'
import { createUtils } from '@/shared/utils'
import { createPhone } from './fake-phone'

const page = createPhone().open('components/main/main-mv')
const utils = createUtils(page)
const business = createBusiness(page, createApi(page, utils), utils)

/** Sorts entries with these letters, and returns the index that each had before. */
const oldIndexes = (...letters: (string | undefined)[]) =>
  business
    .bubbleContact(letters.map((firstLetter, index) => ({ firstLetter, index })))
    .map((entry) => entry.index)

test('contacts are sorted by first letter, and those with equal letters can change their order', () => {
  expect(oldIndexes('b', 'A', 'B')).toEqual([1, 0, 2])
  // The sort isn't stable: 'B' and 'b' count as equal, yet come out swapped once 'a' has moved to
  // the front. An entry without a letter comes before those with one.
  expect(oldIndexes('B', 'b', 'a')).toEqual([2, 1, 0])
  expect(oldIndexes('A', undefined)).toEqual([1, 0])
})

test('a status is found by its code as a text or a number, and each call returns its own copy', () => {
  /** A server may send a code that this version doesn't know. */
  const sent = (code: unknown) => code as never
  expect(business.getHotelStatus(sent(10))).toEqual({ name: '支付失败', color: '#fa4e4e' })
  // 'constructor' is a name that plain objects inherit, so a lookup that doesn't check for own
  // keys would return a function here instead of undefined.
  expect([
    business.getHotelStatus(sent('unknown')),
    business.getInsStatus(sent('')),
    business.getFlyStatus(sent('constructor')),
    business.getRechStatus(sent('unknown')),
  ]).toEqual(Array(4).fill(undefined))
  expect([business.getLoanStatus('32')?.name, business.getReimStatus(sent('unknown'))]).toEqual([
    '待还款',
    undefined,
  ])
  business.getQuotaStatus('2')!.name = 'changed'
  expect(business.getQuotaStatus('2')?.name).toBe('已通过')
})

// Goods without a name are passed over, and goods that match nothing give an empty text rather
// than undefined.
test.each([
  [[{ name: '餐费' }, { name: '住宿' }], '20'],
  [[{}, { name: '住宿及餐饮' }], '30'],
  [[{ name: '办公用品' }], ''],
])('the expense item of goods %j is "%s"', (goods, item) =>
  expect(business.getReimItemType(goods)).toBe(item),
)

// The width grows with the digits: 24 for one, 36 for two, 50 for three. Zero, negative, empty and
// missing counts hide the badge and set its count to 0, while a shown count keeps its type, so '5'
// stays a text.
test.each([
  [9, 24, true, 9],
  ['5', 24, true, '5'],
  [99, 36, true, 99],
  [100, 50, true, 100],
  [0, 1, '', 0],
  ['', 1, '', 0],
  [undefined, 1, '', 0],
  [-1, 36, '', 0],
])('the badge of %j', (count, iconWidth, iconShow, iconCount) => {
  // The entry starts out visible with a count of 3, so a hidden badge proves that initCount
  // overwrites old values in place.
  const tabs: TabBadge[] = [{ iconWidth: 1, iconShow: true, iconCount: 3 }]
  business.initCount(0, count, tabs)
  expect(tabs).toEqual([{ iconWidth, iconShow, iconCount }])
})

test('the features of a room, in their order', () => {
  // A capacity of 0 gives no row, while the network code '9' gives a row with an empty text.
  const room = { area: 25, hasWindow: true, broadnet: '9', capcity: 0 }
  expect(business.initDevices(room as object)).toEqual([
    { src: 'assets:icon_hotel_area.png', text: '25平米' },
    { src: 'assets:icon_hotel_bed.png', text: '有窗' },
    { src: 'assets:icon_hotel_wifi.png', text: '' },
  ])
})

describe('the approval history', () => {
  // The first value tells whether the step is finished: '0' adds the waiting text, '1' the result,
  // if there is one. A name goes in brackets after its level, and stands alone where the level is
  // missing.
  test.each([
    ['1', '经理', undefined, '1', '经理已审批通过'],
    ['1', '经理', '李娜', '0', '经理（李娜）已审批驳回'],
    ['1', undefined, '李娜', '2', '李娜提交申请'],
    ['1', '经理', '李娜', '', '经理（李娜）'],
    ['0', '经理', '李娜', '', '经理（李娜） 待审批'],
    [undefined, undefined, undefined, undefined, ''],
  ])('%s %s %s %s', (reason, level, name, result, text) =>
    expect(business.formatHistory(reason as StepState, level, name, '部门审批', result as StepResult)).toBe(
      text,
    ),
  )

  test('continues with that of the rejected application', () => {
    const node = { name: '部门审批', assigneeName: '李娜', startTime: '09:00', deleteReason: '0' } as const
    const done = {
      ...node,
      approveRet: '0',
      approveDesc: '超标',
      endTime: '10:00',
      deleteReason: '1',
    } as const
    // The given colour is used for the waiting step of the current application only; the waiting
    // step of the rejected one has its own grey. A step for filling in again separates the two.
    const steps = business.historySteps([node], '#dcdcdc', [node, done])
    expect(steps.map(({ title, desc, bgcolor }) => [title, desc, bgcolor])).toEqual([
      ['【部门审批】', '李娜 待审批 09:00', '#dcdcdc'],
      ['重新填报', '', '#3dc26c'],
      ['【部门审批】', '李娜 待审批 09:00', '#e0e0e0'],
      ['【部门审批】超标', '李娜已审批驳回 10:00', '#fa4e4e'],
    ])
    // The first step has the space above and the last one the space below. The line and padding
    // lead to a following step, so the last has neither, and a single step is first and last at
    // once.
    expect(steps.map(({ top, bottom, pb, width }) => [top, bottom, pb, width])).toEqual([
      [20, 0, 42, 1],
      [0, 0, 42, 1],
      [0, 0, 42, 1],
      [0, 20, 0, 0],
    ])
    expect(business.historySteps([node], '#e0e0e0')[0]).toMatchObject({
      top: 20,
      bottom: 20,
      pb: 0,
      width: 0,
    })
  })
})
