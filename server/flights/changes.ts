// Changes and refunds of tickets. The API calls both `rech`.
import { Scene } from '#domain/codes/accounting'
import { RechState, RechType } from '#domain/codes/flights'
import { CostKind } from '#domain/codes/lines'
import type { RechFees } from '#domain/records/flight'
import { limits } from '#domain/rules/limits'
import { flightStates, isActiveRech, isRechUnderWay } from '#domain/states/flights'
import type { FieldsWith } from '../fields'
import { idempotent } from '../numbers'
import { defineHandlers } from '../operations'
import { orderAccounting } from '../orders'
import { ApiError, apiError, done, ok, zeroAsText } from '../responses'
import { requireBookable } from '../standards'
import type { Employee } from '../tables'
import type { World } from '../world'
import { createFlightOrders, mayReadFlight, type BookedFlight, type BookedPassenger } from './orders'
import {
  applicationsOf,
  createRechs,
  currentTicket,
  quoteChange,
  quoteRefund,
  type StoredRech,
} from './rechs'
import { rechResponse } from './responses'
import {
  cabinNames,
  flightsToSell,
  hasDeparted,
  seatToSell,
  toChangeSegment,
  toOrderSegment,
} from './timetable'

/** Throws an error if the fees or amounts on the user's screen (`shown`) differ from the server's (`quotes`). */
function requireSameFees(
  quotes: StoredRech['tickets'],
  shown: [fee?: number, amount?: number][],
  errorText: string,
) {
  if (quotes.some(({ fee, amount }, index) => fee !== shown[index]?.[0] || amount !== shown[index][1]))
    throw new ApiError(errorText)
}

/** Creates the functions that read and validate the requests for changes and refunds. */
function createTicketReader(world: World) {
  const { tables, clock } = world
  const orders = createFlightOrders(world)

  const ownOrder = (user: Employee, no: string): BookedFlight => {
    const order = orders.find(no)
    if (order?.userId !== user.userId) throw apiError('notFound')
    return order
  }
  const passengersOf = (order: BookedFlight, ticketNos: string[]): BookedPassenger[] =>
    ticketNos.map((ticketNo) => {
      const passenger = order.passengers.find((passenger) => ticketNo && passenger.ticketNo === ticketNo)
      if (!passenger) throw apiError('badRequest')
      return passenger
    })
  const activeStateOf = (kind: StoredRech['kind'], { passengerId }: BookedPassenger) =>
    applicationsOf(tables, kind, passengerId).find(({ rech }) => isActiveRech(rech.state))?.rech.state

  /** Returns the user's order and the passengers of the requested tickets. */
  function readTickets(user: Employee, orderNo: string, records: FieldsWith<'ticketNo'>[]) {
    const order = ownOrder(user, orderNo)
    if (!flightStates[order.status].isTicketed) throw apiError('wrongState')
    const tickets = passengersOf(
      order,
      records.map((record) => record.text('ticketNo')),
    )
    if (!tickets.length || new Set(tickets).size < tickets.length) throw apiError('badRequest')
    return { order, tickets }
  }

  function seatFor({ segment }: BookedFlight, flightId: string) {
    const seat = seatToSell(clock, flightId)
    if (seat.flight.from.name !== segment!.depName || seat.flight.to.name !== segment!.arrName)
      throw new ApiError('航班已售完，请重新查询')
    return seat
  }

  return { ownOrder, passengersOf, activeStateOf, readTickets, seatFor }
}

export const flightChanges = defineHandlers((world) => {
  const { tables, clock, org, accounting, numbers, flow } = world
  const { ownOrder, passengersOf, activeStateOf, readTickets, seatFor } = createTicketReader(world)
  const rechs = createRechs(world)
  flow.register(rechs.adapter)

  return {
    flyChangeFlight({ user, body }) {
      const { segment } = ownOrder(user, body.text('orderNo'))
      const day = body.day('date')
      const found = segment ? flightsToSell(clock, segment.depCode, segment.arrCode, day) : []
      const changeFlightSegmentList = found.flatMap((flight) =>
        flight.cabins.map((cabin) => toChangeSegment({ flight, cabin })),
      )
      return ok({ passengers: found.length ? [{ tgqReasons: [{ changeFlightSegmentList }] }] : [] })
    },

    flyRechCount({ user, body }) {
      const order = ownOrder(user, body.text('orderId'))
      const passenger = passengersOf(order, body.text('ticketNum').split(',').filter(Boolean)).at(-1)
      if (!passenger) return ok({ data: {} })
      let fees: RechFees
      if (body.code('operType', RechType) === RechType.refund) {
        const { fee, amount } = quoteRefund(tables, order, passenger, clock.time())
        fees = { returnFee: zeroAsText(fee), returnAmount: zeroAsText(amount) }
      } else {
        const to = body.record('newFlightInfo')
        const parts = (['dpt', 'arr', 'dptDate', 'flightNum', 'cabin'] as const).map((name) => to.text(name))
        const target = parts[3] ? seatFor(order, parts.join('.')).cabin : undefined
        const { fee, amount } = quoteChange(tables, order, passenger, target)
        fees = { changeFee: zeroAsText(fee), payAmount: zeroAsText(amount) }
      }
      return ok({ data: fees })
    },

    flyOrderChange: idempotent(({ user, body }) => {
      const { order, tickets } = readTickets(user, body.text('orderNo'), body.list('passengers'))
      const rechDesc = body.text('changeReason', limits.changeReason)
      if (!rechDesc) throw apiError('badRequest')
      const unchangeable = tickets.find(
        (ticket) => activeStateOf('refund', ticket) ?? activeStateOf('change', ticket),
      )
      if (unchangeable) throw new ApiError(`${unchangeable.name}的机票不能改签`)
      if (hasDeparted(order.segment!, clock.time())) throw new ApiError('航班已起飞，不能改签')
      const seat = seatFor(order, body.text('ext'))
      if (body.text('ext') === order.segment!.flightId)
        throw new ApiError('改签目标航班与原航班相同，请重新选择')
      const changes = tickets.map((ticket) => quoteChange(tables, order, ticket, seat.cabin))
      if (changes.some(({ oldFare, newFare }) => newFare! < oldFare))
        throw new ApiError('改签目标航班票价低于已支付航班，请选择同等价位班次进行改签')
      const overProfDesc = body.text('overProfDesc', limits.overReason)
      const item = {
        reimItem: CostKind.flight,
        planeSpace: cabinNames[seat.cabin.cabinType],
        price: seat.cabin.parPrice,
      }
      const employees = tickets.flatMap(({ userId }) => org.staff(userId) ?? [])
      requireBookable(employees, item, overProfDesc)
      const values = orderAccounting(accounting, user, body.texts('accountingCode'))
      const acntDeptId = org.costDept(user, Scene.orders, body.text('acntDeptId'))
      const shown = body
        .list('passengers')
        .map((ticket): [number?, number?] => [ticket.number('changeFee'), ticket.number('changePayPrice')])
      requireSameFees(changes, shown, '改签费用已变动，请核对后提交')
      const target = toOrderSegment(order.orderNo, seat)
      const isShown = (flight: FieldsWith<'depTime' | 'arrTime'>) =>
        flight.text('depTime') === target.depTime && flight.text('arrTime') === target.arrTime
      if (!body.list('flights').every(isShown)) throw new ApiError('航班时刻已变动，请重新选择目标航班')
      const rechNo = body.text('orderChangeId')
      numbers.use(user, rechNo)

      rechs.add({
        rechNo,
        kind: 'change',
        orderNo: order.orderNo,
        userId: user.userId,
        state: RechState.open,
        createAt: clock.time(),
        rechDesc,
        overProfDesc,
        accounting: values,
        acntDeptId,
        changedBefore: false,
        target,
        tickets: changes,
      })
      flow.start(rechNo)
      return done('改签申请已提交')
    }),
  }
})

export const flightRefunds = defineHandlers((world) => {
  const { tables, clock, numbers } = world
  const { activeStateOf, readTickets } = createTicketReader(world)
  const rechs = createRechs(world)

  return {
    flyOrderRefund: idempotent(({ user, body }) => {
      const { order, tickets } = readTickets(user, body.text('orderNo'), body.list('refundTicketList'))
      const rechDesc = body.list('refundTicketList')[0]!.text('refundReason')
      const unrefundable = tickets.find(
        (ticket) => activeStateOf('refund', ticket) ?? isRechUnderWay(activeStateOf('change', ticket)),
      )
      if (unrefundable) throw new ApiError(`${unrefundable.name}的机票不能退票`)
      const currentFlights = tickets.map((ticket) => currentTicket(tables, order, ticket))
      if (currentFlights.some(({ segment }) => segment.depDate < clock.today()))
        throw new ApiError('航班已起飞，不能退款')
      if (new Set(currentFlights.map(({ segment }) => segment.flightId)).size > 1)
        throw new ApiError('存在不同的改签轨迹，需要分别提交申请')
      const refunds = tickets.map((ticket) => quoteRefund(tables, order, ticket, clock.time()))
      const shown = body
        .list('refundTicketList')
        .map((ticket): [number?, number?] => [ticket.number('refundFee'), ticket.number('refundPrice')])
      requireSameFees(refunds, shown, '退款金额已变动，请核对后提交')
      const rechNo = body.text('orderRefundId')
      numbers.use(user, rechNo)

      const rech: StoredRech = {
        rechNo,
        kind: 'refund',
        orderNo: order.orderNo,
        userId: user.userId,
        state: RechState.open,
        createAt: clock.time(),
        rechDesc,
        overProfDesc: '',
        accounting: [],
        acntDeptId: '',
        changedBefore: currentFlights[0]!.changed,
        tickets: refunds,
      }
      rechs.add(rech)
      rechs.sendRefund(rech)
      return done('退票申请已提交')
    }),
  }
})

/**
 * The operations that return the details of a change or refund, the history of all changes and refunds of a ticket, and
 * the rules for fees.
 */
export const flightRechs = defineHandlers((world) => {
  const { tables } = world
  const rechs = createRechs(world)

  return {
    flyRechDetail({ user, body }) {
      const rech = rechs.find(body.text('rechNo'))
      if (!rech || !mayReadFlight(world, user, rech.orderNo)) throw apiError('notFound')
      return ok(rechResponse(tables, rech))
    },

    getRechHis({ user, body }) {
      const passengerId = body.text('passengerId')
      const order = tables.flightOrders.find(({ passengers }) =>
        passengers.some((passenger) => passenger.passengerId === passengerId),
      )
      if (!order || !mayReadFlight(world, user, order.orderNo)) return ok([])
      return ok(
        tables.rechSteps
          .filter((step) => step.passengerId === passengerId)
          .map(({ rechType, rechState, updateTime }) => ({ rechType, rechState, updateTime })),
      )
    },

    flyRechRule({ body }) {
      const percent = body.text('classCode') === 'Q' ? 10 : 0
      return ok({
        changePercentBefore: percent,
        changePercentAfter: percent,
        changeTimePoint: '起飞前',
        refundPercentBefore: percent,
        refundPercentAfter: percent,
        refundTimePoint: '起飞前',
      })
    },
  }
})
