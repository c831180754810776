// The states of flight orders, and of changes and refunds of their tickets. The server calls a change or refund `rech`.
import { FlightOrderState, RechState, RechStepState, type RechKind } from '../codes/flights'
import { OrderTab } from '../codes/orders'
import { statusIcons, type OrderState, type StatusIcons } from './orders'
import type { StateTone, Status } from './status'

interface FlightState extends OrderState {
  sign: StatusIcons
  /** true if the tickets are issued and the order hasn't ended. Only then can tickets be changed or refunded. */
  isTicketed?: boolean
}

const { underWay, confirmed, ended } = OrderTab

/** Read states with `?.`: a newer server may send unknown ones. */
export const flightStates: Record<FlightOrderState, FlightState> = {
  [FlightOrderState.sending]: { name: '处理中', tone: 'active', tab: underWay, sign: statusIcons.waiting },
  [FlightOrderState.notSent]: { name: '提交失败', tone: 'danger', tab: ended, sign: statusIcons.failed },
  [FlightOrderState.open]: { name: '待审批', tone: 'active', tab: underWay, sign: statusIcons.waiting },
  [FlightOrderState.ticketing]: {
    name: '出票中…',
    tone: 'active',
    tab: underWay,
    sign: statusIcons.underWay,
  },
  [FlightOrderState.ticketed]: {
    name: '已出票',
    tone: 'active',
    tab: confirmed,
    sign: statusIcons.confirmed,
    isTicketed: true,
  },
  [FlightOrderState.changed]: {
    name: '有退改记录',
    tone: 'changed',
    tab: confirmed,
    sign: statusIcons.changed,
    isTicketed: true,
  },
  [FlightOrderState.cancelled]: { name: '订单取消', tone: 'danger', tab: ended, sign: statusIcons.failed },
  [FlightOrderState.notTicketed]: { name: '出票失败', tone: 'danger', tab: ended, sign: statusIcons.failed },
  [FlightOrderState.rejected]: { name: '已驳回', tone: 'danger', tab: ended, sign: statusIcons.failed },
  [FlightOrderState.ended]: { name: '已结束', tone: 'faint', tab: ended, sign: statusIcons.ended },
  [FlightOrderState.notPaid]: { name: '支付失败', tone: 'danger', tab: ended, sign: statusIcons.failed },
}

/** The text, colour and icon beside a passenger: 改签成功, 改签失败 or 退款成功. */
interface TicketLook {
  name: string
  tone: StateTone
  icon: string
}

interface RechView extends Partial<Status> {
  isUnderWay?: boolean
  /** true if the change or refund has failed or was rejected */
  isVoid?: boolean
  /** the icon and title at the top of a refund's page. The page of a change has neither. */
  head: { sign: string; name: string }
  /** the name of this step in a ticket's history: `{ change: '改签成功', refund: '退票成功' }` */
  step: Partial<Record<RechKind, string>>
  stepTone: StateTone
  ticket?: Partial<Record<RechKind, TicketLook>>
}

const waitingIcon = 'assets:fly_clock.png'
const doneIcon = 'assets:d_icon_cp.png'
const failedIcon = 'assets:d_icon_sb.png'
const both = (name: string) => ({ change: name, refund: name })
const arrowIcon = 'assets:icon_back.png'

/**
 * The states of changes and refunds. `paidBack` isn't a state, but a step in the history of a refund. Read states with
 * `?.`: a newer server may send unknown ones.
 */
export const rechStates: Record<RechStepState, RechView> & Record<RechState, Status> = {
  [RechState.sending]: {
    name: '待发送',
    tone: 'active',
    isUnderWay: true,
    head: { sign: waitingIcon, name: '退款申请' },
    step: both('提交申请'),
    stepTone: 'done',
  },
  [RechState.notSent]: {
    name: '发送失败',
    tone: 'danger',
    isVoid: true,
    head: { sign: failedIcon, name: '退款申请失败' },
    step: both('申请失败'),
    stepTone: 'danger',
  },
  [RechState.open]: {
    name: '待审核',
    tone: 'active',
    isUnderWay: true,
    head: { sign: waitingIcon, name: '退款申请待审核' },
    step: both('申请待审核'),
    stepTone: 'done',
  },
  [RechState.accepted]: {
    name: '受理中',
    tone: 'active',
    isUnderWay: true,
    head: { sign: waitingIcon, name: '退款申请受理中' },
    step: both('申请受理中'),
    stepTone: 'done',
  },
  [RechState.done]: {
    name: '退改成功',
    tone: 'done',
    head: { sign: doneIcon, name: '退款成功' },
    step: { change: '改签成功', refund: '退票成功' },
    stepTone: 'done',
    ticket: {
      change: { name: '改签成功', tone: 'active', icon: arrowIcon },
      refund: { name: '退款成功', tone: 'danger', icon: 'assets:red_arrow.png' },
    },
  },
  [RechState.failed]: {
    name: '退改失败',
    tone: 'danger',
    isVoid: true,
    head: { sign: failedIcon, name: '退款失败' },
    step: { change: '改签失败', refund: '退款失败' },
    stepTone: 'danger',
    ticket: { change: { name: '改签失败', tone: 'danger', icon: arrowIcon } },
  },
  [RechState.rejected]: {
    name: '被驳回',
    tone: 'danger',
    isVoid: true,
    head: { sign: failedIcon, name: '退款驳回' },
    step: both('被驳回'),
    stepTone: 'danger',
  },
  [RechStepState.paidBack]: {
    head: { sign: doneIcon, name: '退款成功' },
    step: { refund: '退款成功' },
    stepTone: 'done',
  },
}

/**
 * Returns whether a change or refund is in progress or done. False if it has failed or was rejected, and for unknown
 * states.
 */
export const isActiveRech = (state: RechStepState): boolean =>
  !!rechStates[state] && !rechStates[state].isVoid

/**
 * Returns whether a change or refund of a ticket is still in progress. Until it ends, the ticket can't be changed or
 * refunded. False for "", undefined and unknown states.
 */
export const isRechUnderWay = (state: RechStepState | '' | undefined): boolean =>
  !!state && !!rechStates[state]?.isUnderWay
