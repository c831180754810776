// The page that a message opens, and the parameters of that page.
import { expect, test } from 'vitest'
import type { Message } from '#domain/records/message'
import { approvalChannels } from '@/components/approval/tasks'
import { routeOf } from '@/components/message/routes'

const kinds = ['ASSIGNMENT', 'APPLY_PROGRESS', 'SYS'] as const

const routeText = (subType: string, bizType: Message['bizType'], bizNo = 'N1') => {
  const [page = '', parameters] = routeOf({ bizType, pushMsgExtAttr: { subType, bizNo } } as Message) ?? []
  // The number is left out here: nearly every page gets it.
  return Object.entries(parameters ?? {}).reduce(
    (address, [key, value]) => (key === 'no' || value === undefined ? address : `${address} ${key}=${value}`),
    page.replace('components/', ''),
  )
}

test.each([
  ['REIM', 'expense/expense-detail role=0 from=msg', 'expense/expense-detail from=msg'],
  ['LOAN', 'main/loan-detail role=0 from=msg', 'main/loan-detail from=msg'],
  ['MATTER', 'travel/travel-detail role=0 from=msg', 'travel/travel-detail from=msg'],
  ['FLIGHT', 'order/order-detail from=msg', 'order/order-detail from=msg'],
  ['HOTEL', 'hotel/order-approval from=msg', 'hotel/order-detail from=msg'],
  [
    'QUOTA',
    'personal/quota-approval role=1 from=1',
    'personal/quota-approval role=1 from=0',
    'personal/quota-approval role=1',
  ],
  ['FLIGHT_CHANGE', 'order/change-approval from=msg', 'order/fly-change-detail from=msg type=1'],
  ['constructor', '', ''],
])('%s', (subType, assignment, progress, system = progress) => {
  expect(kinds.map((kind) => routeText(subType, kind))).toEqual([assignment, progress, system])
})

test('each kind of application has its own channel for decisions', () => {
  expect(new Set(approvalChannels).size).toBe(approvalChannels.length)
})

test('without a number only a message about records opens a page: their list', () => {
  expect(kinds.map((kind) => routeText('REIM', kind, ''))).toEqual(['', '', 'consume/consume-list'])
  expect(routeText('LOAN', 'SYS', '')).toBe('')
  expect(routeOf({ bizType: 'SYS' } as Message)).toBeUndefined()
})
