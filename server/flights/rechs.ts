// Stored changes and refunds of flight tickets: their fees, their approval, and the steps of the simulated airline.
// The API calls both `rech`.
import { sum } from '../../src/rules/amounts'
import { ApplyType, FlightTask } from '../../src/shared/codes/approvals'
import {
  FlightOrderState,
  PassengerType,
  RechStepState,
  RechType,
  type RechKind,
  type RechState,
} from '../../src/shared/codes/flights'
import { PolicyState } from '../../src/shared/codes/insurance'
import { MessageKind, Subject } from '../../src/shared/codes/messages'
import type { ChangedFlight, OrderAccounting } from '../../src/shared/records/flight'
import type { WorkflowAdapter } from '../approvals/workflow'
import { movePolicies, orderOf } from '../insurance/policies'
import { findRech, rechsOfPassenger } from '../look-ups'
import type { Tables } from '../tables'
import type { World } from '../world'
import { checkSafeCode, routeOf, type BookedFlight, type BookedPassenger } from './orders'
import { hasDeparted, type TimetableFlight } from './timetable'

/** One ticket in a change or refund. */
export interface RechTicket {
  passengerId: string
  oldFare: number
  /** the fare of the new flight; missing in a refund, and if `quoteChange` was called without a new flight */
  newFare?: number
  fee: number
  /** the amount that a change costs, or that a refund pays back */
  amount: number
}

export interface StoredRech {
  rechNo: string
  kind: RechKind
  orderNo: string
  userId: string
  /** the state of the whole change or refund: it is the same for all tickets */
  state: RechState
  createAt: string
  rechDesc: string
  overProfDesc: string
  accounting: OrderAccounting[]
  acntDeptId: string
  /** true for a refund of tickets that had already been changed to another flight */
  changedBefore: boolean
  /** the new flight; missing in a refund */
  target?: ChangedFlight
  tickets: RechTicket[]
}

/**
 * Returns the changes or the refunds (`kind`) of a passenger's ticket in any state, newest first. In each item `rech`
 * is the whole application, and `ticket` the part of it for this passenger.
 */
export const applicationsOf = (tables: Tables, kind: StoredRech['kind'], passengerId: string) =>
  rechsOfPassenger(tables, passengerId)
    .flatMap((rech) =>
      rech.tickets
        .filter((ticket) => rech.kind === kind && ticket.passengerId === passengerId)
        .map((ticket) => ({ rech, ticket })),
    )
    .reverse()

/**
 * Returns the flight (`segment`) and the fare without taxes (`fare`) of a passenger's ticket. After a completed change
 * they are those of the new flight, and `changed` is true. Changes in progress have no effect. Doesn't check whether
 * the ticket was refunded.
 */
export function currentTicket(
  tables: Tables,
  order: BookedFlight,
  { passengerId, parPrice }: BookedPassenger,
) {
  const change = applicationsOf(tables, 'change', passengerId).find(
    ({ rech }) => rech.state === RechStepState.done,
  )
  return change
    ? { fare: change.ticket.newFare!, segment: change.rech.target!, changed: true }
    : { fare: parPrice, segment: order.segment!, changed: false }
}

/**
 * Returns the tickets of an order, without those whose refund is completed. Each ticket has the user id of its
 * passenger (`userId`), and the fields that `currentTicket` returns. Doesn't check the order's state, so a cancelled
 * order has tickets too.
 */
export const currentTickets = (tables: Tables, order: BookedFlight) =>
  order.passengers
    .filter(
      ({ passengerId }) =>
        applicationsOf(tables, 'refund', passengerId)[0]?.rech.state !== RechStepState.done,
    )
    .map((passenger) => ({ userId: passenger.userId, ...currentTicket(tables, order, passenger) }))

/** When the refund of a ticket is completed, its policies in these states are refunded too. */
const refundablePolicies = [PolicyState.underWay, PolicyState.inForce, PolicyState.refunding]

/**
 * Returns the fee for the change or refund of a ticket: a tenth of the fare in cabin Q, which has reduced fares, and 0
 * in the other cabins.
 */
const feeOf = (fare: number, segment: ChangedFlight) =>
  segment.seatClass === 'Q' ? Math.round(fare * 10) / 100 : 0

/** Returns what a passenger pays for a cabin whose full price is `parPrice`: children pay half. */
const fareFor = ({ type }: BookedPassenger, parPrice: number) =>
  type === PassengerType.child ? parPrice / 2 : parPrice

/**
 * Calculates the price of changing a passenger's ticket to another flight. `amount` is the fee, plus the difference if
 * the new fare is higher. `target` is the chosen cabin of the new flight. Before the user has chosen a flight, leave
 * `target` out: `amount` is then the fee alone. Stores nothing.
 */
export function quoteChange(
  tables: Tables,
  order: BookedFlight,
  passenger: BookedPassenger,
  target?: TimetableFlight['cabins'][number],
): RechTicket {
  const { fare, segment } = currentTicket(tables, order, passenger)
  const fee = feeOf(fare, segment)
  const newFare = target && fareFor(passenger, target.parPrice)
  const difference = Math.max((newFare ?? fare) - fare, 0)
  return { passengerId: passenger.passengerId, oldFare: fare, newFare, fee, amount: sum(difference, fee) }
}

/**
 * Calculates the refund for a passenger's ticket. `amount` is paid back: the fare, the taxes and the price of the
 * insurance, less the fee. The price of the insurance is included only for policies in force, and only if the flight
 * departs after `at`. `at` is the time of the refund, such as "2024-05-01 09:30:00". Stores nothing.
 */
export function quoteRefund(
  tables: Tables,
  order: BookedFlight,
  passenger: BookedPassenger,
  at: string,
): RechTicket {
  const { passengerId, airportTax, fuelTax } = passenger
  const { fare, segment } = currentTicket(tables, order, passenger)
  const fee = feeOf(fare, segment)
  const premiums = tables.policies
    .filter(
      (policy) =>
        policy.passengerId === passengerId &&
        policy.insState === PolicyState.inForce &&
        !hasDeparted(segment, at),
    )
    .map(({ settlementPrice }) => settlementPrice)
  return { passengerId, oldFare: fare, fee, amount: sum(fare, airportTax, fuelTax, ...premiums, -fee) }
}

/**
 * Creates the functions for changes and refunds of tickets:
 * - `find(no)` returns a change or refund, undefined for an unknown number.
 * - `add(rech)` stores a new change or refund, and sets the state of its order to `changed`. Then call `flow.start` for
 *   a change, which needs an approval, or `sendRefund` for a refund.
 * - `sendRefund(rech)` sends a refund to the simulated airline, which completes it later.
 * - `move(rech, state, at)` sets the state of a change or refund, and `completeRefund(rech, at)` completes a refund at
 *   once. Only sample data uses these two functions.
 * - `adapter` is for changes.ts, which registers it in the approval workflow.
 */
export function createRechs({ tables, clock, settings, later, messages }: World) {
  const find = (no: string) => findRech(tables, no)

  /** Sets the state of a change or refund, and adds the step to the history of each ticket. */
  function move(rech: StoredRech, rechState: RechStepState, updateTime = clock.time()) {
    // `paidBack` is only a step in the history: the state of the refund remains `done`.
    if (rechState !== RechStepState.paidBack) rech.state = rechState
    const rechType = RechType[rech.kind]
    for (const { passengerId } of rech.tickets)
      tables.rechSteps.push({ passengerId, rechType, rechState, updateTime })
  }

  /**
   * Sets the policies of a refund's tickets to the state `to`, if their state is one of `from`. Policies for a flight
   * that had departed before the refund was requested remain unchanged.
   */
  function movePoliciesOf(rech: StoredRech, from: PolicyState[], to: PolicyState) {
    const order = orderOf(tables, rech)
    for (const passenger of order.passengers)
      if (
        rech.tickets.some(({ passengerId }) => passengerId === passenger.passengerId) &&
        !hasDeparted(currentTicket(tables, order, passenger).segment, rech.createAt)
      )
        movePolicies(tables, passenger.passengerId, from, to)
  }

  /** Completes a refund, and refunds the insurance policies of its tickets: see `movePoliciesOf`. */
  function completeRefund(rech: StoredRech, at?: string) {
    move(rech, RechStepState.done, at)
    move(rech, RechStepState.paidBack, at)
    movePoliciesOf(rech, refundablePolicies, PolicyState.refunded)
  }

  /** Sends a refund to the simulated airline, which first accepts and then pays it. Refunds need no approval. */
  function sendRefund(rech: StoredRech) {
    // The insurance is refunded with the ticket. In the state `refunding` the user can't refund it separately.
    movePoliciesOf(rech, [PolicyState.inForce], PolicyState.refunding)
    later(() => {
      if (rech.state !== RechStepState.open) return
      move(rech, RechStepState.accepted)
      later(() => {
        if (rech.state !== RechStepState.accepted) return
        completeRefund(rech)
        messages.post(rech.userId, MessageKind.system, '退票已完成', {
          subType: Subject.flight,
          bizNo: rech.orderNo,
        })
      })
    })
  }

  function add(rech: StoredRech) {
    tables.rechs.push(rech)
    orderOf(tables, rech).status = FlightOrderState.changed
    move(rech, rech.state, rech.createAt)
  }

  const adapter: WorkflowAdapter = {
    applyType: ApplyType.flight,
    extAttr: FlightTask.change,
    subType: Subject.flightChange,
    label: '机票改签',
    row(no) {
      const rech = find(no)
      if (rech?.kind !== 'change') return undefined
      return {
        applyBy: rech.userId,
        applyStatus: rech.state,
        payAmount: sum(...rech.tickets.map(({ amount }) => amount)),
        summary: routeOf(rech.target),
      }
    },
    readers(no) {
      const rech = find(no)!
      const { passengers } = orderOf(tables, rech)
      return passengers
        .filter(({ passengerId }) => rech.tickets.some((ticket) => ticket.passengerId === passengerId))
        .map(({ userId }) => userId)
    },
    checkDecision: (_, body) => checkSafeCode(body, 'change', settings.safeCode),
    onDecided(no, { passed, last, at }) {
      const rech = find(no)!
      if (!passed) return move(rech, RechStepState.rejected, at)
      if (!last) return
      move(rech, RechStepState.accepted, at)
      later((due) => {
        if (rech.state !== RechStepState.accepted) return
        const isLate = [orderOf(tables, rech).segment!, rech.target!].some((flight) =>
          hasDeparted(flight, due),
        )
        move(rech, isLate ? RechStepState.failed : RechStepState.done)
        messages.post(rech.userId, MessageKind.system, isLate ? '改签失败' : '改签已完成', {
          subType: Subject.flightChange,
          bizNo: no,
        })
      })
    },
  }

  return { adapter, find, add, move, completeRefund, sendRefund }
}
