// The sample flight orders, at least one for each state. `no: 1018` stands for the order F20241018.
import { isOneOf } from '#domain/codes/code'
import { FlightOrderState, PassengerType } from '#domain/codes/flights'
import { PolicyState, type InsuranceType } from '#domain/codes/insurance'
import { CostKind } from '#domain/codes/lines'
import { MessageKind, Subject } from '#domain/codes/messages'
import { Verdict } from '#domain/codes/travellers'
import type { Step } from '../approvals/workflow'
import { bookedPassenger, createFlightOrders, type BookedPassenger } from '../flights/orders'
import { flightAt, toOrderSegment, type Seat } from '../flights/timetable'
import { orderAccounting } from '../orders'
import { verdict } from '../standards'
import type { World } from '../world'
import { finance, routeFrom } from './applications'
import { flightCities } from './flight-cities'

interface Seed {
  no: number
  state: FlightOrderState
  /** the booker, u-1001 by default */
  by?: string
  /** the passengers' user ids, by default only the booker's. "" stands for the sample child, who has no user id. */
  people?: string[]
  /** insurance type and passenger: "1@2" insures the second passenger against accidents */
  policies?: `${InsuranceType}@${number}`[]
  /** the state of all insurance policies of the order; by default it follows from the order's state */
  insState?: PolicyState
  /** how many minutes before the server's start the order was placed */
  age?: number
  /** how many days after the server's start the flight departs, by default 7 */
  day?: number
  /** which of the ten flights of the day: 1 is the first, 3 the default */
  flight?: number
  furtherApprovers?: Step[]
  reason?: string
  opinion?: string
}

const seven = ['u-1001', 'u-1002', 'u-1008', 'u-1010', 'u-1011', 'u-1012', 'u-1013']

const own: Seed[] = [
  { no: 1018, state: FlightOrderState.sending, policies: ['1@1'], insState: PolicyState.underWayC },
  { no: 1019, state: FlightOrderState.notSent },
  {
    no: 1020,
    state: FlightOrderState.open,
    people: ['u-1001', 'u-1006'],
    policies: ['1@1'],
    age: 1,
    reason: '客户临时改期，只剩该舱位',
  },
  { no: 1021, state: FlightOrderState.ticketing, policies: ['1@1'], insState: PolicyState.underWayB },
  {
    no: 1022,
    state: FlightOrderState.ticketed,
    people: ['u-1001', 'u-1011'],
    policies: ['1@1', '6@1', '7@1', '1@2'],
    day: 5,
  },
  {
    no: 1023,
    state: FlightOrderState.changed,
    people: ['u-1001', 'u-1008', 'u-1010', 'u-1011'],
    policies: ['1@1'],
  },
  { no: 1024, state: FlightOrderState.cancelled, policies: ['1@1'] },
  { no: 1025, state: FlightOrderState.notTicketed, policies: ['1@1'], insState: PolicyState.failed },
  {
    no: 1026,
    state: FlightOrderState.rejected,
    opinion: '出行日期与项目安排冲突，请先与客户确认行程后再重新提交。',
  },
  { no: 1027, state: FlightOrderState.ended, day: -20 },
  { no: 1028, state: FlightOrderState.notPaid },
  {
    no: 1101,
    state: FlightOrderState.ticketed,
    people: ['u-1001', 'u-1008', ''],
    policies: ['1@1', '1@2', '1@3'],
    flight: 10,
  },
  { no: 1102, state: FlightOrderState.changed, people: ['u-1001', 'u-1008'], policies: ['1@1', '1@2'] },
  { no: 1103, state: FlightOrderState.changed, people: ['u-1001', 'u-1008'] },
  { no: 1104, state: FlightOrderState.changed, people: ['u-1001', 'u-1008', 'u-1010'] },
  { no: 1105, state: FlightOrderState.changed, people: ['u-1001', 'u-1008'], policies: ['1@2'] },
  {
    no: 1106,
    state: FlightOrderState.rejected,
    flight: 6,
    opinion: '请改订同日上午的航班以便参加午后会议。',
  },
  { no: 1107, state: FlightOrderState.open, furtherApprovers: [finance] },
  { no: 1108, state: FlightOrderState.cancelled },
  { no: 1110, state: FlightOrderState.changed, people: seven },
  { no: 1111, state: FlightOrderState.changed, people: seven },
  ...Array.from({ length: 12 }, (_, index): Seed => ({
    no: 1121 + index,
    state: FlightOrderState.ended,
    day: -27 - 7 * index,
    policies: ['1@1'],
    insState: PolicyState.ended,
  })),
]

const others: Seed[] = [
  { no: 301, state: FlightOrderState.ticketed, by: 'u-1002', people: ['u-1001'] },
  { no: 201, state: FlightOrderState.open, by: 'u-1008', age: 5 },
  { no: 211, state: FlightOrderState.ticketed, by: 'u-1010' },
  {
    no: 202,
    state: FlightOrderState.changed,
    by: 'u-1011',
    people: ['u-1011', 'u-1012', 'u-1013'],
    policies: ['1@1', '1@2', '1@3'],
  },
  { no: 212, state: FlightOrderState.changed, by: 'u-1012' },
]

/** Returns the number of a sample order: 1020 → F20241020. */
export const flightOrderNo = (no: number) => `F${20_240_000 + no}`

/**
 * Returns a flight from 北京 to 上海 with one of its cabins, for sample orders:
 * - `day` is the day of the flight, counted from the server's start: 7 is a week later.
 * - `number` is 1 for the first flight of the day and 10 for the last one.
 * - `cabin` is 0 for the cheapest cabin and 1 for the next one. Some flights have only these two.
 */
export function seat(world: World, day: number, number = 3, cabin = 0): Seat {
  const [beijing, shanghai] = flightCities
  const flight = flightAt(beijing!, shanghai!, world.clock.day(day), number - 1)
  return { flight, cabin: flight.cabins[cabin]! }
}

const child = { userId: '', userName: '张童童', mobile: '13800001001', idCard: '999999201805010010' }

/** Children pay half the fare and no taxes. */
const asChild = (passenger: BookedPassenger): BookedPassenger => ({
  ...passenger,
  type: PassengerType.child,
  parPrice: passenger.parPrice / 2,
  settlePrice: passenger.parPrice / 2 - 10,
  airportTax: 0,
  fuelTax: 0,
})

/** Adds the sample flight orders, with their insurance policies, approvals and messages. Call it after `seedPeople`. */
export function seedFlights(world: World): void {
  const { tables, clock, org, flow, messages } = world
  const orders = createFlightOrders(world)

  for (const [row, seed] of [...own, ...others].entries()) {
    const { no, state, by = 'u-1001', people = [by], day = 7, furtherApprovers = [] } = seed
    const booker = org.staff(by)!
    const orderNo = flightOrderNo(no)
    const booked = seat(world, day, seed.flight)
    const passengers = people.map((userId, index) => {
      const item = { reimItem: CostKind.flight, planeSpace: '经济舱' }
      const isOver = userId !== '' && verdict(userId, item).overProf === Verdict.over
      const passenger = bookedPassenger(orderNo, index, org.staff(userId) ?? child, booked, isOver)
      return userId ? passenger : asChild(passenger)
    })
    const policies = (seed.policies ?? []).map((policy) => {
      const [insuranceType, passenger] = policy.split('@')
      return {
        insuranceType: insuranceType as InsuranceType,
        passengerId: `${orderNo}-p${passenger}`,
      }
    })
    // By default an order was placed two days ago, or two days before the departure of a past flight. `row * 5` gives
    // the orders different times.
    const age = seed.age ?? (2 + Math.max(-day, 0)) * 24 * 60 + row * 5
    const at = clock.minutes(-age)
    const order = orders.place(
      {
        orderNo,
        userId: by,
        segment: { ...toOrderSegment(orderNo, booked), ...(no === 1101 && { stopNum: 1 }) },
        passengers,
        policies,
        overProfDesc: seed.reason ?? '',
        acntDeptId: booker.dept!.deptId,
        accounting: orderAccounting(world.accounting, booker, no === 1020 ? ['PJ01', 'HT01'] : ['PJ01']),
      },
      { at, route: routeFrom(org, by, furtherApprovers) },
    )

    for (const step of furtherApprovers.keys())
      flow.decideOpenTask(orderNo, { at: clock.minutes(10 + step - age) })
    if (state === FlightOrderState.open) continue
    if (state === FlightOrderState.cancelled) orders.cancel(order, clock.minutes(5 - age))
    else
      flow.decideOpenTask(orderNo, {
        passed: state !== FlightOrderState.rejected,
        desc: seed.opinion,
        at: clock.minutes(20 - age),
      })
    if (isOneOf(state, FlightOrderState.ticketed, FlightOrderState.changed, FlightOrderState.ended))
      orders.issue(order)
    order.status = state
    if (no === 1108) delete order.segment
    for (const policy of tables.policies)
      if (policy.orderNo === orderNo && seed.insState) policy.insState = seed.insState
  }

  messages.post(
    'u-1001',
    MessageKind.system,
    '机票已出票',
    { subType: Subject.flight, bizNo: flightOrderNo(301) },
    clock.minutes(-300),
  )
}
