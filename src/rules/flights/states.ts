// What each state of a flight order is, and of a change or refund of its tickets. The names and colours that lists and
// heads of pages show stand in the shared `getFlyStatus` and `getRechStatus`.
import { FlightOrderState, RechStepState, type RechKind } from '../../shared/codes/flights'
import { OrderTab } from '../../shared/codes/orders'
import { tones } from '../../shared/tones'
import { signs, type OrderState } from '../orders'

interface FlightState extends OrderState {
  sign: (typeof signs)[keyof typeof signs]
  /** its tickets can be changed and given back */
  isTicketed?: boolean
}

const { underWay, confirmed, ended } = OrderTab

/** A newer server may send others: who reads its answers is ready to find nothing. */
export const flightStates: Record<FlightOrderState, FlightState> = {
  [FlightOrderState.sending]: { tab: underWay, sign: signs.waiting },
  [FlightOrderState.notSent]: { tab: ended, sign: signs.failed },
  [FlightOrderState.open]: { tab: underWay, sign: signs.waiting },
  [FlightOrderState.ticketing]: { tab: underWay, sign: signs.underWay },
  [FlightOrderState.ticketed]: { tab: confirmed, sign: signs.confirmed, isTicketed: true },
  [FlightOrderState.changed]: { tab: confirmed, sign: signs.changed, isTicketed: true },
  [FlightOrderState.cancelled]: { tab: ended, sign: signs.failed },
  [FlightOrderState.notTicketed]: { tab: ended, sign: signs.failed },
  [FlightOrderState.rejected]: { tab: ended, sign: signs.failed },
  [FlightOrderState.ended]: { tab: ended, sign: signs.ended },
  [FlightOrderState.notPaid]: { tab: ended, sign: signs.failed },
}

/** Its booker can cancel it until somebody has decided. */
export const isOpenFlight = (order: { status: FlightOrderState; checkBy: string }): boolean =>
  order.status === FlightOrderState.open && !order.checkBy

/** Beside a passenger whose change or refund has ended. */
export interface TicketLook {
  statetxt: string
  statecolor: string
  check: string
}

interface RechView {
  isUnderWay?: boolean
  /** nothing has come of it: the ticket is as if nobody had applied */
  isVoid?: boolean
  /** at the head of a refund's page */
  head: { sign: string; name: string }
  /** as a step of the ticket's history, where some are told apart; money is given back for a refund only */
  step: Partial<Record<RechKind, string>>
  stepColour: string
  ticket?: Partial<Record<RechKind, TicketLook>>
}

const blue = tones.active
const red = tones.danger
const green = tones.done
const waits = 'assets:fly_clock.png'
const isDone = 'assets:d_icon_cp.png'
const hasFailed = 'assets:d_icon_sb.png'
const both = (name: string) => ({ change: name, refund: name })
const leads = 'assets:icon_back.png'

export const rechStates: Record<RechStepState, RechView> = {
  [RechStepState.sending]: {
    isUnderWay: true,
    head: { sign: waits, name: '退款申请' },
    step: both('提交申请'),
    stepColour: green,
  },
  [RechStepState.notSent]: {
    isVoid: true,
    head: { sign: hasFailed, name: '退款申请失败' },
    step: both('申请失败'),
    stepColour: red,
  },
  [RechStepState.open]: {
    isUnderWay: true,
    head: { sign: waits, name: '退款申请待审核' },
    step: both('申请待审核'),
    stepColour: green,
  },
  [RechStepState.accepted]: {
    isUnderWay: true,
    head: { sign: waits, name: '退款申请受理中' },
    step: both('申请受理中'),
    stepColour: green,
  },
  [RechStepState.done]: {
    head: { sign: isDone, name: '退款成功' },
    step: { change: '改签成功', refund: '退票成功' },
    stepColour: green,
    ticket: {
      change: { statetxt: '改签成功', statecolor: blue, check: leads },
      refund: { statetxt: '退款成功', statecolor: red, check: 'assets:red_arrow.png' },
    },
  },
  [RechStepState.failed]: {
    isVoid: true,
    head: { sign: hasFailed, name: '退款失败' },
    step: { change: '改签失败', refund: '退款失败' },
    stepColour: red,
    ticket: { change: { statetxt: '改签失败', statecolor: red, check: leads } },
  },
  [RechStepState.rejected]: {
    isVoid: true,
    head: { sign: hasFailed, name: '退款驳回' },
    step: both('被驳回'),
    stepColour: red,
  },
  [RechStepState.paidBack]: {
    head: { sign: isDone, name: '退款成功' },
    step: { refund: '退款成功' },
    stepColour: green,
  },
}

/** Until it has ended, nothing else is applied for with the ticket. */
export const isUnderWay = (state: RechStepState | '' | undefined): boolean =>
  !!state && !!rechStates[state]?.isUnderWay
