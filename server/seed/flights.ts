// Flight orders of the sample: one for each state, and those that show what a page does in a special case.
import { CostKind } from '../../src/shared/codes/lines'
import type { FlightOrderStatus } from '../../src/shared/records/flight'
import type { InsuranceType, PolicyState } from '../../src/shared/records/insurance'
import type { Step } from '../approvals/workflow'
import { bookedPassenger, createFlightOrders, type BookedPassenger } from '../flights/orders'
import { flightAt, ordered, type Seat } from '../flights/timetable'
import { orderAccounting } from '../orders'
import { verdict } from '../standards'
import type { World } from '../world'
import { finance, routeFrom } from './applications'
import { flightCities } from './flight-cities'

interface Seed {
  no: number
  to: FlightOrderStatus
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
  { no: 1018, to: '18', policies: ['1@1'], insState: '101' },
  { no: 1019, to: '19' },
  {
    no: 1020,
    to: '20',
    people: ['u-1001', 'u-1006'],
    policies: ['1@1'],
    age: 1,
    reason: '客户临时改期，只剩该舱位',
  },
  { no: 1021, to: '21', policies: ['1@1'], insState: '01' },
  { no: 1022, to: '22', people: ['u-1001', 'u-1011'], policies: ['1@1', '6@1', '7@1', '1@2'], day: 5 },
  { no: 1023, to: '23', people: ['u-1001', 'u-1008', 'u-1010', 'u-1011'], policies: ['1@1'] },
  { no: 1024, to: '24', policies: ['1@1'] },
  { no: 1025, to: '25', policies: ['1@1'], insState: '10' },
  { no: 1026, to: '26', opinion: '出行日期与项目安排冲突，请先与客户确认行程后再重新提交。' },
  { no: 1027, to: '27', day: -20 },
  { no: 1028, to: '28' },
  // The third passenger is a child.
  { no: 1101, to: '22', people: ['u-1001', 'u-1008', ''], policies: ['1@1', '1@2', '1@3'], flight: 10 },
  { no: 1102, to: '23', people: ['u-1001', 'u-1008'], policies: ['1@1', '1@2'] },
  { no: 1103, to: '23', people: ['u-1001', 'u-1008'] },
  { no: 1104, to: '23', people: ['u-1001', 'u-1008', 'u-1010'] },
  { no: 1105, to: '23', people: ['u-1001', 'u-1008'], policies: ['1@2'] },
  { no: 1106, to: '26', opinion: '请改订同日上午的航班以便参加午后会议。' },
  { no: 1107, to: '20', further: [finance] },
  { no: 1108, to: '24' },
  { no: 1110, to: '23', people: seven },
  { no: 1111, to: '23', people: seven },
  ...Array.from({ length: 12 }, (_, index): Seed => ({
    no: 1121 + index,
    to: '27',
    day: -28 - 7 * index,
    policies: ['1@1'],
    insState: '12',
  })),
]

const others: Seed[] = [
  { no: 301, to: '22', by: 'u-1002', people: ['u-1001'] },
  { no: 201, to: '20', by: 'u-1008', age: 5 },
  { no: 211, to: '22', by: 'u-1010' },
  {
    no: 202,
    to: '23',
    by: 'u-1011',
    people: ['u-1011', 'u-1012', 'u-1013'],
    policies: ['1@1', '1@2', '1@3'],
  },
  { no: 212, to: '23', by: 'u-1012' },
]

export const flightNo = (no: number) => `F${20_240_000 + no}`

/** A seat in the cheapest cabin from 北京 to 上海. */
export function seat(world: World, day: number, number = 3, cabin = 0): Seat {
  const [beijing, shanghai] = flightCities
  const flight = flightAt(beijing, shanghai, world.clock.day(day), number - 1)
  return { flight, cabin: flight.cabins[cabin] }
}

const child = { userId: '', userName: '张小样', mobile: '13800001001', idCard: '999999201805010010' }

/** Children pay half the fare and no taxes. */
const asChild = (passenger: BookedPassenger): BookedPassenger => ({
  ...passenger,
  type: '1',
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
      const isOver = userId !== '' && verdict(userId, wish).overProf === 1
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
        segment: { ...ordered(orderNo, booked), ...(no === 1101 && { stopNum: 1 }) },
        passengers,
        policies,
        overProfDesc: seed.reason ?? '',
        acntDeptId: booker.dept!.deptId,
        accounting: orderAccounting(world.accounting, booker, no === 1020 ? ['PJ01', 'HT01'] : ['PJ01']),
      },
      { at, route: routeFrom(org, by, further) },
    )

    for (const step of further.keys()) flow.settle(orderNo, { at: clock.minutes(10 + step - age) })
    if (to === '20') continue
    if (to === '24') orders.cancel(order, clock.minutes(5 - age))
    else flow.settle(orderNo, { passed: to !== '26', desc: seed.opinion, at: clock.minutes(20 - age) })
    if (['22', '23', '27'].includes(to)) orders.issue(order)
    order.status = to
    if (no === 1108) delete order.segment
    for (const policy of tables.policies)
      if (policy.orderNo === orderNo && seed.insState) policy.insState = seed.insState
  }

  messages.post(
    'u-1001',
    'SYS',
    '机票已出票',
    { subType: 'FLIGHT', bizNo: flightNo(301) },
    clock.minutes(-300),
  )
}
