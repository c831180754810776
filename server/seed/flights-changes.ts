// The sample changes and refunds of flight tickets. `no: 1201` stands for the change or refund C20241201, and
// `order: 1023` for the flight order F20241023.
import { assign } from '#domain/assign'
import { RechState, type RechKind } from '#domain/codes/flights'
import { PolicyState } from '#domain/codes/insurance'
import { MessageKind, Subject } from '#domain/codes/messages'
import { createFlightOrders } from '../flights/orders'
import { createRechs, quoteChange, quoteRefund, type RechTicket, type StoredRech } from '../flights/rechs'
import { toOrderSegment } from '../flights/timetable'
import type { World } from '../world'
import { flightOrderNo, seat } from './flights'

interface Seed {
  no: number
  order: number
  kind: RechKind
  /** which passengers of the flight order: 1 is the first */
  passengers: number[]
  state: RechState
  /** how many days after the server's start the new flight departs, by default 8 */
  day?: number
  /** how many minutes before the server's start the change or refund was requested; by default 44 hours */
  age?: number
  reason?: string
  /** the user's reason for a flight that exceeds the travel standard */
  over?: string
}

const states = Object.values(RechState)

const seeds: Seed[] = [
  { no: 1201, order: 1023, kind: 'change', passengers: [3], state: RechState.done },
  { no: 1202, order: 1023, kind: 'refund', passengers: [4], state: RechState.accepted },
  { no: 1203, order: 1102, kind: 'refund', passengers: [1, 2], state: RechState.done },
  {
    no: 1204,
    order: 1103,
    kind: 'change',
    passengers: [1, 2],
    state: RechState.done,
    over: '当日经济舱折扣票已售完',
  },
  { no: 1205, order: 1104, kind: 'change', passengers: [1], state: RechState.done, day: -1 },
  { no: 1206, order: 1104, kind: 'change', passengers: [2], state: RechState.failed },
  { no: 1207, order: 1104, kind: 'change', passengers: [3], state: RechState.rejected },
  { no: 1208, order: 1105, kind: 'refund', passengers: [1], state: RechState.done },
  { no: 1209, order: 1105, kind: 'change', passengers: [2], state: RechState.done },
  // Order 1110 has one change in each state, and order 1111 has one refund in each state.
  ...states.map((state, index): Seed => ({
    no: 1000 + Number(state),
    order: 1110,
    kind: 'change',
    passengers: [index + 1],
    state,
  })),
  ...states.map((state, index): Seed => ({
    no: 1100 + Number(state),
    order: 1111,
    kind: 'refund',
    passengers: [index + 1],
    state,
  })),
  { no: 211, order: 212, kind: 'change', passengers: [1], state: RechState.done },
  {
    no: 201,
    order: 202,
    kind: 'change',
    passengers: [1, 2, 3],
    state: RechState.open,
    day: 7,
    age: 180,
    reason: '会议改到下午',
    over: '下午只有该航班有余票',
  },
]

const earlierStates: Record<RechState, RechState[]> = {
  [RechState.sending]: [],
  [RechState.notSent]: [RechState.sending],
  [RechState.open]: [],
  [RechState.accepted]: [RechState.open],
  [RechState.done]: [RechState.open, RechState.accepted],
  [RechState.failed]: [RechState.open, RechState.accepted],
  [RechState.rejected]: [RechState.open],
}

/**
 * Adds the sample changes and refunds of flight tickets, with their approvals and messages. Also starts the refund of
 * one insurance policy. Call it after `seedFlights`, which adds the tickets and policies.
 */
export function seedFlightChanges(world: World): void {
  const { tables, clock, flow, messages } = world
  const orders = createFlightOrders(world)
  const rechs = createRechs(world)

  for (const { no, order: of, kind, passengers, state, day = 8, age = 44 * 60, reason, over = '' } of seeds) {
    const rechNo = `C${20_240_000 + no}`
    const order = orders.find(flightOrderNo(of))!
    const target = seat(world, day, 6, 1)
    const tickets = passengers.map((position): RechTicket => {
      const passenger = order.passengers[position - 1]!
      // The change C20240201 has round amounts, so that its sums are easy to check.
      if (no === 201) {
        assign(passenger, { parPrice: 200, settlePrice: 190, airportTax: 50, fuelTax: 0 })
        return { passengerId: passenger.passengerId, oldFare: 200, newFare: 250, fee: 100, amount: 150 }
      }
      return kind === 'change'
        ? quoteChange(tables, order, passenger, target.cabin)
        : quoteRefund(tables, order, passenger, clock.minutes(-age))
    })
    const [first, ...next] = [...earlierStates[state], state]
    const rech: StoredRech = {
      rechNo,
      kind,
      orderNo: order.orderNo,
      userId: order.userId,
      state: first,
      createAt: clock.minutes(-age),
      rechDesc: reason ?? (kind === 'change' ? '客户会议改期' : '行程取消'),
      overProfDesc: over,
      accounting: order.accounting,
      acntDeptId: order.acntDeptId,
      changedBefore: false,
      target: kind === 'change' ? toOrderSegment(order.orderNo, target) : undefined,
      tickets,
    }
    rechs.add(rech)

    // Refunds need no approval. Changes whose `first` state is `sending` haven't reached the approver.
    const needsApproval = kind === 'change' && first === RechState.open
    if (needsApproval) flow.start(rechNo, { at: rech.createAt })
    if (needsApproval && state !== RechState.open)
      flow.decideOpenTask(rechNo, { passed: state !== RechState.rejected, at: clock.minutes(30 - age) })
    // If the change needs an approval, skip `next[0]`: the approver's decision has already set this state.
    for (const [index, step] of (needsApproval ? next.slice(1) : next).entries()) {
      const at = clock.minutes(60 + 30 * index - age)
      if (kind === 'refund' && step === RechState.done) rechs.completeRefund(rech, at)
      else rechs.move(rech, step, at)
    }
  }

  const policy = tables.policies.find(({ orderNo }) => orderNo === flightOrderNo(1105))!
  policy.insState = PolicyState.refunding
  const subject = { subType: Subject.flightChange, bizNo: 'C20241204' }
  messages.post('u-1001', MessageKind.system, '改签已完成', subject, clock.minutes(-240))
}
