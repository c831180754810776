// Stored flight orders, from their approval to the issue of the tickets.
import { sum } from '#domain/amounts'
import { ApplyType, decisionMinutes } from '#domain/codes/approvals'
import { FlightOrderState, PassengerType } from '#domain/codes/flights'
import { PolicyState, type InsuranceType } from '#domain/codes/insurance'
import { MessageKind, Subject } from '#domain/codes/messages'
import { StoredVerdict } from '#domain/codes/travellers'
import type { ChangedFlight, FlightPassenger, OrderAccounting } from '#domain/records/flight'
import type { StartOptions, WorkflowAdapter } from '../approvals/workflow'
import type { FieldsWith } from '../fields'
import { movePolicies, policiesPrice, productOf } from '../insurance/policies'
import { ApiError } from '../responses'
import type { Employee } from '../tables'
import type { World } from '../world'
import { airportCharge, fuelCharge, hasDeparted, type Seat } from './timetable'

export type BookedPassenger = Omit<FlightPassenger, 'changeState' | 'ticketChanges' | 'ticketRefunds'>

export interface BookedFlight {
  orderNo: string
  liantuoOrderNo: string
  /** the user id of the booker */
  userId: string
  status: FlightOrderState
  createAt: string
  checkBy: string
  checkDesc: string
  overProfDesc: string
  acntDeptId: string
  accounting: OrderAccounting[]
  /** the booked flight. Only one sample order has none, to try the pages with incomplete data. */
  segment?: ChangedFlight
  passengers: BookedPassenger[]
}

/** The data of a new flight order. `createFlightOrders(world).place(draft)` stores the order. */
export type FlightDraft = Pick<
  BookedFlight,
  'orderNo' | 'userId' | 'segment' | 'passengers' | 'overProfDesc' | 'acntDeptId' | 'accounting'
> & { policies: { passengerId: string; insuranceType: InsuranceType }[] }

/**
 * Returns an adult passenger for a new order, without a ticket number. `index` is the passenger's position in the
 * order, from 0. `person.idCard` is the number of the document with which the passenger travels. `isOver` says whether
 * the flight exceeds the passenger's travel standard.
 */
export const bookedPassenger = (
  orderNo: string,
  index: number,
  person: Pick<Employee, 'userId' | 'userName' | 'mobile' | 'idCard'>,
  { cabin: { parPrice, settlePrice } }: Seat,
  isOver: boolean,
): BookedPassenger => ({
  passengerId: `${orderNo}-p${index + 1}`,
  userId: person.userId,
  name: person.userName,
  identityNo: person.idCard,
  phone: person.mobile,
  type: PassengerType.adult,
  overProf: isOver ? StoredVerdict.over : StoredVerdict.within,
  ticketNo: '',
  parPrice,
  settlePrice,
  airportTax: airportCharge,
  fuelTax: fuelCharge,
})

/** Returns the total price of an order's tickets: fares and taxes, without insurance. */
export const ticketsPrice = ({ passengers }: BookedFlight) =>
  sum(...passengers.flatMap(({ parPrice, airportTax, fuelTax }) => [parPrice, airportTax, fuelTax]))

/** Returns the route of a flight, such as "北京-上海". Undefined without a flight. */
export const routeOf = (segment?: ChangedFlight) => segment && `${segment.depName}-${segment.arrName}`

/**
 * Returns whether a user may read a flight order. True for its booker, its passengers and its approvers, and for the
 * approvers of its changes.
 */
export const mayReadFlight = (
  { tables, flow }: Pick<World, 'tables' | 'flow'>,
  user: Employee,
  orderNo: string,
) =>
  flow.mayRead(user, orderNo) ||
  tables.rechs.some((rech) => rech.orderNo === orderNo && flow.mayRead(user, rech.rechNo))

/**
 * Throws an error for the user unless an approver's decision (`body`) contains the expected values:
 * - `applyType`: 'order' for a flight order, 'change' for a change of tickets
 * - `safeCode`: the server's `settings.safeCode`
 */
export function checkSafeCode(
  body: FieldsWith<'applyType' | 'safeCode'>,
  applyType: 'order' | 'change',
  safeCode: string,
): void {
  if (body.text('applyType') !== applyType || body.text('safeCode') !== safeCode)
    throw new ApiError('审批安全码错误')
}

/** Creates the functions for flight orders. */
export function createFlightOrders({ tables, clock, settings, flow, later, messages }: World) {
  const find = (no: string) => tables.flightOrders.find(({ orderNo }) => orderNo === no)

  function settlePolicies(order: BookedFlight, to: PolicyState) {
    for (const { passengerId } of order.passengers)
      movePolicies(tables, passengerId, [PolicyState.underWay], to)
  }

  function place(
    { policies, ...draft }: FlightDraft,
    { at = clock.time(), route }: StartOptions = {},
  ): BookedFlight {
    const order: BookedFlight = {
      ...draft,
      liantuoOrderNo: `LT${20_000_001 + tables.flightOrders.length}`,
      status: FlightOrderState.open,
      createAt: at,
      checkBy: '',
      checkDesc: '',
    }
    tables.flightOrders.push(order)
    policies.forEach(({ passengerId, insuranceType }, index) => {
      tables.policies.push({
        detailId: `B${order.orderNo.replace(/\D/g, '')}-${index + 1}`,
        orderNo: order.orderNo,
        passengerId,
        insuranceType,
        settlementPrice: productOf(insuranceType)!.amount,
        insState: PolicyState.underWay,
        insTime: at,
      })
    })
    flow.start(order.orderNo, { at, route })
    return order
  }

  function issue(order: BookedFlight) {
    const first = (tables.flightOrders.indexOf(order) + 1) * 100
    order.passengers.forEach((passenger, index) => {
      passenger.ticketNo = `888-${2_000_000_000 + first + index}`
    })
    order.status = FlightOrderState.ticketed
    settlePolicies(order, PolicyState.inForce)
  }

  function endOrder(
    order: BookedFlight,
    status: FlightOrderState,
    policies: PolicyState = PolicyState.cancelled,
  ) {
    order.status = status
    settlePolicies(order, policies)
  }

  const adapter: WorkflowAdapter = {
    applyType: ApplyType.flight,
    subType: Subject.flight,
    label: '机票订单',
    windowMinutes: decisionMinutes.flight,
    row(no) {
      const order = find(no)
      return (
        order && {
          applyBy: order.userId,
          applyStatus: order.status,
          checkBy: order.checkBy,
          payAmount: sum(ticketsPrice(order), policiesPrice(tables, no)),
          summary: routeOf(order.segment),
          createAt: order.createAt,
        }
      )
    },
    readers: (no) => find(no)!.passengers.map(({ userId }) => userId),
    checkDecision: (_, body) => checkSafeCode(body, 'order', settings.safeCode),
    onDecided(no, { passed, last, by, desc }) {
      const order = find(no)!
      order.checkBy = by.userId
      if (!passed) {
        order.checkDesc = desc
        endOrder(order, FlightOrderState.rejected)
      } else if (last) {
        order.status = FlightOrderState.ticketing
        later((due) => {
          if (order.status !== FlightOrderState.ticketing) return
          // The airline sells no tickets for a flight that has departed.
          const isLate = hasDeparted(order.segment!, due)
          if (isLate) endOrder(order, FlightOrderState.notTicketed, PolicyState.failed)
          else issue(order)
          messages.post(order.userId, MessageKind.system, isLate ? '机票出票失败' : '机票已出票', {
            subType: Subject.flight,
            bizNo: no,
          })
        })
      }
    },
    onVoided: (no) => endOrder(find(no)!, FlightOrderState.cancelled),
  }

  function cancel(order: BookedFlight, at: string) {
    endOrder(order, FlightOrderState.cancelled)
    flow.cancel(order.orderNo, at)
  }

  return {
    /** the `WorkflowAdapter` of flight orders, which booking.ts registers */
    adapter,
    find,
    /**
     * Stores a new order with its insurance policies, and starts its approval. The tickets are issued some time after
     * the approval, unless the flight has already departed. Only sample data needs the options.
     */
    place,
    /** Issues the tickets at once, and puts the insurance policies into force. For sample data. */
    issue,
    /** Cancels an order. For sample data: users cancel their orders with `flow.withdraw`. */
    cancel,
  }
}
