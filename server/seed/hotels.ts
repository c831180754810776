// The sample hotel orders: one for each state, past stays, and some that wait for an approval. `no: 1001` stands for
// the order H20241001.
import { HotelOrderState } from '#domain/codes/hotels'
import { CostKind } from '#domain/codes/lines'
import { MessageKind, Subject } from '#domain/codes/messages'
import { StoredVerdict } from '#domain/codes/travellers'
import { addDays } from '../clock'
import { createHotelOrders, findOffer } from '../hotels/orders'
import { ratesOf } from '../hotels/stock'
import { orderAccounting } from '../orders'
import { verdict } from '../standards'
import type { World } from '../world'

interface Seed {
  no: number
  state: HotelOrderState
  by?: string
  guests?: string[]
  /** how many minutes before the server's start the order was placed */
  age?: number
  /** how many days after the server's start the guests arrive, by default 7 */
  day?: number
  nights?: number
  rooms?: number
  hotel?: string
  plan?: string
  reason?: string
  opinion?: string
}

const own: Seed[] = [
  {
    no: 1001,
    state: HotelOrderState.open,
    guests: ['u-1001', 'u-1006'],
    age: 10,
    nights: 3,
    rooms: 2,
    reason: '客户指定该酒店，协议价已满',
  },
  {
    no: 1002,
    state: HotelOrderState.rejected,
    opinion: '酒店距离会议地点较远，请改订会场附近符合标准的协议酒店。',
  },
  { no: 1003, state: HotelOrderState.accepted, hotel: '10201012', plan: 'P0003' },
  { no: 1004, state: HotelOrderState.failed },
  {
    no: 1005,
    state: HotelOrderState.confirmed,
    day: 3,
    nights: 9,
    rooms: 2,
    guests: ['u-1032', 'u-1033'],
    hotel: '10101001',
    plan: 'P0004',
  },
  { no: 1006, state: HotelOrderState.arrived, day: -1 },
  { no: 1007, state: HotelOrderState.left, day: -8 },
  { no: 1008, state: HotelOrderState.cancelled },
  { no: 1009, state: HotelOrderState.notArrived, day: -12 },
  { no: 1010, state: HotelOrderState.notPaid },
  ...Array.from({ length: 15 }, (_, index): Seed => ({
    no: 1101 + index,
    state: HotelOrderState.left,
    day: -20 - 7 * index,
    hotel: `1020100${(index % 3) + 1}`,
  })),
]

const others: Seed[] = [
  { no: 201, state: HotelOrderState.open, by: 'u-1008', age: 20, hotel: '10201012', nights: 5 },
  { no: 211, state: HotelOrderState.confirmed, by: 'u-1008', day: 14, hotel: '10201012', nights: 5 },
]

/** Texts about the booked rate plan: a sample `PlanNotice`. */
const planNotice = {
  dTitle: '高级大床房 不含早',
  dType: '到店付',
  dPayType: '房费由酒店前台收取',
  dRule: '入住前一日18:00前可免费取消',
  dMoney: '459.00',
}

/** Adds the sample hotel orders, with their approvals and messages. Call it after `seedPeople`. */
export function seedHotels(world: World): void {
  const { clock, org, flow, messages } = world
  const orders = createHotelOrders(world)

  for (const [row, seed] of [...own, ...others].entries()) {
    const {
      state,
      by = 'u-1001',
      guests = [by],
      day = 7,
      nights = 2,
      hotel = '10201001',
      plan = 'P0001',
    } = seed
    const no = `H${20_240_000 + seed.no}`
    const booker = org.staff(by)!
    const arrivalDate = clock.day(day)
    const offer = findOffer(hotel, plan)!
    const stay = { arrivalDate, departureDate: addDays(arrivalDate, nights) }
    const price = ratesOf(offer.plan, stay).averageRate
    const item = { reimItem: CostKind.stay, price, cityCode: offer.hotel.city.hotelCode }
    // By default an order was placed two days ago, or two days before the arrival of a past stay. `row * 5` gives the
    // orders different times.
    const age = seed.age ?? (2 + Math.max(-day, 0)) * 24 * 60 + row * 5
    const order = orders.place(
      {
        no,
        userId: by,
        offer,
        ...stay,
        rooms: seed.rooms ?? 1,
        latestArrivalTime: `${arrivalDate} 18:00`,
        hotelRuleInfo: seed.no === 1005 ? JSON.stringify(planNotice) : '',
        customers: guests.map((userId) => ({
          userId,
          name: org.userName(userId),
          overProf: verdict(userId, item).overProf ? StoredVerdict.over : StoredVerdict.within,
        })),
        contact: { name: '差旅服务台', mobile: '13800009999' },
        overProfDesc: seed.reason ?? '',
        accounting: orderAccounting(world.accounting, booker, seed.no === 1001 ? ['PJ01', 'HT01'] : ['PJ01']),
        acntDeptId: booker.dept!.deptId,
      },
      { at: clock.minutes(-age), approval: true },
    )

    if (state === HotelOrderState.open) continue
    const at = clock.minutes(15 - age)
    if (state === HotelOrderState.cancelled) orders.cancel(order, at)
    else flow.decideOpenTask(no, { passed: state !== HotelOrderState.rejected, desc: seed.opinion, at })
    order.status = state
  }

  messages.post(
    'u-1001',
    MessageKind.system,
    '酒店已确认',
    { subType: Subject.hotel, bizNo: 'H20241005' },
    clock.minutes(-200),
  )
}
