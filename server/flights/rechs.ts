// Stored changes and refunds of flight tickets: their fees, their approval, and the steps of the simulated airline. The
// API calls both `rech`.
import { sum } from '#domain/amounts'
import { ApplyType, FlightTask } from '#domain/codes/approvals'
import {
  FlightOrderState,
  PassengerType,
  RechStepState,
  RechType,
  type RechKind,
  type RechState,
} from '#domain/codes/flights'
import { PolicyState } from '#domain/codes/insurance'
import { MessageKind, Subject } from '#domain/codes/messages'
import type { ChangedFlight, OrderAccounting } from '#domain/records/flight'
import type { WorkflowAdapter } from '../approvals/workflow'
import { movePolicies, orderOf } from '../insurance/policies'
import type { Tables } from '../tables'
import type { World } from '../world'
import { checkSafeCode, routeOf, type BookedFlight, type BookedPassenger } from './orders'
import { hasDeparted, type TimetableFlight } from './timetable'

/** One ticket in a change or refund. The amounts are in yuan. */
export interface RechTicket {
  passengerId: string
  oldFare: number
  /** the fare of the new flight; missing in a refund, and in a quote without a new flight */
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
  state: RechState
  createAt: string
  rechDesc: string
  overProfDesc: string
  accounting: OrderAccounting[]
  acntDeptId: string
  /** whether this is a refund of tickets that had already been changed to another flight */
  changedBefore: boolean
  /** the new flight; missing in a refund */
  target?: ChangedFlight
  tickets: RechTicket[]
}

/**
 * Returns all changes or all refunds of a passenger's ticket, newest first, even rejected ones. Each item has the
 * change or refund (`rech`), and its fares and fee for this ticket (`ticket`).
 */
export const applicationsOf = ({ rechs }: Tables, kind: StoredRech['kind'], passengerId: string) =>
  rechs
    .filter((rech) => rech.kind === kind && rech.tickets.some((ticket) => ticket.passengerId === passengerId))
    .map((rech) => ({ rech, ticket: rech.tickets.find((ticket) => ticket.passengerId === passengerId)! }))
    .reverse()

interface CurrentTicket {
  segment: ChangedFlight
  /** the fare without taxes */
  fare: number
  /** whether the ticket was changed to this flight */
  changed: boolean
}

/**
 * Returns the current flight of a passenger's ticket. A change in progress doesn't count yet. For a refunded ticket,
 * returns its last flight.
 */
export function currentTicket(
  tables: Tables,
  order: BookedFlight,
  { passengerId, parPrice }: BookedPassenger,
): CurrentTicket {
  const change = applicationsOf(tables, 'change', passengerId).find(
    ({ rech }) => rech.state === RechStepState.done,
  )
  return change
    ? { fare: change.ticket.newFare!, segment: change.rech.target!, changed: true }
    : { fare: parPrice, segment: order.segment!, changed: false }
}

/** Returns the current tickets of an order, without refunded ones. Doesn't check whether the order was cancelled. */
export const currentTickets = (tables: Tables, order: BookedFlight) =>
  order.passengers
    .filter(
      ({ passengerId }) =>
        applicationsOf(tables, 'refund', passengerId)[0]?.rech.state !== RechStepState.done,
    )
    .map((passenger) => ({ userId: passenger.userId, ...currentTicket(tables, order, passenger) }))

/** The states in which an insurance policy is refunded together with its ticket. */
const refundablePolicies = [PolicyState.underWay, PolicyState.inForce, PolicyState.refunding]

/** Returns the fee for changing or refunding a ticket: 10% of the fare in cabin Q, 0 in the other cabins. */
const feeOf = (fare: number, segment: ChangedFlight) =>
  segment.seatClass === 'Q' ? Math.round(fare * 10) / 100 : 0

const fareFor = ({ type }: BookedPassenger, adultFare: number) =>
  type === PassengerType.child ? adultFare / 2 : adultFare

/**
 * Calculates what it costs to change a passenger's ticket to another flight, but stores nothing. `target` is a cabin of
 * the new flight. The result's `amount` is the fee, plus the difference if the new fare is higher. Without `target`,
 * `amount` is only the fee.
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
 * Calculates the refund for a passenger's ticket, but stores nothing. The result's `amount` is the fare, the taxes and
 * the price of the insurance, less the fee. `at` is the time of the refund, such as "2024-05-01 09:30:00". Insurance is
 * refunded only if it is in force, and if the flight departs after `at`.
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

/** Creates the functions for changes and refunds of tickets. */
export function createRechs({ tables, clock, settings, later, messages }: World) {
  const find = (no: string) => tables.rechs.find(({ rechNo }) => rechNo === no)

  /** Sets the state of a change or refund, and adds this state to the history of each ticket. */
  function move(rech: StoredRech, rechState: RechStepState, updateTime = clock.time()) {
    // `paidBack` is only a step in the history: the state of the refund remains `done`.
    if (rechState !== RechStepState.paidBack) rech.state = rechState
    const rechType = RechType[rech.kind]
    for (const { passengerId } of rech.tickets)
      tables.rechSteps.push({ passengerId, rechType, rechState, updateTime })
  }

  /**
   * Moves the insurance policies of the refunded tickets from one of the states `from` to the state `to`. Skips
   * policies for flights that had departed before the refund was requested.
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

  function completeRefund(rech: StoredRech, at?: string) {
    move(rech, RechStepState.done, at)
    move(rech, RechStepState.paidBack, at)
    movePoliciesOf(rech, refundablePolicies, PolicyState.refunded)
  }

  function sendRefund(rech: StoredRech) {
    // The state `refunding` prevents a second refund of the insurance by the user.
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

  return {
    /** the `WorkflowAdapter` of changes, which changes.ts registers. Refunds need no approval. */
    adapter,
    find,
    /**
     * Stores a new change or refund, and sets the state of its order to `changed`. Then call `flow.start` for a change,
     * or `sendRefund` for a refund.
     */
    add,
    move,
    /** Completes a refund at once. For sample data. */
    completeRefund,
    /**
     * Sends a refund to the simulated airline, which first accepts and then pays it. The tickets' insurance policies
     * are refunded too, except those for flights that had already departed.
     */
    sendRefund,
  }
}
