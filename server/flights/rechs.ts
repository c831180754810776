// Changes and refunds of flight tickets as the server keeps them: their fees, their approval and what the airline does.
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

export interface RechTicket {
  passengerId: string
  oldFare: number
  /** of the flight changed to */
  newFare?: number
  fee: number
  /** to be paid for a change, given back for a refund */
  amount: number
}

export interface StoredRech {
  rechNo: string
  kind: RechKind
  orderNo: string
  userId: string
  /** all tickets of an application go the same way */
  state: RechState
  createAt: string
  rechDesc: string
  overProfDesc: string
  accounting: OrderAccounting[]
  acntDeptId: string
  /** a refund of tickets that had been changed */
  changedBefore: boolean
  target?: ChangedFlight
  tickets: RechTicket[]
}

/** What has been applied for with one ticket, newest first. */
export const applicationsOf = (tables: Tables, kind: StoredRech['kind'], passengerId: string) =>
  rechsOfPassenger(tables, passengerId)
    .flatMap((rech) =>
      rech.tickets
        .filter((ticket) => rech.kind === kind && ticket.passengerId === passengerId)
        .map((ticket) => ({ rech, ticket })),
    )
    .reverse()

/** The fare that a ticket is worth now, and the flight that it is for. */
export function ticketNow(tables: Tables, order: BookedFlight, { passengerId, parPrice }: BookedPassenger) {
  const change = applicationsOf(tables, 'change', passengerId).find(
    ({ rech }) => rech.state === RechStepState.done,
  )
  return change
    ? { fare: change.ticket.newFare!, segment: change.rech.target!, changed: true }
    : { fare: parPrice, segment: order.segment!, changed: false }
}

/** Who still has a ticket of an order, and the flight that it is for now. */
export const ticketsNow = (tables: Tables, order: BookedFlight) =>
  order.passengers
    .filter(
      ({ passengerId }) =>
        applicationsOf(tables, 'refund', passengerId)[0]?.rech.state !== RechStepState.done,
    )
    .map((passenger) => ({ userId: passenger.userId, ...ticketNow(tables, order, passenger) }))

const insured = [PolicyState.underWay, PolicyState.inForce, PolicyState.beingGivenBack]

/** A tenth of the fare for a reduced one, nothing for the others. */
const feeOf = (fare: number, segment: ChangedFlight) =>
  segment.seatClass === 'Q' ? Math.round(fare * 10) / 100 : 0

/** Children fly at half the fare. */
const fareFor = ({ type }: BookedPassenger, parPrice: number) =>
  type === PassengerType.child ? parPrice / 2 : parPrice

/** What changing a ticket costs; without a target only the fee is known. */
export function quoteChange(
  tables: Tables,
  order: BookedFlight,
  passenger: BookedPassenger,
  target?: TimetableFlight['cabins'][number],
): RechTicket {
  const { fare, segment } = ticketNow(tables, order, passenger)
  const fee = feeOf(fare, segment)
  const newFare = target && fareFor(passenger, target.parPrice)
  const more = Math.max((newFare ?? fare) - fare, 0)
  return { passengerId: passenger.passengerId, oldFare: fare, newFare, fee, amount: sum(more, fee) }
}

/** The insurance in force ends with its ticket, and its price is given back as well; but not once the flight has left. */
export function quoteRefund(
  tables: Tables,
  order: BookedFlight,
  passenger: BookedPassenger,
  at: string,
): RechTicket {
  const { passengerId, airportTax, fuelTax } = passenger
  const { fare, segment } = ticketNow(tables, order, passenger)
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

export function createRechs({ tables, clock, settings, later, messages }: World) {
  const find = (no: string) => findRech(tables, no)

  /** Brings all tickets of an application into a state and notes the step in their history. */
  function move(rech: StoredRech, rechState: RechStepState, updateTime = clock.time()) {
    // Money given back is a step only: the refund itself stays done.
    if (rechState !== RechStepState.paidBack) rech.state = rechState
    const rechType = RechType[rech.kind]
    for (const { passengerId } of rech.tickets)
      tables.rechSteps.push({ passengerId, rechType, rechState, updateTime })
  }

  /** What has served on its flight stays as it is when the ticket is given back afterwards. */
  function endPolicies(rech: StoredRech, from: PolicyState[], to: PolicyState) {
    const order = orderOf(tables, rech)
    for (const passenger of order.passengers)
      if (
        rech.tickets.some(({ passengerId }) => passengerId === passenger.passengerId) &&
        !hasDeparted(ticketNow(tables, order, passenger).segment, rech.createAt)
      )
        movePolicies(tables, passenger.passengerId, from, to)
  }

  function giveBack(rech: StoredRech, at?: string) {
    move(rech, RechStepState.done, at)
    move(rech, RechStepState.paidBack, at)
    endPolicies(rech, insured, PolicyState.refunded)
  }

  /** The airline accepts a refund and then pays: nobody in the company decides on it. */
  function sendRefund(rech: StoredRech) {
    // Nobody gives back by itself what comes back with the ticket.
    endPolicies(rech, [PolicyState.inForce], PolicyState.beingGivenBack)
    later(() => {
      if (rech.state !== RechStepState.open) return
      move(rech, RechStepState.accepted)
      later(() => {
        if (rech.state !== RechStepState.accepted) return
        giveBack(rech)
        messages.post(rech.userId, MessageKind.system, '退票已完成', {
          subType: Subject.flight,
          bizNo: rech.orderNo,
        })
      })
    })
  }

  /** An application begins: its order has changes or refunds from now on. */
  function add(rech: StoredRech) {
    tables.rechs.push(rech)
    orderOf(tables, rech).status = FlightOrderState.changed
    move(rech, rech.state, rech.createAt)
  }

  const kind: WorkflowAdapter = {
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
    check: (_, body) => checkSafeCode(body, 'change', settings.safeCode),
    decided(no, { passed, last, at }) {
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

  return { kind, find, add, move, giveBack, sendRefund }
}
