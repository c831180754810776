// Flight orders as the server keeps them, and their way through approval and ticketing.
import { sum } from '../../src/rules/amounts'
import { ApplyType, decisionTime } from '../../src/shared/codes/approvals'
import { FlightOrderState, PassengerType } from '../../src/shared/codes/flights'
import { PolicyState, type InsuranceType } from '../../src/shared/codes/insurance'
import { MessageKind, Subject } from '../../src/shared/codes/messages'
import { StoredVerdict } from '../../src/shared/codes/travellers'
import type { ChangedFlight, FlightPassenger, OrderAccounting } from '../../src/shared/records/flight'
import type { Flow, WorkflowAdapter } from '../approvals/workflow'
import type { FieldsWith } from '../fields'
import { movePolicies, policiesPrice, productOf } from '../insurance/policies'
import { findFlightOrder, rechsOf } from '../look-ups'
import { ApiError } from '../responses'
import type { Employee } from '../tables'
import type { World } from '../world'
import { airportCharge, fuelCharge, hasDeparted, type Seat } from './timetable'

type Start = NonNullable<Parameters<Flow['start']>[1]>

export type BookedPassenger = Omit<FlightPassenger, 'changeState' | 'ticketChanges' | 'ticketRefunds'>

export interface BookedFlight {
  orderNo: string
  liantuoOrderNo: string
  /** who booked */
  userId: string
  status: FlightOrderState
  createAt: string
  checkBy: string
  checkDesc: string
  overProfDesc: string
  acntDeptId: string
  accounting: OrderAccounting[]
  segment?: ChangedFlight
  passengers: BookedPassenger[]
}

/** What the booker decides; the rest follows. */
export type FlightDraft = Pick<
  BookedFlight,
  'orderNo' | 'userId' | 'segment' | 'passengers' | 'overProfDesc' | 'acntDeptId' | 'accounting'
> & { policies: { passengerId: string; insuranceType: InsuranceType }[] }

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

export const ticketsPrice = ({ passengers }: BookedFlight) =>
  sum(...passengers.flatMap(({ parPrice, airportTax, fuelTax }) => [parPrice, airportTax, fuelTax]))

export const routeOf = (segment?: ChangedFlight) => segment && `${segment.depName}-${segment.arrName}`

/** Who may read an order: booker, passengers, approvers, and the approvers of its changes. */
export const mayReadFlight = (
  { tables, flow }: Pick<World, 'tables' | 'flow'>,
  user: Employee,
  orderNo: string,
) => flow.mayRead(user, orderNo) || rechsOf(tables, orderNo).some(({ rechNo }) => flow.mayRead(user, rechNo))

/** Decisions on flights carry a code that the client and the server share. */
export function checkSafeCode(
  body: FieldsWith<'applyType' | 'safeCode'>,
  applyType: 'order' | 'change',
  safeCode: string,
): void {
  if (body.text('applyType') !== applyType || body.text('safeCode') !== safeCode)
    throw new ApiError('审批安全码错误')
}

export function createFlightOrders({ tables, clock, settings, flow, later, messages }: World) {
  const find = (no: string) => findFlightOrder(tables, no)

  function settlePolicies(order: BookedFlight, to: PolicyState) {
    for (const { passengerId } of order.passengers)
      movePolicies(tables, passengerId, [PolicyState.underWay], to)
  }

  /** Times and route are for the seed. */
  function place(
    { policies, ...draft }: FlightDraft,
    { at = clock.time(), route }: Start = {},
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

  /** The supplier has issued the tickets. */
  function issue(order: BookedFlight) {
    const first = (tables.flightOrders.indexOf(order) + 1) * 100
    order.passengers.forEach((passenger, index) => {
      passenger.ticketNo = `888-${2_000_000_000 + first + index}`
    })
    order.status = FlightOrderState.ticketed
    settlePolicies(order, PolicyState.inForce)
  }

  /** Nothing comes of an order, nor of its insurance. */
  function end(order: BookedFlight, status: FlightOrderState, policies: PolicyState = PolicyState.cancelled) {
    order.status = status
    settlePolicies(order, policies)
  }

  const kind: WorkflowAdapter = {
    applyType: ApplyType.flight,
    subType: Subject.flight,
    label: '机票订单',
    windowMinutes: decisionTime.flight,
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
    check: (_, body) => checkSafeCode(body, 'order', settings.safeCode),
    decided(no, { passed, last, by, desc }) {
      const order = find(no)!
      order.checkBy = by.userId
      if (!passed) {
        order.checkDesc = desc
        end(order, FlightOrderState.rejected)
      } else if (last) {
        order.status = FlightOrderState.ticketing
        later((due) => {
          if (order.status !== FlightOrderState.ticketing) return
          // The supplier sells no seats in a flight that has left.
          const isLate = hasDeparted(order.segment!, due)
          if (isLate) end(order, FlightOrderState.notTicketed, PolicyState.failed)
          else issue(order)
          messages.post(order.userId, MessageKind.system, isLate ? '机票出票失败' : '机票已出票', {
            subType: Subject.flight,
            bizNo: no,
          })
        })
      }
    },
    voided: (no) => end(find(no)!, FlightOrderState.cancelled),
  }

  /** for the seed */
  function cancel(order: BookedFlight, at: string) {
    end(order, FlightOrderState.cancelled)
    flow.cancel(order.orderNo, at)
  }

  return { kind, find, place, issue, cancel }
}
