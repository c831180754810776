// Flight orders of the sample: one for each state, and those that show what a page does in a special case.
import { isOneOf } from '../../src/shared/codes/code'
import { FlightOrderState, PassengerType } from '../../src/shared/codes/flights'
import { PolicyState, type InsuranceType } from '../../src/shared/codes/insurance'
import { CostKind } from '../../src/shared/codes/lines'
import { MessageKind, Subject } from '../../src/shared/codes/messages'
import { Verdict } from '../../src/shared/codes/travellers'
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
  to: FlightOrderState
  /** 张三 where nothing is said */
  by?: string
  people?: string[]
  /** product and passenger: "1@2" */
  policies?: `${InsuranceType}@${number}`[]
  /** where the outside has brought the policies */
  insState?: PolicyState
  /** minutes since the order was made; some two days where nothing is said */
  age?: number
  /** the day of the flight, and its number in the timetable */
  day?: number
  flight?: number
  further?: Step[]
  reason?: string
  opinion?: string
}

const seven = ['u-1001', 'u-1002', 'u-1008', 'u-1010', 'u-1011', 'u-1012', 'u-1013']

const own: Seed[] = [
  { no: 1018, to: FlightOrderState.sending, policies: ['1@1'], insState: PolicyState.underWayC },
  { no: 1019, to: FlightOrderState.notSent },
  {
    no: 1020,
    to: FlightOrderState.open,
    people: ['u-1001', 'u-1006'],
    policies: ['1@1'],
    age: 1,
    reason: '客户临时改期，只剩该舱位',
  },
  { no: 1021, to: FlightOrderState.ticketing, policies: ['1@1'], insState: PolicyState.underWayB },
  {
    no: 1022,
    to: FlightOrderState.ticketed,
    people: ['u-1001', 'u-1011'],
    policies: ['1@1', '6@1', '7@1', '1@2'],
    day: 5,
  },
  {
    no: 1023,
    to: FlightOrderState.changed,
    people: ['u-1001', 'u-1008', 'u-1010', 'u-1011'],
    policies: ['1@1'],
  },
  { no: 1024, to: FlightOrderState.cancelled, policies: ['1@1'] },
  { no: 1025, to: FlightOrderState.notTicketed, policies: ['1@1'], insState: PolicyState.failed },
  {
    no: 1026,
    to: FlightOrderState.rejected,
    opinion: '出行日期与项目安排冲突，请先与客户确认行程后再重新提交。',
  },
  { no: 1027, to: FlightOrderState.ended, day: -20 },
  { no: 1028, to: FlightOrderState.notPaid },
  // The third passenger is a child.
  {
    no: 1101,
    to: FlightOrderState.ticketed,
    people: ['u-1001', 'u-1008', ''],
    policies: ['1@1', '1@2', '1@3'],
    flight: 10,
  },
  { no: 1102, to: FlightOrderState.changed, people: ['u-1001', 'u-1008'], policies: ['1@1', '1@2'] },
  { no: 1103, to: FlightOrderState.changed, people: ['u-1001', 'u-1008'] },
  { no: 1104, to: FlightOrderState.changed, people: ['u-1001', 'u-1008', 'u-1010'] },
  { no: 1105, to: FlightOrderState.changed, people: ['u-1001', 'u-1008'], policies: ['1@2'] },
  { no: 1106, to: FlightOrderState.rejected, opinion: '请改订同日上午的航班以便参加午后会议。' },
  { no: 1107, to: FlightOrderState.open, further: [finance] },
  { no: 1108, to: FlightOrderState.cancelled },
  { no: 1110, to: FlightOrderState.changed, people: seven },
  { no: 1111, to: FlightOrderState.changed, people: seven },
  ...Array.from({ length: 12 }, (_, index): Seed => ({
    no: 1121 + index,
    to: FlightOrderState.ended,
    day: -28 - 7 * index,
    policies: ['1@1'],
    insState: PolicyState.ended,
  })),
]

const others: Seed[] = [
  { no: 301, to: FlightOrderState.ticketed, by: 'u-1002', people: ['u-1001'] },
  { no: 201, to: FlightOrderState.open, by: 'u-1008', age: 5 },
  { no: 211, to: FlightOrderState.ticketed, by: 'u-1010' },
  {
    no: 202,
    to: FlightOrderState.changed,
    by: 'u-1011',
    people: ['u-1011', 'u-1012', 'u-1013'],
    policies: ['1@1', '1@2', '1@3'],
  },
  { no: 212, to: FlightOrderState.changed, by: 'u-1012' },
]

export const flightNo = (no: number) => `F${20_240_000 + no}`

/** A seat in the cheapest cabin from 北京 to 上海. */
export function seat(world: World, day: number, number = 3, cabin = 0): Seat {
  const [beijing, shanghai] = flightCities
  const flight = flightAt(beijing!, shanghai!, world.clock.day(day), number - 1)
  return { flight, cabin: flight.cabins[cabin]! }
}

const child = { userId: '', userName: '张小样', mobile: '13800001001', idCard: '999999201805010010' }

/** Children pay half the fare and no taxes. */
const asChild = (passenger: BookedPassenger): BookedPassenger => ({
  ...passenger,
  type: PassengerType.child,
  parPrice: passenger.parPrice / 2,
  settlePrice: passenger.parPrice / 2 - 10,
  airportTax: 0,
  fuelTax: 0,
})

export function seedFlights(world: World): void {
  const { tables, clock, org, flow, messages } = world
  const orders = createFlightOrders(world)

  for (const [row, seed] of [...own, ...others].entries()) {
    const { no, to, by = 'u-1001', people = [by], day = 7, further = [] } = seed
    const booker = org.staff(by)!
    const orderNo = flightNo(no)
    const booked = seat(world, day, seed.flight)
    const passengers = people.map((userId, index) => {
      const wish = { reimItem: CostKind.flight, planeSpace: '经济舱' }
      const isOver = userId !== '' && verdict(userId, wish).overProf === Verdict.over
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
    // Who has flown booked before that.
    const age = seed.age ?? (2 + Math.max(-day, 0)) * 24 * 60 + row * 60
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
      { at, route: routeFrom(org, by, further) },
    )

    for (const step of further.keys()) flow.decideOpenTask(orderNo, { at: clock.minutes(10 + step - age) })
    if (to === FlightOrderState.open) continue
    if (to === FlightOrderState.cancelled) orders.cancel(order, clock.minutes(5 - age))
    else
      flow.decideOpenTask(orderNo, {
        passed: to !== FlightOrderState.rejected,
        desc: seed.opinion,
        at: clock.minutes(20 - age),
      })
    if (isOneOf(to, FlightOrderState.ticketed, FlightOrderState.changed, FlightOrderState.ended))
      orders.issue(order)
    order.status = to
    if (no === 1108) delete order.segment
    for (const policy of tables.policies)
      if (policy.orderNo === orderNo && seed.insState) policy.insState = seed.insState
  }

  messages.post(
    'u-1001',
    MessageKind.system,
    '机票已出票',
    { subType: Subject.flight, bizNo: flightNo(301) },
    clock.minutes(-300),
  )
}
