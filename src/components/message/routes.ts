// Where a message leads: to what it is about, with the rights of who reads it there.
import type { Message, MessageKind } from '@/shared/records/message'
import type { PageLink } from '@/shared/tables'

type Leads = (no: string) => PageLink

/** What waits for a decision is shown to its approver, all else to its owner. Neither can do anything there. */
const application = (
  page:
    'components/expense/expense-detail' | 'components/main/loan-detail' | 'components/travel/travel-detail',
) => {
  const own: Leads = (no) => [page, { no, from: 'msg' }]
  const approver: Leads = (no) => [page, { no, role: '0', from: 'msg' }]
  return { ASSIGNMENT: approver, APPLY_PROGRESS: own, SYS: own }
}
const flight: Leads = (no) => ['components/order/order-detail', { no, from: 'msg' }]
const hotel: Leads = (no) => ['components/hotel/order-detail', { no, from: 'msg' }]
const change: Leads = (no) => ['components/order/fly-change-detail', { no, from: 'msg', type: '1' }]
const quota =
  (from?: '0' | '1'): Leads =>
  (no) => ['components/personal/quota-approval', { no, role: '1', from }]

const routes = new Map<string, Partial<Record<MessageKind, Leads>>>([
  ['REIM', application('components/expense/expense-detail')],
  ['LOAN', application('components/main/loan-detail')],
  ['MATTER', application('components/travel/travel-detail')],
  [
    'HOTEL',
    {
      ASSIGNMENT: (no) => ['components/hotel/order-approval', { no, from: 'msg' }],
      APPLY_PROGRESS: hotel,
      SYS: hotel,
    },
  ],
  ['QUOTA', { ASSIGNMENT: quota('1'), APPLY_PROGRESS: quota('0'), SYS: quota() }],
  [
    'FLIGHT_CHANGE',
    {
      ASSIGNMENT: (no) => ['components/order/change-approval', { no, from: 'msg' }],
      APPLY_PROGRESS: change,
      SYS: change,
    },
  ],
])

/** Undefined for a message that only tells something. */
export function routeOf({ bizType, pushMsgExtAttr }: Message): PageLink | undefined {
  const { subType = '', bizNo = '' } = pushMsgExtAttr ?? {}
  if (bizNo) return (subType === 'FLIGHT' ? flight : routes.get(subType)?.[bizType])?.(bizNo)
  // Records that still have to be completed are found in their list.
  return subType === 'REIM' && bizType === 'SYS' ? ['components/consume/consume-list', {}] : undefined
}
