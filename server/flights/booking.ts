// Bookings of flights, and the user's list of orders.
import { Scene } from '#domain/codes/accounting'
import { CostKind } from '#domain/codes/lines'
import { Subject } from '#domain/codes/messages'
import { RetCode } from '#domain/codes/ret-code'
import { Verdict } from '#domain/codes/travellers'
import { limits } from '#domain/rules/limits'
import { flightStates } from '#domain/states/flights'
import { isActiveOrder, isInTab } from '#domain/states/orders'
import { productOf } from '../insurance/policies'
import { idempotent } from '../numbers'
import { defineHandlers, type Body } from '../operations'
import { countOrders, orderAccounting } from '../orders'
import { documentsOf } from '../org'
import { ApiError, apiError, done, newestFirst, ok, paged } from '../responses'
import { requireBookable } from '../standards'
import type { Employee } from '../tables'
import { addFrequentTravellers } from '../travellers'
import type { World } from '../world'
import { bookedPassenger, createFlightOrders, mayReadFlight, ticketsPrice, type FlightDraft } from './orders'
import { currentTickets } from './rechs'
import { flightOrderResponse, insuranceInfo } from './responses'
import { airportCharge, cabinNames, fuelCharge, seatToSell, toOrderSegment } from './timetable'

/**
 * Returns the order in a request. Throws an error for the user if the order is invalid, or if its prices or times are out
 * of date.
 */
function readOrder(
  { clock, org, accounting }: World,
  user: Employee,
  body: Body<'flyOrderCreate'>,
): FlightDraft {
  const pnr = body.record('pnrInfo')
  const passengerRecords = pnr.list('passengers')
  const [segment, ...others] = pnr.list('segments')
  if (!segment || others.length || !passengerRecords.length) throw apiError('badRequest')

  const seat = seatToSell(clock, `${body.text('ext')}.${body.text('cabinExt')}`)
  const prices = [seat.cabin.parPrice, airportCharge, fuelCharge]
  const shownPrices = (['parPrice', 'airportTax', 'fuelTax'] as const).map((name) => pnr.number(name))
  if (shownPrices.some((price, index) => price !== prices[index]))
    throw new ApiError('票价已变动，请重新查询')
  const { dptTime, arrTime } = seat.flight.times
  if (segment.text('depTime') !== dptTime || segment.text('arrTime') !== arrTime)
    throw new ApiError('航班时刻已变动，请重新查询')

  const people = org.colleagues(user, passengerRecords)
  if (new Set(people).size < people.length) throw apiError('badRequest')
  const travellers = people.map((person, index) => {
    const idCard = passengerRecords[index]!.text('identityNo')
    if (!documentsOf(person).some(({ certificateId }) => certificateId === idCard))
      throw new ApiError(`${person.userName}的证件信息已变动，请删除后重新添加`)
    return { ...person, idCard }
  })
  const overProfDesc = body.text('overProfDesc', limits.overReason)
  const item = { reimItem: CostKind.flight, planeSpace: cabinNames[seat.cabin.cabinType] }
  const verdicts = requireBookable(people, item, overProfDesc)

  const orderNo = body.text('orderNo')
  const passengers = travellers.map((person, index) =>
    bookedPassenger(orderNo, index, person, seat, verdicts[index]!.overProf === Verdict.over),
  )
  return {
    orderNo,
    userId: user.userId,
    segment: toOrderSegment(orderNo, seat),
    passengers,
    policies: pnr.list('insurances').map((insurance) => {
      const product = productOf(insurance.text('insuranceType'))
      const insured = passengers.find(({ identityNo }) => identityNo === insurance.text('identityNo'))
      if (!product || !insured) throw apiError('badRequest')
      return { passengerId: insured.passengerId, insuranceType: product.id }
    }),
    overProfDesc,
    acntDeptId: org.costDept(user, Scene.orders, body.text('acntDeptId')),
    accounting: orderAccounting(accounting, user, body.texts('accountingCode')),
  }
}

export const flightBooking = defineHandlers((world) => {
  const { tables, numbers, flow } = world
  const orders = createFlightOrders(world)
  flow.register(orders.adapter)

  const ordersOf = (user: Employee) =>
    newestFirst(
      tables.flightOrders.filter(({ userId }) => userId === user.userId),
      ({ createAt }) => createAt,
    )

  return {
    flyCreateOrderCheck({ user, body }) {
      // If the order exists already, this is a retry: only the response to `flyOrderCreate` was lost.
      if (orders.find(body.text('orderNo'))?.userId === user.userId) return done()
      const order = readOrder(world, user, body)
      numbers.check(user, order.orderNo)
      const { flightNo, depDate } = order.segment!
      const booked = tables.flightOrders
        .filter(({ status }) => isActiveOrder(flightStates, status))
        .flatMap((other) => currentTickets(tables, other))
        .filter(({ segment }) => segment.flightNo === flightNo && segment.depDate === depDate)
      const bookedTwice = order.passengers.find(({ userId }) =>
        booked.some((ticket) => ticket.userId === userId),
      )
      // The client shows this message as a question. If the user confirms, the client books the flight anyway.
      if (bookedTwice)
        throw new ApiError(`${bookedTwice.name}已预订该航班，是否继续下单？`, RetCode.needsConfirmation)
      return done()
    },

    flyOrderCreate: idempotent(({ user, body }) => {
      const order = readOrder(world, user, body)
      numbers.use(user, order.orderNo)
      orders.place(order)
      addFrequentTravellers(
        tables,
        user,
        order.passengers.map(({ userId }) => userId),
      )
      return ok(order.orderNo)
    }),

    flyOrderGet({ user, body }) {
      const order = orders.find(body.text('orderNo'))
      if (!order || !mayReadFlight(world, user, order.orderNo)) throw apiError('notFound')
      return ok(flightOrderResponse(world, order))
    },

    flyOrderCancel({ user, body }) {
      flow.withdraw(user, body.text('orderNo'), Subject.flight)
      return done('取消成功')
    },

    flyOrderQuery({ user, body }) {
      const rows = ordersOf(user)
        .filter(({ status }) => isInTab(flightStates, status, body.text('state')))
        .map((order) => ({
          orderNo: order.orderNo,
          liantuoOrderNo: order.liantuoOrderNo,
          status: order.status,
          checkBy: order.checkBy,
          totalPrice: ticketsPrice(order),
          insuranceInfo: insuranceInfo(tables, order.orderNo),
          createAt: order.createAt,
          flightInfos: order.segment ? [order.segment] : [],
        }))
      return ok(paged(body, rows))
    },

    flyQueryCount: ({ user }) =>
      ok(
        countOrders(
          flightStates,
          ordersOf(user).map(({ status }) => status),
        ),
      ),
  }
})
