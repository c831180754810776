// The kinds of application that an approver decides: how their rows look, and which pages show them.
import { ApplyType, FlightTask, Role, type Attitude, type CountDown } from '#domain/codes/approvals'
import { isOneOf } from '#domain/codes/code'
import { RechType } from '#domain/codes/flights'
import type { ApprovalTask } from '#domain/records/approval'
import type { PageLink } from '@/between-pages'
import { applicationKinds } from '@/between-pages/application-kinds'
import type { DecisionChannel } from '@/between-pages/approvals'
import { QuotaReader, StayApproval } from '@/between-pages/codes'
import { orderKinds } from '@/between-pages/order-kinds'
import type { Decision } from '@/composables/sending/use-decision'
import { settings } from '@/settings'
import { tones } from '@/shared/tones'

interface OpenTask {
  no: string
  taskId: string
  /** the index of the task in the approver's list */
  index: string
}

interface Kind {
  img: string
  label: string
  moneycolor?: string
  /** the function of `business` that returns the name and the colour of the application's state */
  status:
    | 'getLoanStatus'
    | 'getReimStatus'
    | 'getMatterStatus'
    | 'getQuotaStatus'
    | 'getFlyStatus'
    | 'getRechStatus'
    | 'getHotelStatus'
  /** returns the page on which the approver decides on a task */
  pending: (task: OpenTask) => PageLink
  /** returns the page that shows the application after the decision */
  done: (no: string) => PageLink
  /** the kind of countdown in the task's row; only flight and hotel orders have a countdown */
  countDown?: CountDown
  channel: DecisionChannel
  /** how the page `approval-all` shows the task; missing for kinds that this page leaves out */
  all?: {
    title: string
    /** the code table with the names of the application's states */
    status: 'LOAN_STATUS' | 'REIM_STATUS' | 'MATTER_STATUS'
    /** the code table with the names of the application's types */
    type: 'LOAN_USE' | 'REIM_TYPE' | 'MATTER_TYPE'
    label: string
    page: (no: string, taskId: string) => PageLink
  }
}

const decide = { role: Role.decides } as const
const read = { role: Role.reads } as const
const { loan, claim, trip } = applicationKinds

const kinds: Record<ApplyType | 'change', Kind> = {
  [ApplyType.loan]: {
    img: 'assets:mine_loan.png',
    label: '借款',
    moneycolor: tones.money,
    status: 'getLoanStatus',
    pending: (task) => [loan.detail, { ...task, ...decide }],
    done: (no) => [loan.detail, { no, ...read }],
    channel: loan.decided,
    all: {
      title: '借款申请',
      status: 'LOAN_STATUS',
      type: 'LOAN_USE',
      label: '借款类型：',
      page: (no, taskId) => [loan.detail, { no, taskId, ...decide }],
    },
  },
  [ApplyType.claim]: {
    img: 'assets:mine_expense.png',
    label: '报销',
    moneycolor: tones.active,
    status: 'getReimStatus',
    pending: (task) => [claim.detail, { ...task, ...decide }],
    done: (no) => [claim.detail, { no, ...read }],
    channel: claim.decided,
    all: {
      title: '报销申请',
      status: 'REIM_STATUS',
      type: 'REIM_TYPE',
      label: '报销类型：',
      page: (no, taskId) => [claim.detail, { no, taskId, ...decide }],
    },
  },
  [ApplyType.matter]: {
    img: 'assets:mine_business.png',
    label: '出差',
    status: 'getMatterStatus',
    pending: (task) => [trip.detail, { ...task, ...decide }],
    done: (no) => [trip.detail, { no, ...read, from: 'msg' }],
    channel: trip.decided,
    all: {
      title: '事项申请',
      status: 'MATTER_STATUS',
      type: 'MATTER_TYPE',
      label: '事项类型：',
      page: (no) => ['components/matter/matter-detail', { no, ...decide }],
    },
  },
  [ApplyType.quota]: {
    img: 'assets:mine_fee.png',
    label: '额度申请',
    moneycolor: tones.money,
    status: 'getQuotaStatus',
    pending: (task) => [
      'components/personal/quota-approval',
      { ...task, ...decide, from: QuotaReader.approver },
    ],
    done: (no) => ['components/personal/quota-approval', { no, ...read, from: QuotaReader.approver }],
    channel: 'quotaapproval',
  },
  [ApplyType.flight]: {
    img: 'assets:consume_fly.png',
    label: '飞机消费',
    countDown: orderKinds.flight.approval.window,
    moneycolor: tones.money,
    status: 'getFlyStatus',
    pending: (task) => ['components/order/fly-approval', { ...task, ...decide }],
    done: (no) => ['components/order/fly-approval', { no, ...read }],
    channel: 'flyapproval',
  },
  change: {
    img: 'assets:consume_fly.png',
    label: '飞机消费',
    moneycolor: tones.money,
    status: 'getRechStatus',
    pending: (task) => ['components/order/change-approval', { ...task }],
    done: (no) => ['components/order/fly-change-detail', { no, ...read, type: RechType.change, from: 'msg' }],
    channel: 'changeapproval',
  },
  [ApplyType.hotel]: {
    img: 'assets:consume_hotel.png',
    label: '酒店消费',
    countDown: orderKinds.hotel.approval.window,
    moneycolor: tones.money,
    status: 'getHotelStatus',
    pending: (task) => ['components/hotel/order-approval', { ...task, from: StayApproval.open }],
    done: (no) => ['components/hotel/order-approval', { no, from: StayApproval.decided }],
    channel: 'hotelapproval',
  },
}

/** The channels on which pages of applications report an approver's decision, one for each kind of task. */
export const approvalChannels = Object.values(kinds).map(({ channel }) => channel)

const isChange = ({ applyType, extAttr }: ApprovalTask) =>
  applyType === ApplyType.flight && extAttr === FlightTask.change

/**
 * Returns how a task is shown and which pages it opens. Returns undefined if this version of the client doesn't know
 * the kind of task: then show `unknownKindMessage` when the user taps the task.
 */
export const taskKind = (task: ApprovalTask): Kind | undefined =>
  kinds[isChange(task) ? 'change' : task.applyType]

export const unknownKindMessage = '当前版本不支持查看该类申请'

/**
 * Returns the codes of an application's state and type. Each kind of application has codes of its own, and a task can be
 * of any kind. So the codes have the type `never`, which TypeScript accepts for every parameter.
 */
export const codesOf = ({ applyStatus, applyUse }: ApprovalTask) => ({
  /** the code of the state, for calls such as `business.getLoanStatus(status)` */
  status: applyStatus as never,
  /** the code of the type, for calls such as `nameOf('MATTER_TYPE', use)`. See `useCodeNames`. */
  use: applyUse as never,
})

/**
 * Returns the props that the cards of waiting tasks (`list-approval-child`) and of decided tasks (`list-approval-done`)
 * have in common. The caller adds the amount, the date, and the state or the countdown. For an unknown kind of task,
 * the picture and the label are undefined.
 */
export function taskCard(task: ApprovalTask) {
  const kind = taskKind(task)
  const [start = '', end = ''] = task.summary?.split('-') ?? []
  return {
    img: kind?.img,
    label: kind?.label,
    moneycolor: kind?.moneycolor,
    name: task.applyUser?.realName,
    showfly: task.applyType === ApplyType.flight,
    start,
    end,
    exttra: isChange(task) ? '改签' : '',
  }
}

/**
 * Returns the kind of countdown for `business.getCountDown`, or undefined if the task has no countdown or no
 * `createAt`.
 */
export const countDownKind = (task: ApprovalTask): CountDown | undefined =>
  task.createAt ? taskKind(task)?.countDown : undefined

/**
 * Returns the approval or rejection for the function of `useDecision`, with the fields that this kind of task needs,
 * such as the safe code for flights.
 */
export function decisionOn(task: ApprovalTask, attitude: Attitude): Decision {
  const { applyNo, taskId, applyType, payAmount } = task
  const isFlight = applyType === ApplyType.flight
  return {
    applyNo,
    taskId,
    attitude,
    applyType: isFlight ? (isChange(task) ? 'change' : 'order') : undefined,
    safeCode: isFlight ? settings.safeCode : undefined,
    checkAmount: isOneOf(applyType, ApplyType.hotel, ApplyType.claim) ? payAmount : undefined,
  }
}
