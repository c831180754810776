// The kinds of application that an approver meets: how their rows look and which page shows them.
import type { ApprovalTask, ApplyType } from '@/shared/records/approval'
import { settings } from '@/settings'
import type { PageLink } from '@/shared/tables'
import type { DecisionChannel } from '@/shared/tables/approvals'
import type { Decision } from '@/composables/use-decision'

/** An application with its task, and the place of its row in the list. */
interface OpenTask {
  no: string
  taskId: string
  index: string
}

interface Kind {
  img: string
  label: string
  moneycolor?: string
  /** the table in which the state of its applications stands */
  status:
    | 'getLoanStatus'
    | 'getReimStatus'
    | 'getMatterStatus'
    | 'getQuotaStatus'
    | 'getFlyStatus'
    | 'getRechStatus'
    | 'getHotelStatus'
  /** the page on which it is decided, and the one on which it is read afterwards */
  pending: (task: OpenTask) => PageLink
  done: (no: string) => PageLink
  /** where the page of the decision reports it */
  channel: DecisionChannel
}

const orange = '#ffa800'
const decide = { role: '0' }
const read = { role: '1' }

const kinds: Record<ApplyType | 'change', Kind> = {
  '1': {
    img: 'assets:mine_loan.png',
    label: '借款',
    moneycolor: orange,
    status: 'getLoanStatus',
    pending: (task) => ['components/main/loan-detail', { ...task, ...decide }],
    done: (no) => ['components/main/loan-detail', { no, ...read }],
    channel: 'loanapproval',
  },
  '2': {
    img: 'assets:mine_expense.png',
    label: '报销',
    moneycolor: '#13b2ff',
    status: 'getReimStatus',
    pending: (task) => ['components/expense/expense-detail', { ...task, ...decide }],
    done: (no) => ['components/expense/expense-detail', { no, ...read }],
    channel: 'expapproval',
  },
  '3': {
    img: 'assets:mine_business.png',
    label: '出差',
    status: 'getMatterStatus',
    pending: (task) => ['components/travel/travel-detail', { ...task, ...decide }],
    done: (no) => ['components/travel/travel-detail', { no, ...read, from: 'msg' }],
    channel: 'travelapproval',
  },
  '4': {
    img: 'assets:mine_fee.png',
    label: '额度申请',
    moneycolor: orange,
    status: 'getQuotaStatus',
    pending: (task) => ['components/personal/quota-approval', { ...task, ...decide, from: '1' }],
    done: (no) => ['components/personal/quota-approval', { no, ...read, from: '1' }],
    channel: 'quotaapproval',
  },
  '5': {
    img: 'assets:consume_fly.png',
    label: '飞机消费',
    moneycolor: orange,
    status: 'getFlyStatus',
    pending: (task) => ['components/order/fly-approval', { ...task, ...decide }],
    done: (no) => ['components/order/fly-approval', { no, ...read }],
    channel: 'flyapproval',
  },
  change: {
    img: 'assets:consume_fly.png',
    label: '飞机消费',
    moneycolor: orange,
    status: 'getRechStatus',
    pending: (task) => ['components/order/change-approval', { ...task }],
    done: (no) => ['components/order/fly-change-detail', { no, ...read, type: '1', from: 'msg' }],
    channel: 'changeapproval',
  },
  '6': {
    img: 'assets:consume_hotel.png',
    label: '酒店消费',
    moneycolor: orange,
    status: 'getHotelStatus',
    pending: (task) => ['components/hotel/order-approval', { ...task, from: '1' }],
    done: (no) => ['components/hotel/order-approval', { no, from: '2' }],
    channel: 'hotelapproval',
  },
}

export const approvalChannels = Object.values(kinds).map(({ channel }) => channel)

const isChange = ({ applyType, extAttr }: ApprovalTask) => applyType === '5' && String(extAttr) === '1'

/** Undefined for a kind that this version doesn't know. */
export const kindOf = (task: ApprovalTask): Kind | undefined =>
  kinds[isChange(task) ? 'change' : task.applyType]

/** What both lists show of a task. */
export function cardOf(task: ApprovalTask) {
  const kind = kindOf(task)
  const [start = '', end = ''] = task.summary?.split('-') ?? []
  return {
    img: kind?.img,
    label: kind?.label,
    moneycolor: kind?.moneycolor,
    name: task.applyUser?.realName,
    showfly: task.applyType === '5',
    start,
    end,
    exttra: isChange(task) ? '改签' : '',
  }
}

/** The kinds of countdown for the orders that have to be paid within some minutes. */
export function paymentWindow(task: ApprovalTask): 1 | 2 | undefined {
  if (!task.createAt || isChange(task)) return undefined
  return task.applyType === '5' ? 1 : task.applyType === '6' ? 2 : undefined
}

/** What is sent with a decision: every kind adds what the server wants to see of it. */
export const decisionOn = (task: ApprovalTask, attitude: 0 | 1): Decision => ({
  applyNo: task.applyNo,
  taskId: task.taskId,
  attitude,
  ...(task.applyType === '5' && {
    applyType: isChange(task) ? 'change' : 'order',
    safeCode: settings.safeCode,
  }),
  ...(task.applyType === '6' && { checkAmount: task.payAmount }),
})
